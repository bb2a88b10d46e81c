/*
 * Turns the directories of one room, as the database holds them, into domain objects with their
 * files as miniature media. The subscription selects by room id, and what it passes on runs
 * through normalize, which hands each file to the method for its type. An empty answer from the
 * cache alone is held back, so that callers don't hear of a room without folders before the back
 * end has said so.
 */
import type { Directory } from '../../domain/directory';
import type { MiniDocument, MiniImage, MiniMedia, MiniVideo } from '../../domain/miniMedia';
import { prepareDownloadUrl } from '../downloadUrls';
import { normalizeMiniMediaBase } from '../normalisers/media';
import { readList, readSnapshots } from '../normalisers/reading';
import type { RawDirectory, RawDirectoryFile } from '../raw';
import { equalTo, getFirestoreCollection } from './database';
import { onSnapshotQuery } from './onSnapshot';

type RawFileOf<Type extends RawDirectoryFile['type']> = Extract<RawDirectoryFile, { type: Type }>;

/** Names and dates, the same for every kind of file. */
const readFile = (file: RawDirectoryFile) => normalizeMiniMediaBase(file.messageId, file);

/** The folders of a room's documents. Unlike the galleries they also list videos. */
export class DirectoryCollection {
  readonly collection = getFirestoreCollection('flattenedDirectoryTree-1n');

  normalizeMiniImage(file: RawFileOf<'image'>): MiniImage {
    // The spread makes a new preview, so that the raw file stays as it was read.
    const preview = { ...file.preview, downloadUrl: prepareDownloadUrl(file.preview.downloadUrl) };
    return { ...readFile(file), type: 'image', geolocation: file.geolocation, preview };
  }

  normalizeMiniVideo(file: RawFileOf<'video'>): MiniVideo {
    return { ...readFile(file), type: 'video' };
  }

  normalizeMiniDocument(file: RawFileOf<'document'>): MiniDocument {
    return { ...readFile(file), type: 'document', downloadUrl: prepareDownloadUrl(file.downloadUrl) };
  }

  normalize(id: string, data: RawDirectory): Directory {
    return {
      id,
      roomId: data.roomId,
      name: data.name,
      index: data.index,
      parentId: data.parentDirectoryId,
      depth: data.depth,
      deepestChildDepth: data.deepestChildDepth,
      files: readList(data.files, (file) => this.normalizeFile(file)),
    };
  }

  /**
   * An empty list reaches the callback only when the back end has confirmed it.
   */
  subscribeToRoomDirectories(roomId: string, callback: (directories: Directory[]) => void): () => void {
    return onSnapshotQuery(
      'roomDirectories',
      { ...this.collection, filters: equalTo({ roomId }) },
      ({ docs, metadata }) => {
        // Without network, those that the device hasn't kept look as if there were none.
        if (docs.length === 0 && metadata.fromCache) return;
        callback(readSnapshots(docs, (id, data) => this.normalize(id, data)));
      },
      undefined,
      true,
    );
  }

  /** What it refuses is left out of its directory. */
  private normalizeFile(file: RawDirectoryFile): MiniMedia {
    switch (file.type) {
      case 'image':
        return this.normalizeMiniImage(file);
      case 'video':
        return this.normalizeMiniVideo(file);
      case 'document':
        return this.normalizeMiniDocument(file);
      default: {
        // The cases above use up the known types, so the compiler takes the file for impossible
        // here. The annotation makes its type readable as text again, for a kind that only newer
        // data has.
        const { type }: { type: string } = file;
        throw new Error(`Could not interpret firestore collection minimedia of type ${type}`);
      }
    }
  }
}
