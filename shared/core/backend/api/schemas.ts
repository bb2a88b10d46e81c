/*
 * Binds the calls that change schemas, their columns and their sections. Where a payload holds a
 * column definition or a condition, the method turns it into its raw form first; the remaining
 * members pass through unchanged. The two methods that add something join the new key with the
 * update time, while most others are bound to their call directly.
 */
import type { CompositeCondition } from '../../domain/condition/types';
import type { ColumnDefinition } from '../../domain/schema/columnTypes';
import type { Payload } from '../callApi';
import { toRawDefinition } from '../normalisers/columns';
import { WorkflowConversion } from '../normalisers/conditions';
import { givesResult, givesUpdateTime, toUpdateTime } from './answers';

/**
 * These constants share their names with methods below. A method that calls the bare name reaches
 * the constant, so it doesn't call itself.
 */
const addSchemaColumn = givesResult('addSchemaColumn');
const addSchemaSection = givesResult('addSchemaSection');
const editElementCondition = givesUpdateTime('editElementCondition');
const editSchemaColumn = givesUpdateTime('editSchemaColumn');
const editSchemaSection = givesUpdateTime('editSchemaSection');

type NewColumn = {
  schemaId: string;
  column: { name: string; index: number; definition: ColumnDefinition; containerKey: string };
};
/**
 * A member left out of `column` reaches the call as `undefined`, not as its present value.
 */
type ColumnEdition = {
  schemaId: string;
  columnKey: string;
  column: { name?: string; reportKey?: string; definition?: ColumnDefinition };
};
type ConditionEdition = { schemaId: string; key: string; condition?: CompositeCondition };
type SectionEdition = { schemaId: string; key: string; edits: { name?: string; color?: string } };

export const schemaApi = {
  // The column is built anew from the four named members, so others that an object may carry at
  // run time don't travel.
  async addSchemaColumn({ schemaId, column: { name, index, definition, containerKey } }: NewColumn) {
    const column = { name, index, definition: toRawDefinition(definition), containerKey };
    const result = await addSchemaColumn({ schemaId, column });
    return { columnKey: result.columnKey, ...toUpdateTime(result) };
  },
  async addSchemaSection(payload: Payload<'addSchemaSection'>) {
    const result = await addSchemaSection(payload);
    return { key: result.key, ...toUpdateTime(result) };
  },
  deleteSchema: givesResult('deleteSchema'),
  deleteSchemaColumn: givesUpdateTime('deleteSchemaColumn'),
  duplicateElement: givesUpdateTime('duplicateElement'),
  // Without a condition there is nothing to convert, and `undefined` is handed on as it is.
  editElementCondition: ({ schemaId, key, condition }: ConditionEdition) =>
    editElementCondition({ schemaId, key, condition: condition && WorkflowConversion.toRawCondition(condition) }),
  editSchema: givesUpdateTime('editSchema'),
  // A mere renaming, `{ name: 'Size' }`, has no definition: the check keeps `toRawDefinition` from
  // being called with `undefined`.
  editSchemaColumn: ({ schemaId, columnKey, column: { name, reportKey, definition } }: ColumnEdition) =>
    editSchemaColumn({
      schemaId,
      columnKey,
      column: { name, reportKey, definition: definition && toRawDefinition(definition) },
    }),
  editSchemaElementDescription: givesUpdateTime('editSchemaElementDescription'),
  // Lifts the edits to the top level: `edits: { name: 'A' }` becomes `name: 'A'` beside the key,
  // with `color` undefined.
  editSchemaSection: ({ schemaId, key, edits: { name, color } }: SectionEdition) =>
    editSchemaSection({ schemaId, key, name, color }),
  hideSchemaForRoom: givesUpdateTime('hideSchemaForRoom'),
  moveSchemaElement: givesUpdateTime('moveSchemaElement'),
  reorderSchema: givesResult('reorderSchema'),
  setPoolSchemaHighlightedCheckbox: givesUpdateTime('setPoolSchemaHighlightedCheckbox'),
  setSchemaDefaultVisibility: givesUpdateTime('setSchemaDefaultVisibility'),
  showSchemaForRoom: givesUpdateTime('showSchemaForRoom'),
};
