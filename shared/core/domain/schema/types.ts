import type { FileReference } from '../attachment';
import type { CompositeCondition } from '../condition/types';
import type { ColumnDefinition, ZColumnType } from './columnTypes';

export type SchemaElementDescription = { text: string; image?: FileReference; document?: FileReference };

type ElementBase = {
  /** Unique in the whole tree. */
  key: string;
  /** The element's name in report templates. */
  reportKey: string;
  /** Orders the section that holds the element. */
  index: number;
  name: string;
  /** The element only shows on records for which this holds. */
  condition?: CompositeCondition;
  description?: SchemaElementDescription;
};

type AnyColumn = ElementBase & {
  elementType: 'column';
  /** Added on this device, and not yet received from the back end. */
  isOptimistic: boolean;
  nonDeletable?: boolean;
  nonEditableName?: boolean;
} & ColumnDefinition;

export type SchemaColumn<Type extends ZColumnType = ZColumnType> = Extract<AnyColumn, { type: Type }>;

export type SelectColumn = SchemaColumn<'selectSingle' | 'selectMultiple'>;

export type SchemaSection = ElementBase & {
  elementType: 'section';
  color: string;
  /** By key. */
  elements: Record<string, SchemaElement>;
  isOptimistic?: boolean;
};

/** A node of the tree of which every schema consists. */
export type SchemaElement = SchemaSection | SchemaColumn;

/** Whatever has such a tree. The key of its root is "root". */
export type SchemaTree = { rootSection: SchemaSection };

/** Next to which element another one goes. */
export type ElementPlacement = { key: string; placement: 'before' | 'after' };

type SchemaBase = SchemaTree & {
  id: string;
  poolId: string;
  name: string;
  icon: string;
  updatedAt: Date;
};

/** Shapes records. */
export type FolderSchema = SchemaBase & {
  collection: 'folder';
  type: 'checkbox' | 'custom';
  description: string;
  color: string;
  /** Orders the schemas of the pool. */
  index: number;
  /** The number in the last automatic title. */
  autoIncrement: number;
  /** Key of the checkbox that tells whether a record is done. */
  highlightedCheckbox?: string;
  /** Whether rooms offer the schema before they say so themselves. */
  defaultVisibility: 'visible' | 'hidden';
};

/** Shapes the record that each room of the pool has of its own. */
export type RoomSchema = SchemaBase & {
  collection: 'room';
  /** Keys of the columns that a room's card shows. */
  roomCardDisplayColumns: readonly string[];
};

export type Schema = FolderSchema | RoomSchema;

/** Which schemas a room offers: without a whitelist all of them. */
export type RoomSchemaVisibility = { roomId: string; whitelist?: ReadonlySet<string>; updatedAt: Date };

/** A saved way to list a schema's records. */
export type SchemaView = {
  id: string;
  schemaId: string;
  name: string;
  filters: CompositeCondition;
  formats: unknown;
};

/** What the back end does by itself when a record of the schema meets a condition. */
export type Workflow = {
  id: string;
  schemaId: string;
  poolId: string;
  name: string;
  enabled: boolean;
  condition: CompositeCondition;
  actions: unknown;
  createdAt: Date;
  updatedAt: Date;
};
