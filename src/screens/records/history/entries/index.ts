export { getModularFolderHistoryEntryRenderer } from './renderers';
