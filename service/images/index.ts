/*
 * Serves stored pictures over HTTP, either as they are or as copies made to the query's wishes. A
 * request is resolved to a file on disk, and a copy gets its name from that file and the wishes.
 * The cache is asked for the name first; otherwise the conversion waits for its turn, its result
 * goes into the cache, and the file is sent from there.
 */
import { createHash } from 'node:crypto';
import type { FileStore } from '../files/types';
import { callerOf } from '../http/caller';
import { notFound, Refusal } from '../http/refusal';
import { entityTag, findFile, sendFile } from '../http/sendFile';
import type { Area, Exchange } from '../http/types';
import { createTurns } from '../limits/turns';
import { createCopyCache } from './copyCache';
import { copyPicture, readPictureType } from './copyPicture';
import { type CopyRequest, findStoragePath, readCopyRequest } from './request';

type Options = { files: FileStore; folder: string; maximumCacheBytes?: number };

/** One less than the threads on which Node does such work, so that files are still read meanwhile. */
const conversionsAtOnce = 3;

async function requirePictureType(path: string): Promise<string> {
  const type = await readPictureType(path);
  if (!type) throw new Refusal(415, 'UnreadableImage', 'This is no picture');
  return type;
}

/** The image proxy: smaller and re-encoded copies of stored pictures, for whoever has a picture's signed address. */
export function createImageProxy({ files, folder, maximumCacheBytes = 500_000_000 }: Options): Area {
  const cache = createCopyCache(folder, maximumCacheBytes);
  const takeTurn = createTurns(conversionsAtOnce);
  const underWay = new Map<string, Promise<void>>();

  async function make(who: string, name: string, path: string, request: CopyRequest): Promise<void> {
    const { content } = await takeTurn(who, () => copyPicture(path, request));
    await cache.add(name, content);
  }

  /** Gives the path of the copy. Whoever asks for one that is being made waits for that. */
  async function prepare(who: string, name: string, path: string, request: CopyRequest): Promise<string> {
    const ready = cache.find(name);
    // The cache goes by its own list, so the file is looked for on disk too.
    if (ready && (await findFile(ready))) return ready;
    // Nothing is awaited between looking and noting, so two requests can't both start the same
    // copy. The entry goes when the work ends, failed or not, so a later request can try again.
    const work = underWay.get(name) ?? make(who, name, path, request).finally(() => underWay.delete(name));
    underWay.set(name, work);
    await work;
    // A copy larger than the whole limit is forgotten as soon as it is added.
    const made = cache.find(name);
    if (!made) throw new Error('The copy is larger than all there is room for');
    return made;
  }

  async function send(exchange: Exchange, path: string): Promise<void> {
    const headers = {
      'content-type': await requirePictureType(path),
      'cache-control': 'private, max-age=31536000, immutable',
    };
    if (!(await sendFile(exchange, path, headers))) throw notFound('File');
  }

  return {
    path: '/images',
    async handle(exchange) {
      const { request, url } = exchange;
      if (request.method !== 'GET' && request.method !== 'HEAD') throw new Refusal(405, 'MethodNotAllowed');
      if (url.pathname !== '/images') throw notFound('Page');
      const copyRequest = readCopyRequest(url.searchParams);
      const original = files.localPath(findStoragePath(files, url.searchParams.get('url')));
      const stats = await findFile(original);
      if (!stats) throw notFound('File');
      if (Object.keys(copyRequest).length === 0) return send(exchange, original);
      await requirePictureType(original);
      // The original's tag is part of the name, so a changed tag leads to a new copy and the old
      // one ages out of the cache. Hashing gives a file name of fixed length without slashes.
      const identity = [original, entityTag(stats), JSON.stringify(copyRequest)].join(' ');
      const name = createHash('sha256').update(identity).digest('hex');
      return send(exchange, await prepare(callerOf(request), name, original, copyRequest));
    },
  };
}
