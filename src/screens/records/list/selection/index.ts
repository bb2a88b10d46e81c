export { ModularFolderListSelectionHeader, ModularFoldersSelectionHeader } from './headers';
export { ModularFolderListSelectionFooter } from './ModularFolderListSelectionFooter';
