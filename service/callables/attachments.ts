import type { RawAttachment, RawSize, Stored } from 'shared/core/backend/raw';
import sharp from 'sharp';
import type { z } from 'zod';
import type { FileStore } from '../files/types';
import { contentTypeOf } from '../http/contentTypes';
import { notFound } from '../http/refusal';
import type { uploadedFile } from './payloads';
import type { CallContext } from './types';

type UploadedFile = z.infer<typeof uploadedFile>;

export type MeasuredFile = UploadedFile & { size?: RawSize };

const kindOf = (name: string): RawAttachment['type'] => {
  const [kind] = contentTypeOf(name).split('/');
  return kind === 'image' || kind === 'video' || kind === 'audio' ? kind : 'document';
};

/** Refuses files that didn't come through an upload address made for `folder`: their sender may not know them. */
export function measureUploadedFiles(
  files: FileStore,
  folder: string,
  uploaded: readonly UploadedFile[],
): Promise<MeasuredFile[]> {
  return Promise.all(
    uploaded.map(async (file) => {
      if (!file.storagePath.startsWith(`${folder}/`) || !files.exists(file.storagePath)) throw notFound('File');
      if (kindOf(file.filename) !== 'image') return file;
      return { ...file, size: await measurePicture(files.localPath(file.storagePath)) };
    }),
  );
}

/** As it is looked at, so after the turn that a phone notes beside the pixels. Nothing for what is no picture. */
async function measurePicture(path: string): Promise<RawSize | undefined> {
  const { autoOrient } = await sharp(path)
    .metadata()
    .catch(() => ({ autoOrient: undefined }));
  return autoOrient;
}

export function createAttachment(
  { createId, files, now, user }: CallContext,
  { filename, storagePath, size }: MeasuredFile,
): Stored<RawAttachment> {
  const original = { filename, downloadUrl: files.downloadUrl(storagePath), ...(size && { size }) };
  return { id: createId(), type: kindOf(filename), senderUserId: user.userId, createdAt: now, original };
}
