export { DoesNotExist } from './DoesNotExist';
export {
  getModularFolderVerdict,
  type ModularFolderStatus,
  type ModularFolderVerdict,
  useModularFolderStatus,
} from './useModularFolderStatus';
export { useTimedOut } from './useTimedOut';
