/*
 * Creates the tables of accounts, sign-ins and one-time codes, and lets the database itself clean
 * up after changes. Rows that belong to an account refer to it with a cascade, and two triggers
 * drop sign-ins and reset codes when a password or an address changes, whichever code made the
 * update. It has to run before the statements on these tables are prepared, since SQLite refuses
 * to prepare one for a missing table.
 */
import type { Database } from '../database';

/** Secrets stand here as hashes only, except for the key that signs the tokens. */
export function prepareSchema(database: Database): void {
  // Can run at each start, but IF NOT EXISTS leaves an existing table as it is, so a column
  // changed here doesn't reach a database made earlier. UNIQUE lets many accounts have no address
  // or no phone number, as NULLs don't collide. An account can hold one subject per provider; a
  // second one breaks the index by user. The triggers fire on any update that names the column,
  // even if its value stays the same.
  database.exec(`
    CREATE TABLE IF NOT EXISTS identity_keys (name TEXT PRIMARY KEY, value TEXT NOT NULL);

    CREATE TABLE IF NOT EXISTS identity_accounts (
      user_id TEXT PRIMARY KEY,
      email TEXT UNIQUE,
      phone_number TEXT UNIQUE,
      password_hash TEXT,
      created_at INTEGER NOT NULL
    );

    -- Addresses that somebody who signs in by phone has given, and that no mail has proved yet.
    CREATE TABLE IF NOT EXISTS identity_claimed_emails (
      user_id TEXT PRIMARY KEY REFERENCES identity_accounts ON DELETE CASCADE
    );

    CREATE TABLE IF NOT EXISTS identity_provider_links (
      provider_id TEXT NOT NULL,
      subject TEXT NOT NULL,
      user_id TEXT NOT NULL REFERENCES identity_accounts ON DELETE CASCADE,
      email TEXT NOT NULL,
      is_valid INTEGER NOT NULL,
      PRIMARY KEY (provider_id, subject)
    );
    CREATE UNIQUE INDEX IF NOT EXISTS identity_provider_links_by_user
      ON identity_provider_links (user_id, provider_id);

    CREATE TABLE IF NOT EXISTS identity_refresh_tokens (
      hash TEXT PRIMARY KEY,
      user_id TEXT NOT NULL REFERENCES identity_accounts ON DELETE CASCADE,
      provider_id TEXT NOT NULL,
      signed_in_at INTEGER NOT NULL
    );
    CREATE INDEX IF NOT EXISTS identity_refresh_tokens_by_user ON identity_refresh_tokens (user_id);

    CREATE TABLE IF NOT EXISTS identity_phone_codes (
      session_hash TEXT PRIMARY KEY,
      phone_number TEXT NOT NULL,
      code_hash TEXT NOT NULL,
      tries INTEGER NOT NULL DEFAULT 0,
      expires_at INTEGER NOT NULL
    );

    CREATE TABLE IF NOT EXISTS identity_reset_codes (
      hash TEXT PRIMARY KEY,
      user_id TEXT NOT NULL REFERENCES identity_accounts ON DELETE CASCADE,
      expires_at INTEGER NOT NULL
    );
    CREATE INDEX IF NOT EXISTS identity_reset_codes_by_user ON identity_reset_codes (user_id);

    -- Whoever changes a password ends every sign-in made before, and every other mail that could change it again.
    CREATE TRIGGER IF NOT EXISTS identity_password_changed AFTER UPDATE OF password_hash ON identity_accounts BEGIN
      DELETE FROM identity_refresh_tokens WHERE user_id = new.user_id;
      DELETE FROM identity_reset_codes WHERE user_id = new.user_id;
    END;

    -- A mail to an address that the account no longer has opens nothing.
    CREATE TRIGGER IF NOT EXISTS identity_email_changed AFTER UPDATE OF email ON identity_accounts BEGIN
      DELETE FROM identity_reset_codes WHERE user_id = new.user_id;
    END;
  `);
}
