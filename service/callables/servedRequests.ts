import type { Database } from '../database';
import { Refusal } from './refusal';

export type ServedRequests = ReturnType<typeof createServedRequests>;

/** Remembers which requests were served, so that one whose answer was lost isn't served twice. */
export function createServedRequests(database: Database) {
  database.exec(`
    CREATE TABLE IF NOT EXISTS served_requests (
      user_id TEXT NOT NULL,
      request_id TEXT NOT NULL,
      PRIMARY KEY (user_id, request_id)
    ) WITHOUT ROWID`);
  const find = database.prepare('SELECT 1 FROM served_requests WHERE user_id = ? AND request_id = ?');
  const insert = database.prepare('INSERT INTO served_requests (user_id, request_id) VALUES (?, ?)');

  const refuseServed = (userId: string, requestId: string): void => {
    if (find.get(userId, requestId)) throw new Refusal(409, 'DUPLICATE_REQUEST');
  };
  return {
    refuseServed,
    /** Belongs into the transaction that serves the request: a failed one may be tried again. */
    markServed(userId: string, requestId: string): void {
      refuseServed(userId, requestId);
      insert.run(userId, requestId);
    },
  };
}
