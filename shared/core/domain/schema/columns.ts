/*
 * Answers small questions about a schema's columns, mostly from the type and flags of the one
 * column passed in. The automation table feeds the read-only check, and the room property check
 * decides what the visible count leaves out. Two functions look at a whole tree: the count goes
 * through its columns, and the title lookup searches by a reserved key.
 */
import type { Condition } from '../condition/types';
import {
  type ColumnDefinition,
  type SelectColumnOption,
  type ZColumnType,
  ZSchemaRemarkableColumns,
} from './columnTypes';
import { findColumn } from './search';
import type { SchemaColumn, SchemaElement, SchemaElementDescription, SchemaTree, SelectColumn } from './types';
import { orderedColumns } from './walks';

/** Whether the back end fills the columns of a type. */
export const automatedColumns: Readonly<Record<ZColumnType, boolean>> = {
  attachment: false,
  automatedAutoIncrement: true,
  automatedCreatedAt: true,
  automatedCreatedBy: true,
  checkbox: false,
  currency: false,
  date: false,
  geolocation: false,
  join: false,
  longText: false,
  number: false,
  roomMembers: false,
  roomName: false,
  selectMultiple: false,
  selectSingle: false,
  shortText: false,
  signature: false,
  user: false,
};

export const isColumnAutomated = (column: SchemaColumn) => automatedColumns[column.type];

export const isColumnRoomProperty = ({ type }: SchemaColumn) => type === 'roomMembers' || type === 'roomName';

/**
 * `roomName` is named here because the table marks it as not automated. `roomMembers` stays
 * editable, although it is a room property too.
 */
export const isReadOnlyColumn = (column: SchemaColumn) => isColumnAutomated(column) || column.type === 'roomName';

/**
 * A user column without the flag counts as single.
 */
export const isMultiSelect = (column: SchemaColumn) =>
  column.type === 'selectMultiple' || (column.type === 'user' && column.allowMultiple === true);

/**
 * Room properties are left out: a title, a `roomName` and a `roomMembers` column count as 1.
 */
export const getVisibleColumnCount = (element: SchemaElement) =>
  orderedColumns(element).filter((column) => !isColumnRoomProperty(column)).length;

/**
 * An empty text counts as none, so `{ text: '' }` is empty, while an image alone is enough to make
 * a description.
 */
export const isDescriptionEmpty = (description?: SchemaElementDescription) =>
  !description?.text && !description?.image && !description?.document;

/** Composites alone ask nothing. */
export const hasConditions = (condition?: Condition): boolean =>
  condition?.type === 'composite' ? condition.conditions.some(hasConditions) : condition !== undefined;

/**
 * Undefined when no column has the key, also when a section has it.
 */
export const getSchemaTitleColumn = (schema: SchemaTree) =>
  findColumn(schema.rootSection, ZSchemaRemarkableColumns.TITLE);

export const getSelectColumnOption = (column: SelectColumn, optionKey: string): SelectColumnOption | undefined =>
  column.options[optionKey];

/**
 * An option may keep a colour while its column allows none; the colour is then held back.
 */
export const getColorForSelectColumnOption = (column: SelectColumn, option: SelectColumnOption) =>
  column.allowColor ? option.color : undefined;

/**
 * Manual numbering yields a plain text column, and the prefix is dropped.
 */
export const getColumnDefinitionFromAutonumberingMode = ({
  mode,
  prefix,
}: {
  mode: 'autonumber' | 'manual';
  prefix: string;
}): ColumnDefinition<'automatedAutoIncrement' | 'shortText'> =>
  mode === 'autonumber' ? { type: 'automatedAutoIncrement', prefix } : { type: 'shortText' };
