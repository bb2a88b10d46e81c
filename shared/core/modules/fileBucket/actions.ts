import { createAction } from '@reduxjs/toolkit';
import type { ModernFile } from '../../files/modernFile';

/** In all of them, `id` names the bucket. */
export const addFilesSenderBucket = createAction<{ id: string; files: readonly ModernFile[] }>(
  'ADD_FILES_SENDER_BUCKET',
);
export const editFileSenderBucket = createAction<{ id: string; file: ModernFile }>('EDIT_FILE_SENDER_BUCKET');
/** Takes out one file, or all. The files themselves stay on the device. */
export const removeFilesSenderBucket = createAction<{ id?: string; index?: number; emptyAll?: boolean }>(
  'REMOVE_FILES_SENDER_BUCKET',
);
