import { randomInt } from 'node:crypto';
import type { Database } from '../database';
import { refuse, tooManyAttempts } from './refusals';
import { createSecret, hashSecret } from './secrets';

const PHONE_CODE_LIFETIME = 10 * 60 * 1000;
const RESET_CODE_LIFETIME = 60 * 60 * 1000;
const TRIES_PER_CODE = 5;

export type PhoneCodes = ReturnType<typeof createPhoneCodes>;
export type ResetCodes = ReturnType<typeof createResetCodes>;

/** The codes of text messages. The session is the part that only the phone which asked for the message knows. */
export function createPhoneCodes(database: Database, now: () => Date) {
  const forgetExpired = database.prepare('DELETE FROM identity_phone_codes WHERE expires_at <= ?');
  const forget = database.prepare('DELETE FROM identity_phone_codes WHERE session_hash = ?');
  const insert = database.prepare(
    'INSERT INTO identity_phone_codes (session_hash, phone_number, code_hash, expires_at) VALUES (?, ?, ?, ?)',
  );
  const select = database.prepare<{ phone_number: string; code_hash: string; tries: number }>(
    'SELECT * FROM identity_phone_codes WHERE session_hash = ? AND expires_at > ?',
  );
  const countTry = database.prepare('UPDATE identity_phone_codes SET tries = tries + 1 WHERE session_hash = ?');
  // Six digits alone could be found from their hash.
  const hashCode = (session: string, code: string) => hashSecret(`${session} ${code}`);
  const isCodeOf = (session: string, code: string) =>
    select.get(hashSecret(session), now().getTime())?.code_hash === hashCode(session, code);

  /**
   * By phone number. A weak network may bring the message, but not the answer with its session: then the code is entered
   * in the one before.
   */
  const newestSessions = new Map<string, string>();

  return {
    create(phoneNumber: string): { session: string; code: string } {
      const session = createSecret();
      const code = String(randomInt(1_000_000)).padStart(6, '0');
      forgetExpired.run(now().getTime());
      newestSessions.set(phoneNumber, session);
      insert.run(hashSecret(session), phoneNumber, hashCode(session, code), now().getTime() + PHONE_CODE_LIFETIME);
      return { session, code };
    },
    /** Gives the phone number that the right code proves, once. */
    redeem(session: string, code: string): string {
      const id = hashSecret(session);
      const sent = select.get(id, now().getTime());
      if (!sent) throw refuse('SESSION_EXPIRED');
      if (sent.tries >= TRIES_PER_CODE) throw tooManyAttempts();
      const proven = [session, newestSessions.get(sent.phone_number) ?? session].find((known) => isCodeOf(known, code));
      if (proven === undefined) {
        countTry.run(id);
        throw refuse('INVALID_CODE');
      }
      forget.run(hashSecret(proven));
      newestSessions.delete(sent.phone_number);
      return sent.phone_number;
    },
  };
}

/** The codes in mails that let a person set a new password. A changed password ends them. */
export function createResetCodes(database: Database, now: () => Date) {
  const forgetExpired = database.prepare('DELETE FROM identity_reset_codes WHERE expires_at <= ?');
  const insert = database.prepare('INSERT INTO identity_reset_codes (hash, user_id, expires_at) VALUES (?, ?, ?)');
  const select = database.prepare<{ user_id: string }>(
    'SELECT user_id FROM identity_reset_codes WHERE hash = ? AND expires_at > ?',
  );

  return {
    create(userId: string): string {
      const code = createSecret();
      forgetExpired.run(now().getTime());
      insert.run(hashSecret(code), userId, now().getTime() + RESET_CODE_LIFETIME);
      return code;
    },
    findUserId: (code: string): string | undefined => select.get(hashSecret(code), now().getTime())?.user_id,
  };
}
