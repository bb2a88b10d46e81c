import type { Database } from '../../database';
import { Refusal } from '../../http/refusal';

/** What the caller got: the text of an answer, or a refusal that has kept what the request brought. */
export type Outcome = string | Refusal;

const write = (outcome: Outcome): string => {
  if (typeof outcome === 'string') return outcome;
  const { status, code, message, details } = outcome;
  return JSON.stringify({ refusal: { status, code, message, details } });
};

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
      if (!served) return;
      const { refusal, ...answer } = JSON.parse(served.answer);
      if (refusal) throw new Refusal(refusal.status, refusal.code, refusal.message, refusal.details);
      throw new Refusal(409, 'DUPLICATE_REQUEST', undefined, answer);
    },
    /** Belongs into the transaction that serves the request: a failed one may be tried again. */
    markServed(userId: string, requestId: string, outcome: Outcome): void {
      insert.run(userId, requestId, write(outcome));
    },
  };
}
