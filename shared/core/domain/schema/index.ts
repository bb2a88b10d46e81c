export {
  getColorForSelectColumnOption,
  getColumnDefinitionFromAutonumberingMode,
  getSchemaTitleColumn,
  getSelectColumnOption,
} from './columns';
export * from './columnTypes';
export {
  addElementAfterColumnWithKey,
  ensureSchemaColumnsIndex,
  getIndexFromPlacement,
  legacyReorderElement,
  reorderElement,
} from './edits';
export type { ColumnWithPath, ElementWithPath } from './flattening';
export type * from './library';
export { type LockingColumn, type SchemaLockLookup, SECTION_LOCK_INFO_FALLBACK, type SectionLockInfo } from './locks';
export type * from './reportTemplate';
/** Reads the trees of schemas. All but `deleteColumn` leave them untouched. */
export * as ZSchemaUtils from './schemaUtils';
export type * from './types';
