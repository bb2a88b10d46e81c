export * from './actions';
export * as actions from './actions';
export {
  createAttachmentFromModernFile,
  createLocalAttachmentFromModernFile,
  getModularFolderAttachmentValue,
  type LocalAttachment,
} from './attachments';
export * from './hooks';
export * from './icons';
export {
  OfflineModularFolderActions,
  OfflineModularFolderSelectors,
  OfflineModularFolderStateActions,
} from './offlineBundle';
export { ModularFolderOfflineFeature } from './offlineFeature';
export type { ModularFolderEdition } from './operations/edit';
export * from './ordering';
export * from './records';
export * as ModularFolderSelectors from './selectors';
export { modularFolderReducers } from './state';
export * from './types';
export { modularFolderSagas } from './workflows';
