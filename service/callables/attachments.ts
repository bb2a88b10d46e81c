import type { RawAttachment, RawCoordinates, RawSize, Stored } from 'shared/core/backend/raw';
import sharp from 'sharp';
import type { z } from 'zod';
import type { FileStore } from '../files/types';
import { contentTypeOf } from '../http/contentTypes';
import { notFound } from '../http/refusal';
import type { VerifiedToken } from '../identity/types';
import { readPictureType } from '../images/copyPicture';
import { readPlace } from '../images/readPlace';
import type { uploadedFile } from './payloads';
import type { CallContext } from './types';

export type UploadedFile = z.infer<typeof uploadedFile>;

/** What a picture tells of itself. */
type Measures = { size?: RawSize; coords?: RawCoordinates };
export type MeasuredFile<File extends UploadedFile = UploadedFile> = File & Measures;

export const folderOfRoom = (roomId: string) => `rooms/${roomId}`;
/**
 * Where a call that names uploaded files has to look whether they came for it. Everybody in the room knows the addresses
 * of its files: one that also belonged to a stranger's message would go with that.
 */
export const uploadFolderOfRoom = (roomId: string, { userId }: Pick<VerifiedToken, 'userId'>) =>
  `${folderOfRoom(roomId)}/${userId}`;
const isRoomUpload = (storagePath: string) => storagePath.startsWith('rooms/');
export const uploadFolderOfUser = (userId: string) => `users/${userId}`;

const kindOf = (name: string): RawAttachment['type'] => {
  const [kind] = contentTypeOf(name).split('/');
  return kind === 'image' || kind === 'video' || kind === 'audio' ? kind : 'document';
};

/** Refuses files that didn't come through an upload address made for `folder`: their sender may not know them. */
export function measureUploadedFiles<File extends UploadedFile & Pick<Measures, 'coords'>>(
  files: FileStore,
  folder: string,
  uploaded: readonly File[],
): Promise<MeasuredFile<File>[]> {
  return Promise.all(
    uploaded.map(async (file) => {
      if (!file.storagePath.startsWith(`${folder}/`) || !files.exists(file.storagePath)) throw notFound('File');
      if (kindOf(file.filename) !== 'image') return file;
      const { size, coords } = await measurePicture(files.localPath(file.storagePath));
      // The phone knows it of what its own camera took. Of other photos, only their notes may tell.
      return { ...file, size, coords: file.coords ?? coords };
    }),
  );
}

/** The size as one looks at it, after the turn that a phone notes beside the pixels. Nothing for what is no picture. */
async function measurePicture(path: string): Promise<Measures> {
  // Some that only claim to be one would be drawn first, for minutes.
  if (!(await readPictureType(path))) return {};
  try {
    const { autoOrient, exif } = await sharp(path).metadata();
    return { size: autoOrient, coords: exif && readPlace(exif) };
  } catch {
    return {};
  }
}

/** To be called once a message is gone or says nothing any more. Whoever has forwarded its file before still needs it. */
export function deleteUnusedFile(
  { documents, files }: Pick<CallContext, 'documents' | 'files'>,
  attachment: Stored<RawAttachment>,
) {
  const { downloadUrl } = attachment.original;
  const field = ['attachment', 'original', 'downloadUrl'];
  const where = { kind: 'field', field, operator: '==', value: downloadUrl } as const;
  if (documents.collection('messages-projection-2n').find({ where, limit: 1 }).length > 0) return;
  const copy = attachment.type === 'video' ? attachment.converted?.mp4?.downloadUrl : undefined;
  for (const url of [downloadUrl, copy ?? '']) {
    const storagePath = URL.canParse(url) ? files.findByDownloadUrl(new URL(url)) : undefined;
    if (storagePath && isRoomUpload(storagePath)) files.delete(storagePath);
  }
}

export function createAttachment(
  { createId, files, now, user }: CallContext,
  { filename, storagePath, size }: MeasuredFile,
): Stored<RawAttachment> {
  const original = { filename, downloadUrl: files.downloadUrl(storagePath), ...(size && { size }) };
  return { id: createId(), type: kindOf(filename), senderUserId: user.userId, createdAt: now, original };
}
