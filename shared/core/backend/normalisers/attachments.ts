import type { Attachment, FileReference } from '../../domain/attachment';
import type { Geolocation } from '../../domain/geolocation';
import { parseDate } from '../../runtime/helpers';
import { prepareDownloadUrl } from '../downloadUrls';
import type { RawAttachment, RawFile, RawImage, RawVideo } from '../raw';
import type { Received } from '../raw/calls';
import { readOptionalDate } from './reading';

/** Stored in a document, or given as an answer. */
type Given<Raw> = Raw | Received<Raw>;

export const normalizeFileReference = ({ filename, downloadUrl }: RawFile): FileReference => ({
  filename,
  downloadUrl: prepareDownloadUrl(downloadUrl),
});

/** Older files have the bare coordinates. */
function readGeolocation({ geolocation, coords }: Given<RawImage | RawVideo>): Geolocation | undefined {
  return geolocation ?? (coords ? { coords } : undefined);
}

const readCaption = (data: Given<RawImage | RawVideo>) => ({
  caption: data.caption,
  captionModifiedAt: readOptionalDate(data.captionModifiedAt),
  captionModifiedBy: data.captionModifiedBy,
});

/** Gives nothing for a kind of file that this version doesn't know. */
export function normalizeAttachment(data: Given<RawAttachment>): Attachment | undefined {
  const shared = {
    id: data.id,
    senderUserId: data.senderUserId,
    messagePath: data.messagePath,
    original: normalizeFileReference(data.original),
    createdAt: parseDate(data.createdAt),
  };
  switch (data.type) {
    case 'image':
      return {
        ...shared,
        ...readCaption(data),
        type: data.type,
        size: data.original.size,
        geolocation: readGeolocation(data),
      };
    case 'video': {
      const mp4 = data.converted?.mp4;
      return {
        ...shared,
        ...readCaption(data),
        type: data.type,
        converted: mp4 && { mp4: normalizeFileReference(mp4) },
        geolocation: readGeolocation(data),
      };
    }
    case 'audio':
      return {
        ...shared,
        type: data.type,
        transcription: data.transcription,
        transcriptionLocale: data.transcriptionLocale,
        transcriptionModifiedAt: readOptionalDate(data.transcriptionModifiedAt),
      };
    case 'document':
      return { ...shared, type: data.type };
    default:
      return undefined;
  }
}
