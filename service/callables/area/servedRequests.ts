import type { Database } from '../../database';
import { Refusal } from '../../http/refusal';

/** Remembers which requests were served and with what, so that one whose answer was lost isn't served twice. */
export function createServedRequests(database: Database) {
  database.exec(`
    CREATE TABLE IF NOT EXISTS served_requests (
      user_id TEXT NOT NULL,
      request_id TEXT NOT NULL,
      answer TEXT NOT NULL,
      PRIMARY KEY (user_id, request_id)
    ) WITHOUT ROWID`);
  const find = database.prepare<{ answer: string }>(
    'SELECT answer FROM served_requests WHERE user_id = ? AND request_id = ?',
  );
  const insert = database.prepare('INSERT INTO served_requests (user_id, request_id, answer) VALUES (?, ?, ?)');

  return {
    /** The refusal carries the first answer: it holds the ids that the client waits for. */
    refuseServed(userId: string, requestId: string): void {
      const served = find.get(userId, requestId);
      if (served) throw new Refusal(409, 'DUPLICATE_REQUEST', undefined, JSON.parse(served.answer));
    },
    /** Belongs into the transaction that serves the request: a failed one may be tried again. */
    markServed(userId: string, requestId: string, answer: string): void {
      insert.run(userId, requestId, answer);
    },
  };
}
