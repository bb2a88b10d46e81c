import { createWriteStream, renameSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { pipeline } from 'node:stream/promises';

/**
 * A reader finds the whole file or none, also after a power cut: phones delete theirs once it has arrived. What fails, on
 * a full disk say, leaves nothing behind, and neither does what `take` doesn't put in its place once it's whole.
 */
export async function writeWhole(
  path: string,
  temporaryPath: string,
  content: AsyncIterable<Buffer>,
  take = (putInPlace: () => void) => putInPlace(),
): Promise<void> {
  try {
    await pipeline(content, createWriteStream(temporaryPath, { flush: true }));
    take(() => renameSync(temporaryPath, path));
  } finally {
    await rm(temporaryPath, { force: true });
  }
}
