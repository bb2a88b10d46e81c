import { files } from 'platform/files';
import { TransferError } from 'platform/files/transferError';
import { givesResult } from '../backend/api/answers';
import { prepareDownloadUrl } from '../backend/downloadUrls';
import { HttpError, NetworkError } from '../backend/errors';
import type { RawUploadTarget } from '../backend/raw/calls';
import type { DeviceFile } from './modernFile';

const createUserSpaceUploadPath = givesResult('createUserSpaceUploadPath');

/** Queues tell by the kind of error whether to try again, so that of an upload has to be the same as that of a call. */
function toCallError(error: unknown, path: string, startedAt: number): unknown {
  if (!(error instanceof TransferError)) return error;
  if (error.kind === 'refused') return new HttpError(error.status ?? 0, error.message);
  return new NetworkError(error.message, { path, elapsedDurationMs: Date.now() - startedAt, cause: error });
}

export const fileUpload = {
  /** Resolves once the file storage holds the whole file. */
  async upload(
    { file, uploadUrl, madeFrom }: RawUploadTarget & { file: DeviceFile; madeFrom?: string },
    signal?: AbortSignal,
  ): Promise<void> {
    const startedAt = Date.now();
    const url = prepareDownloadUrl(uploadUrl);
    try {
      await files.upload(file.path, url, { signal, madeFrom });
    } catch (error) {
      throw toCallError(error, url, startedAt);
    }
  },

  /** Puts a file where only this user's calls can use it, and answers how they name it. */
  async uploadToUserSpace(file: DeviceFile, userId: string): Promise<{ filename: string; storagePath: string }> {
    const { filename } = file;
    const target = await createUserSpaceUploadPath({ userId, filename });
    await fileUpload.upload({ file, ...target });
    return { filename, storagePath: target.storagePath };
  },
};
