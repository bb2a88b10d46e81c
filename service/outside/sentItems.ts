import type { Database } from '../database';
import type { OutsideWorld, Sent } from './types';

const KEPT_PER_KIND = 500;

/**
 * The latest of each kind that left the back end. Reports all stay: somebody has to read them, and whoever is reported
 * would like to push them out.
 */
export function createSentItems(database: Database): { add(sent: Sent): void; list: OutsideWorld['list'] } {
  database.exec(`
    CREATE TABLE IF NOT EXISTS outside_sent (
      id INTEGER PRIMARY KEY AUTOINCREMENT, kind TEXT NOT NULL, at INTEGER NOT NULL, content TEXT NOT NULL);
    CREATE INDEX IF NOT EXISTS outside_sent_by_kind ON outside_sent (kind, id);
  `);
  const insert = database.prepare('INSERT INTO outside_sent (kind, at, content) VALUES (?, ?, ?)');
  const trim = database.prepare(`
    DELETE FROM outside_sent WHERE kind = ?1 AND id <=
      (SELECT id FROM outside_sent WHERE kind = ?1 ORDER BY id DESC LIMIT 1 OFFSET ${KEPT_PER_KIND})`);
  const select = database.prepare<{ id: number; at: number; content: string }>(
    'SELECT id, at, content FROM outside_sent WHERE ?1 IS NULL OR kind = ?1 ORDER BY id DESC LIMIT ?2',
  );

  return {
    add(sent) {
      insert.run(sent.kind, Date.now(), JSON.stringify(sent));
      if (sent.kind !== 'report') trim.run(sent.kind);
    },
    list: (kind, limit = 50) =>
      select
        .all(kind ?? null, limit)
        .map(({ id, at, content }) => ({ ...(JSON.parse(content) as Sent), id, at: new Date(at) })),
  };
}
