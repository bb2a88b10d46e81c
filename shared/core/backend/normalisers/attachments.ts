/*
 * Turns the back end's attachments into the app's, with one shape for each kind of file.
 * normalizeAttachment chooses by type and builds on readBase, to which readPicture adds what
 * images and videos share. The addresses of files pass through normalizeFileReference, which fits
 * them to this device.
 */
import type { Attachment, FileReference } from '../../domain/attachment';
import { parseDate } from '../../runtime/helpers';
import { prepareDownloadUrl } from '../downloadUrls';
import type { RawAttachment, RawFile, RawImage, RawVideo } from '../raw';
import { type Readable, readOptionalDate } from './reading';

/**
 * Takes over the name and the address alone. Whatever else the raw file has is left behind, which
 * is why the image case fetches the size from the raw original itself.
 */
export const normalizeFileReference = ({ filename, downloadUrl }: RawFile): FileReference => ({
  filename,
  downloadUrl: prepareDownloadUrl(downloadUrl),
});

const readBase = (data: Readable<RawAttachment>) => ({
  id: data.id,
  senderUserId: data.senderUserId,
  messagePath: data.messagePath,
  original: normalizeFileReference(data.original),
  createdAt: parseDate(data.createdAt),
});

const readPicture = (data: Readable<RawImage | RawVideo>) => ({
  ...readBase(data),
  caption: data.caption,
  captionModifiedAt: readOptionalDate(data.captionModifiedAt),
  captionModifiedBy: data.captionModifiedBy,
  // Older files have the bare coordinates.
  geolocation: data.geolocation ?? (data.coords ? { coords: data.coords } : undefined),
});

/** Gives nothing for a kind of file that this version doesn't know. */
export function normalizeAttachment(data: Readable<RawAttachment>): Attachment | undefined {
  switch (data.type) {
    case 'image':
      return { ...readPicture(data), type: data.type, size: data.original.size };
    case 'video': {
      const mp4 = data.converted?.mp4;
      // Without an mp4, converted is undefined rather than an empty object, so a converted that is
      // there has a file to play.
      return { ...readPicture(data), type: data.type, converted: mp4 && { mp4: normalizeFileReference(mp4) } };
    }
    case 'audio':
      return {
        ...readBase(data),
        type: data.type,
        transcription: data.transcription,
        transcriptionLocale: data.transcriptionLocale,
        transcriptionModifiedAt: readOptionalDate(data.transcriptionModifiedAt),
      };
    case 'document':
      return { ...readBase(data), type: data.type };
    default:
      return undefined;
  }
}
