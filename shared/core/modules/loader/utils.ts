import { type Loader, type LoaderMeta, LoaderStatus, type LoaderUpdate } from './types';

/**
 * A command carries the meta of a loader that starts. Its success and failure actions take the command's meta, prepared
 * by `actionUpdateLoaderMetaSuccess` and `actionUpdateLoaderMetaFailure`.
 */
export const createLoaderMeta = <Update extends LoaderUpdate>(loader: Update): LoaderMeta<Update> => ({ loader });

export const updateLoaderMeta = (meta: LoaderMeta, changes: Partial<LoaderUpdate>): LoaderMeta => ({
  loader: { ...meta.loader, ...changes },
});

export const actionUpdateLoaderMetaSuccess = (meta: LoaderMeta) => ({
  payload: undefined,
  meta: updateLoaderMeta(meta, { status: LoaderStatus.SUCCESS }),
});

export const actionUpdateLoaderMetaFailure = (error: unknown, meta: LoaderMeta) => ({
  payload: undefined,
  meta: updateLoaderMeta(meta, { status: LoaderStatus.FAILURE, error }),
});

export const loaderHasError = (loader: Loader | undefined) => loader?.status === LoaderStatus.FAILURE;

export const getModularFolderLoadingId = (folderId: string, key?: string) =>
  key === undefined ? folderId : `${folderId}-${key}`;

export const getOfflineMessageLoadingId = (optimisticId: string) => `offlineMessage-${optimisticId}`;

export const excelExportLoadingId = 'export-dialog-button';
