import { rmSync } from 'node:fs';
import type { Database } from '../database';

/** Files go when the transaction that deletes them has been committed, or at the next start if the process ends before. */
export function createRemovals(database: Database, localPath: (storagePath: string) => string) {
  database.exec('CREATE TABLE IF NOT EXISTS file_removals (storage_path TEXT PRIMARY KEY)');
  const select = database.prepare<{ storage_path: string }>('SELECT storage_path FROM file_removals');
  const insert = database.prepare('INSERT OR IGNORE INTO file_removals VALUES (?)');
  let isWaiting = true;

  function sweep(): void {
    if (!isWaiting) return;
    isWaiting = false;
    for (const { storage_path } of select.all()) rmSync(localPath(storage_path), { force: true });
    database.exec('DELETE FROM file_removals');
  }
  database.onCommit(sweep);
  sweep();

  return (storagePath: string): void => {
    insert.run(storagePath);
    isWaiting = true;
  };
}
