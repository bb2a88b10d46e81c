export type { ModularDetailsAttachmentContext } from './attachmentContext';
export {
  EMPTY_COLUMN_CONTEXT,
  type ModularColumnContext,
  type ModularColumnsContext,
  useDefaultModularColumnContext,
} from './columnsContext';
export {
  type ModularDisplayRequirements,
  ModularDisplayRequirementsContext,
  ModularDisplayRequirementsProvider,
} from './displayRequirements';
export {
  type ModularDisplayExtendedRequirements,
  ModularDisplayExtendedRequirementsContext,
  ModularDisplayExtendedRequirementsProvider,
  type ModularRecordType,
} from './extendedDisplayRequirements';
export { type UsersById, useGetOrLoadUsers } from './useGetOrLoadUsers';
export { useRoomTableSchemaForCreation } from './useRoomTableSchemaForCreation';
