import { createHash } from 'node:crypto';
import { constants } from 'node:fs';
import { open, readdir, rm, stat } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { setTimeout } from 'node:timers';
import { streamBody } from '../http/body';
import { Refusal } from '../http/refusal';
import type { Exchange } from '../http/types';

/** A phone without network over a weekend goes on where it was. */
const keptForMs = 3 * 24 * 60 * 60 * 1000;
/** One that has lost the last answer asks once more, and needn't send a whole film again for it. */
const keptWholeForMs = 10 * 60 * 1000;

const sizeOf = (path: string) =>
  stat(path).then(
    ({ size }) => size,
    () => 0,
  );

/**
 * Where networks break off more often than a film takes, it comes in pieces. What has arrived stays, also of a piece that
 * broke off. It is known by the name that the device gives the file, since each try asks for a new address.
 */
export function createPieces(folder: string, maximumBytes: number) {
  async function forgetOld(): Promise<void> {
    for (const name of await readdir(folder)) {
      const path = join(folder, name);
      const { mtimeMs } = await stat(path).catch(() => ({ mtimeMs: Date.now() }));
      if (mtimeMs < Date.now() - keptForMs) await rm(path, { force: true });
    }
  }

  /** Takes the piece in, if the request brings one, and tells how much of the file is here. */
  return async function receivePiece({ request, url }: Exchange, storagePath: string) {
    const name = url.searchParams.get('file');
    const range = /^bytes (?:\*|(\d+)-\d+)\/(\d+)$/.exec(request.headers['content-range'] ?? '');
    if (!name || !range) return undefined;
    const total = Number(range[2]);
    if (total > maximumBytes) throw new Refusal(413, 'PayloadTooLarge', 'The file is too large', { maximumBytes });
    // Above the file's own folder: that of the person in this room, whose addresses nobody else gets.
    const owner = dirname(dirname(storagePath));
    const path = join(
      folder,
      createHash('sha256')
        .update(JSON.stringify([owner, name, total]))
        .digest('hex'),
    );
    const received = await sizeOf(path);
    if (received === 0) await forgetOld();
    const start = Number(range[1] ?? received);
    if (range[1] && start <= received && received < total) {
      // Each byte has its place: a connection that was given up may still bring some that another one brings again.
      const file = await open(path, constants.O_WRONLY | constants.O_CREAT);
      await pipeline(streamBody(request, total - start), file.createWriteStream({ start }));
    }
    const forget = () => void setTimeout(() => rm(path, { force: true }).catch(console.error), keptWholeForMs).unref();
    return { path, received: await sizeOf(path), total, forget };
  };
}
