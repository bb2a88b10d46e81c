import { createHash, randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

const SALT_LENGTH = 16;
const KEY_LENGTH = 32;

/** An unguessable text: a token to hand out, of which only the hash is kept. */
export const createSecret = () => randomBytes(32).toString('base64url');

/** For secrets that nobody could guess; a password needs `hashPassword`. */
export const hashSecret = (secret: string) => createHash('sha256').update(secret).digest('base64url');

/**
 * Takes some 40 ms and holds the process for them. In return a password is checked and what follows from it is written
 * in one step, between which no other request can change the account.
 */
export function hashPassword(password: string): string {
  const salt = randomBytes(SALT_LENGTH);
  return Buffer.concat([salt, scryptSync(password, salt, KEY_LENGTH)]).toString('base64url');
}

/** Takes equally long without a hash, so that the time doesn't tell whether an account exists. */
export function isPassword(password: string, hash: string | null | undefined): boolean {
  const stored = hash ? Buffer.from(hash, 'base64url') : Buffer.alloc(SALT_LENGTH + KEY_LENGTH);
  const key = scryptSync(password, stored.subarray(0, SALT_LENGTH), KEY_LENGTH);
  return timingSafeEqual(key, stored.subarray(SALT_LENGTH)) && Boolean(hash);
}
