export {
  automatedColumns,
  getVisibleColumnCount,
  hasConditions,
  isColumnAutomated,
  isColumnRoomProperty,
  isDescriptionEmpty,
  isMultiSelect,
  isReadOnlyColumn,
} from './columns';
export { deleteColumn } from './edits';
export * from './filtering';
export * from './flattening';
export * from './icons';
export { computeSchemaLockLookup, getLockingColumnsForSchema, getLockingColumnsForSection } from './locks';
export * from './search';
export * from './walks';
