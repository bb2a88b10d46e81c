/*
 * Records in the database who did what and when, and refuses an action once a person has reached
 * ten of its kind within ten minutes; checking records nothing, so callers must add what is to be
 * counted.
 */
import type { Database } from '../database';
import { tooManyAttempts } from './refusals';

const ALLOWED = 10;
const PERIOD = 10 * 60 * 1000;

type Action = 'try a password' | 'send a mail' | 'send a text message';
export type Attempts = ReturnType<typeof createAttempts>;

/** Slows down who guesses passwords or floods a person with messages. */
export function createAttempts(database: Database, now: () => Date) {
  const insert = database.prepare('INSERT INTO identity_attempts (subject, at) VALUES (?, ?)');
  const remove = database.prepare('DELETE FROM identity_attempts WHERE subject = ?');
  const forget = database.prepare('DELETE FROM identity_attempts WHERE at <= ?');
  const count = database.prepare<{ count: number }>(
    'SELECT count(*) AS count FROM identity_attempts WHERE subject = ? AND at > ?',
  );
  // Counting and forgetting share this border: an entry made at 12:00 counts until just before
  // 12:10, and from then on it may be deleted.
  const start = () => now().getTime() - PERIOD;

  return {
    /** Refuses what has been done to this person too often of late. */
    check(action: Action, person: string): void {
      if ((count.get(`${action} ${person}`, start())?.count ?? 0) >= ALLOWED) throw tooManyAttempts();
    },
    add(action: Action, person: string): void {
      forget.run(start());
      insert.run(`${action} ${person}`, now().getTime());
    },
    clear: (action: Action, person: string) => void remove.run(`${action} ${person}`),
  };
}
