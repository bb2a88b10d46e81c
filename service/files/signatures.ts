/*
 * Signs texts with HMAC-SHA256 under a secret kept in the database, and checks a signature by
 * computing it anew, so none has to be stored.
 */
import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import type { Database } from '../database';

export type Signer = { sign(text: string): string; isSigned(text: string, signature: string | null): boolean };

export function createSigner(secret: Uint8Array): Signer {
  const digest = (text: string) => createHmac('sha256', secret).update(text).digest();
  return {
    sign: (text) => digest(text).toString('base64url'),
    isSigned(text, signature) {
      const expected = digest(text);
      const given = Buffer.from(signature ?? '', 'base64url');
      // The lengths are compared first because `timingSafeEqual` throws when they differ.
      return given.length === expected.length && timingSafeEqual(given, expected);
    },
  };
}

/** Made at the first start: addresses that were handed out hold beyond a restart. */
export function loadSecret(database: Database): Uint8Array {
  database.exec('CREATE TABLE IF NOT EXISTS file_secret (id INTEGER PRIMARY KEY CHECK (id = 1), secret BLOB NOT NULL)');
  // Takes effect only at the first start; later the row with id 1 exists and the new bytes are
  // dropped.
  database.prepare('INSERT OR IGNORE INTO file_secret VALUES (1, ?)').run(randomBytes(32));
  const stored = database.prepare<{ secret: Uint8Array }>('SELECT secret FROM file_secret').get();
  if (!stored) throw new Error('The secret of the file store can not be kept');
  return stored.secret;
}
