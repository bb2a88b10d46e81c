import { createAction } from '@reduxjs/toolkit';
import type { InputPartition } from '../../domain/attachment';
import type { ModernFile } from '../../files/modernFile';
import type { MediaSenderContext } from '../../runtime/helpers';

export const addFilesSenderBucket = createAction<{
  context: MediaSenderContext;
  files: readonly ModernFile[];
  isReturn?: true;
}>('ADD_FILES_SENDER_BUCKET');
/** In all others, `id` names the bucket, as `generateContextId` gives it. */
export const editFileSenderBucket = createAction<{ id: string; file: ModernFile }>('EDIT_FILE_SENDER_BUCKET');
/** What is to be said about the files. */
export const captionSenderBucket = createAction<{ id: string; caption: readonly InputPartition[] }>(
  'CAPTION_SENDER_BUCKET',
);
/** Its files are about to leave: nobody is to come back to them, and send them again. */
export const closeSenderBucket = createAction<{ id: string }>('CLOSE_SENDER_BUCKET');
/** Takes out one file, or all. The files themselves stay on the device. */
export const removeFilesSenderBucket = createAction<{ id?: string; index?: number; emptyAll?: boolean }>(
  'REMOVE_FILES_SENDER_BUCKET',
);
