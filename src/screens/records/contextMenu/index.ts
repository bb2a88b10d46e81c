export { useModularFolderContextMenu } from './useModularFolderContextMenu';
