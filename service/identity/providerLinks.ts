import type { Database } from '../database';
import type { ProviderSession } from './types';

/** Who a person is to a single-sign-on provider. */
export type ProviderPerson = { providerId: string; subject: string; email: string };
export type ProviderLinks = ReturnType<typeof createProviderLinks>;

type Row = { provider_id: string; subject: string; user_id: string; email: string; is_valid: number };

/** Which account belongs to which person of a provider, and whether the provider still vouches for them. */
export function createProviderLinks(database: Database) {
  const select = database.prepare<Row>('SELECT * FROM identity_provider_links WHERE provider_id = ? AND subject = ?');
  const selectByUser = database.prepare<Row>('SELECT * FROM identity_provider_links WHERE user_id = ?');
  const selectAll = database.prepare<Row>('SELECT * FROM identity_provider_links ORDER BY email, provider_id');
  const upsert = database.prepare(`
    INSERT INTO identity_provider_links (provider_id, subject, email, user_id, is_valid) VALUES (?, ?, ?, ?, 1)
    ON CONFLICT (provider_id, subject) DO UPDATE SET is_valid = 1`);
  const removeOthers = database.prepare('DELETE FROM identity_provider_links WHERE user_id = ? AND email <> ?');
  const invalidate = database.prepare('UPDATE identity_provider_links SET is_valid = 0 WHERE user_id = ?');

  return {
    findUserId: ({ providerId, subject }: ProviderPerson) => select.get(providerId, subject)?.user_id,
    listOf: (userId: string): ProviderPerson[] =>
      selectByUser.all(userId).map((row) => ({ providerId: row.provider_id, subject: row.subject, email: row.email })),
    /** Links the account unless it already is, and starts a new session. */
    startSession: (userId: string, { providerId, subject, email }: ProviderPerson) =>
      void upsert.run(providerId, subject, email, userId),
    isSessionValid: (userId: string) => selectByUser.all(userId).some((row) => row.is_valid === 1),
    listSessions: (): ProviderSession[] =>
      selectAll.all().map((row) => ({
        userId: row.user_id,
        providerId: row.provider_id,
        email: row.email,
        isValid: row.is_valid === 1,
      })),
    /** Those that are for another address. */
    removeOthers: (userId: string, email: string) => void removeOthers.run(userId, email),
    endSessions: (userId: string) => void invalidate.run(userId),
  };
}
