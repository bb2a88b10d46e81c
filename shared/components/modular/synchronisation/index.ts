export { NotFullSynchronizedModularFolderSheet } from './NotFullSynchronizedModularFolderSheet';
export { useNotPersistedModularFolderWarning } from './useNotPersistedModularFolderWarning';
