export { DetailGroup, DetailGroupSeparator } from './DetailGroup';
export { DirectoryList } from './DirectoryList';
export { DirectoryListCard } from './DirectoryListCard';
export { EditDirectoryMenu } from './menu/EditDirectoryMenu';
export { AddDirectoryFlow } from './names/AddDirectoryFlow';
export { useAddingDirectory } from './names/useAddingDirectory';
export {
  DOWNLOAD_DIRECTORY_LIST_LOADER_ID,
  REMOVE_DIRECTORY_LIST_LOADER_ID,
  useDirectoryListContext,
} from './useDirectoryListContext';
