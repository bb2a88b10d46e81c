/*
 * Converts gallery files and dummies from their stored form. Both go through the tolerant readers,
 * so an unknown or broken file disappears without taking the rest along.
 */
import type { Dummy } from '../../domain/dummy';
import type { MiniMedia } from '../../domain/miniMedia';
import { parseDate } from '../../runtime/helpers';
import { prepareDownloadUrl } from '../downloadUrls';
import type { RawDirectoryFile, RawDummy, RawMiniMedia } from '../raw';
import { normalizeAttachment } from './attachments';
import { type Identified, readList, readSnapshots, type Snapshot } from './reading';

/** What photos, videos and documents have in common, in galleries as in directories. */
export const normalizeMiniMediaBase = (id: string, data: RawDirectoryFile) => ({
  id,
  isMiniMedia: true as const,
  messageId: data.messageId,
  roomId: data.roomId,
  name: data.name,
  createdAt: parseDate(data.createdAt),
  updatedAt: parseDate(data.updatedAt),
});

/**
 * Undefined tells the reader to leave the file out without a warning, which is what happens to
 * videos.
 */
function normalizeMiniMedia(id: string, data: RawMiniMedia): MiniMedia | undefined {
  const base = normalizeMiniMediaBase(id, data);
  switch (data.type) {
    case 'image': {
      // An image without a preview throws here, and the reader then drops it with a warning.
      const { downloadUrl, size } = data.preview;
      const preview = { downloadUrl: prepareDownloadUrl(downloadUrl), size };
      return { ...base, type: data.type, geolocation: data.geolocation, preview };
    }
    case 'document':
      return { ...base, type: data.type, downloadUrl: prepareDownloadUrl(data.downloadUrl) };
    default:
      return undefined;
  }
}

export const normalizeMiniMedias = (snapshots: readonly Snapshot<RawMiniMedia>[]): MiniMedia[] =>
  readSnapshots(snapshots, normalizeMiniMedia);

/**
 * Reading is nested: a bad file is missing from its dummy, whereas an error in the dummy's own
 * fields removes the dummy.
 */
export const normalizeDummies = (records: readonly Identified<RawDummy>[]): Dummy[] =>
  readList(records, ({ id, name, files, updatedAt }) => ({
    id,
    name,
    files: readList(files, normalizeAttachment),
    updatedAt: parseDate(updatedAt),
  }));
