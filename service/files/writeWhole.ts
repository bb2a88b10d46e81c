import { createWriteStream, renameSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { pipeline } from 'node:stream/promises';

/**
 * A reader finds the whole file or none. What fails, on a full disk say, leaves nothing behind, and neither does what is
 * no longer wanted once it's whole.
 */
export async function writeWhole(
  path: string,
  temporaryPath: string,
  content: AsyncIterable<Buffer>,
  isWanted = () => true,
): Promise<void> {
  try {
    await pipeline(content, createWriteStream(temporaryPath));
    if (isWanted()) renameSync(temporaryPath, path);
  } finally {
    await rm(temporaryPath, { force: true });
  }
}
