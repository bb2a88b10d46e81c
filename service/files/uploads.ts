import { createHash } from 'node:crypto';
import type { Database } from '../database';
import { Refusal } from '../http/refusal';

/**
 * What came to each upload address that still holds. An address takes one file: whoever has seen it can't exchange that
 * later, nor bring it back once it was deleted.
 */
export function createUploads(database: Database) {
  database.exec(`
    CREATE TABLE IF NOT EXISTS file_uploads (storage_path TEXT PRIMARY KEY, digest TEXT NOT NULL, expires INTEGER NOT NULL)`);
  const select = database.prepare<{ digest: string }>('SELECT digest FROM file_uploads WHERE storage_path = ?');
  const insert = database.prepare('INSERT INTO file_uploads VALUES (?, ?, ?)');
  const forget = database.prepare('DELETE FROM file_uploads WHERE expires < ?');

  return {
    /** Reads along, and then takes the file if it's a new one. The same once more is fine: an answer may get lost. */
    watch(storagePath: string, expires: number, content: AsyncIterable<Buffer>) {
      const hash = createHash('sha256');
      async function* read() {
        for await (const part of content) {
          hash.update(part);
          yield part;
        }
      }
      return {
        content: read(),
        take(putInPlace: () => void): void {
          const digest = hash.digest('base64url');
          const known = select.get(storagePath);
          if (known && known.digest !== digest)
            throw new Refusal(409, 'AlreadySent', 'The address has taken another file');
          if (known) return;
          // Together: one that is noted but not there would never be taken again.
          database.transaction(() => {
            forget.run(Date.now());
            insert.run(storagePath, digest, expires);
            putInPlace();
          });
        },
      };
    },
  };
}
