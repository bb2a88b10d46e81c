import { randomUUID } from 'node:crypto';
import { mkdirSync, readdirSync, rmSync, statSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { writeWhole } from '../files/writeWhole';

/**
 * Files that can be made again, up to a number of bytes. What was used longest ago goes first; after a restart, what
 * was made longest ago.
 */
export function createCopyCache(folder: string, maximumBytes: number) {
  mkdirSync(folder, { recursive: true });
  const sizes = new Map<string, number>();
  let total = 0;
  const pathOf = (name: string) => join(folder, name);

  const forget = (name: string) => {
    total -= sizes.get(name) ?? 0;
    sizes.delete(name);
  };
  function remember(name: string, size: number): void {
    forget(name);
    sizes.set(name, size);
    total += size;
    for (const oldest of sizes.keys()) {
      if (total <= maximumBytes) break;
      forget(oldest);
      rm(pathOf(oldest), { force: true }).catch(console.error);
    }
  }

  const found = readdirSync(folder).map((name) => ({ name, stats: statSync(pathOf(name)) }));
  for (const { name, stats } of found.toSorted((one, other) => one.stats.mtimeMs - other.stats.mtimeMs)) {
    // Left behind when the process ended in the middle of writing.
    if (name.endsWith('.part')) rmSync(pathOf(name));
    else remember(name, stats.size);
  }

  return {
    /** Where the file is, if it is there. */
    find(name: string): string | undefined {
      const size = sizes.get(name);
      if (size === undefined) return undefined;
      remember(name, size);
      return pathOf(name);
    },
    async add(name: string, content: Buffer): Promise<void> {
      await writeWhole(pathOf(name), pathOf(`${randomUUID()}.part`), Readable.from([content]));
      remember(name, content.length);
    },
  };
}
