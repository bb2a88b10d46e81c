import type { ModularRecordProperties, ModularRecordProperty } from '../../domain/record/types';
import type { ElementWithPath } from '../../domain/schema/flattening';

/** The sections and columns of a schema by key. */
export type SchemaElementWithPaths = Readonly<Record<string, ElementWithPath>>;

/** The key may name a column that the schema has no more. */
type ColumnChange = { key: string; isSchemaColumnMissing: boolean };

type ModularFolderHistoryChange =
  | {
      type: 'created';
      properties: ModularRecordProperties;
      /** The keys of values whose columns are gone, or of another type since. */
      missingSchemaColumns: Readonly<Record<string, true>>;
    }
  | ({ type: 'propertyChecked' | 'propertyUnchecked' } & ColumnChange)
  | ({ type: 'propertyDefined'; value: ModularRecordProperty } & ColumnChange)
  | ({ type: 'propertyChanged'; oldValue: ModularRecordProperty; newValue: ModularRecordProperty } & ColumnChange)
  | ({ type: 'propertyErased'; oldValue: ModularRecordProperty } & ColumnChange)
  | { type: 'sectionLocked' | 'sectionUnlocked'; section: string; isSchemaSectionMissing: boolean }
  | { type: 'locked' | 'unlocked' };

/** One thing that somebody did to a record. */
export type ModularFolderHistoryEntry = ModularFolderHistoryChange & {
  id: string;
  modularFolderId: string;
  at: Date;
  /** The user's id. */
  by: string;
};

export type ModularFolderHistory = {
  /** In no particular order. */
  data: readonly ModularFolderHistoryEntry[];
  /** What the entries were read by. */
  schemaElementWithPaths: SchemaElementWithPaths;
  isLoading: boolean;
  /** Otherwise the history only looks empty. */
  hasFetched: boolean;
};

export type ModularFolderHistoryState = {
  /** By record id. */
  histories: Readonly<Record<string, ModularFolderHistory>>;
};

/** The part of the store's state that this domain's selectors read. */
export type ModularFolderHistorySlice = { modularFolderHistory: ModularFolderHistoryState };
