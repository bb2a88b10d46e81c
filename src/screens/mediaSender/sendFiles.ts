/*
 * Prepares files for upload and dispatches them as a single request, without waiting for a result.
 */
import type { Dispatch } from '@reduxjs/toolkit';
import type { InputPartition } from 'shared/core/domain/attachment';
import { type ModernFile, ModernFileHelper } from 'shared/core/files';
import { uploadFilesRequest } from 'shared/core/modules/room';
import { uuid } from 'shared/core/runtime/device';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';

/** Hands the files over. What was written about them stands below the last one. */
export function sendFiles(
  dispatch: Dispatch,
  context: MediaSenderContext,
  files: readonly ModernFile[],
  caption?: readonly InputPartition[],
): void {
  // Of three files only the one at index 2 can get the caption, and only if it is media. Each call
  // gives each file a new id.
  const toSend = files.map((file, index) => ({
    ...file,
    ...(caption && index === files.length - 1 && ModernFileHelper.isMedia(file) && { caption }),
    optimisticId: uuid(),
  }));
  dispatch(uploadFilesRequest({ context, files: toSend }));
}
