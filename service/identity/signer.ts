import { createHmac, timingSafeEqual } from 'node:crypto';
import type { Database } from '../database';
import { createSecret } from './secrets';

export type Claims = {
  /** Shows who is signed in, and how. The names inside are those that clients read. */
  identity: {
    sub: string;
    user_id: string;
    /** Ends with the token that renews it. */
    session: string;
    auth_time: number;
    email?: string;
    phone_number?: string;
    firebase: { sign_in_provider: string };
  };
  /** Lets its bearer sign in as the account: anew, or to go on with a session that has begun. */
  custom: { sub: string; credentials: string; session?: string };
  /** A single-sign-on provider's word for who stands before it. */
  provider: { iss: string; aud: string; sub: string; email: string; nonce: string };
};
type Kind = keyof Claims;

export type Signer = ReturnType<typeof createSigner>;

const encode = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url');

/** Signs tokens with a key made at the first start. */
export function createSigner(database: Database, now: () => Date) {
  database.prepare("INSERT OR IGNORE INTO identity_keys (name, value) VALUES ('tokens', ?)").run(createSecret());
  const row = database.prepare<{ value: string }>("SELECT value FROM identity_keys WHERE name = 'tokens'").get();
  if (!row) throw new Error('The key that signs tokens is missing.');
  const key = row.value;

  // The kind is part of what is signed: a token of one kind is a forgery among those of another.
  const createSignature = (kind: Kind, signed: string) =>
    createHmac('sha256', key).update(`${kind} ${signed}`).digest();
  const seconds = () => Math.floor(now().getTime() / 1000);

  return {
    sign<K extends Kind>(kind: K, claims: Claims[K], lifetimeInSeconds: number): string {
      const times = { iat: seconds(), exp: seconds() + lifetimeInSeconds };
      const signed = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode({ ...claims, ...times })}`;
      return `${signed}.${createSignature(kind, signed).toString('base64url')}`;
    },
    read<K extends Kind>(kind: K, token: string): Claims[K] | 'forged' | 'expired' {
      const end = token.lastIndexOf('.');
      const signed = token.slice(0, Math.max(end, 0));
      const signature = Buffer.from(token.slice(end + 1), 'base64url');
      const expected = createSignature(kind, signed);
      if (signature.length !== expected.length || !timingSafeEqual(signature, expected)) return 'forged';
      // The signature is ours, so the content has the form that `sign` gave it.
      const payload = Buffer.from(signed.slice(signed.indexOf('.') + 1), 'base64url').toString();
      const claims = JSON.parse(payload) as Claims[K] & { exp: number };
      return claims.exp > seconds() ? claims : 'expired';
    },
  };
}
