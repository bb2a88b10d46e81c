import type { Database } from '../database';
import type { Accounts } from './accounts';
import { refuse } from './refusals';
import { createSecret, hashSecret } from './secrets';
import type { Signer } from './signer';
import type { Account } from './types';

const LIFETIME_IN_SECONDS = 60 * 60;

/** How and when (in seconds) a person signed in. It stays the same while their tokens are renewed. */
type SignIn = { providerId: string; signedInAt: number };
export type Session = SignIn & {
  id: string;
  account: Account;
  /** As the token has it, which may be an hour old. */
  email: string | undefined;
};
export type Sessions = ReturnType<typeof createSessions>;

export function createSessions(database: Database, accounts: Accounts, signer: Signer, now: () => Date) {
  const insert = database.prepare(
    'INSERT INTO identity_refresh_tokens (hash, user_id, provider_id, signed_in_at) VALUES (?, ?, ?, ?)',
  );
  const select = database.prepare<{ user_id: string; provider_id: string; signed_in_at: number }>(
    'SELECT * FROM identity_refresh_tokens WHERE hash = ?',
  );

  const createToken = (id: string, { userId, email, phoneNumber }: Account, { providerId, signedInAt }: SignIn) =>
    signer.sign(
      'identity',
      {
        sub: userId,
        user_id: userId,
        session: id,
        auth_time: signedInAt,
        email,
        phone_number: phoneNumber,
        firebase: { sign_in_provider: providerId },
      },
      LIFETIME_IN_SECONDS,
    );

  const find = (token: string): Session | 'INVALID_ID_TOKEN' | 'TOKEN_EXPIRED' | 'USER_NOT_FOUND' => {
    const claims = signer.read('identity', token);
    if (claims === 'forged') return 'INVALID_ID_TOKEN';
    if (claims === 'expired') return 'TOKEN_EXPIRED';
    const account = accounts.find(claims.sub);
    if (!account) return 'USER_NOT_FOUND';
    if (!select.get(claims.session ?? '')) return 'TOKEN_EXPIRED';
    const { session: id, email, auth_time: signedInAt } = claims;
    return { id, account, email, providerId: claims.firebase.sign_in_provider, signedInAt };
  };

  /** Signs an account in; the answer is what the client's authentication library keeps. */
  function open(userId: string, providerId: string, signedInAt = Math.floor(now().getTime() / 1000)) {
    const account = accounts.find(userId);
    if (!account) throw refuse('USER_NOT_FOUND');
    const refreshToken = createSecret();
    const id = hashSecret(refreshToken);
    insert.run(id, userId, providerId, signedInAt);
    return {
      localId: userId,
      email: account.email,
      phoneNumber: account.phoneNumber,
      idToken: createToken(id, account, { providerId, signedInAt }),
      refreshToken,
      expiresIn: String(LIFETIME_IN_SECONDS),
    };
  }

  return {
    open,
    renew(refreshToken: string) {
      const id = hashSecret(refreshToken);
      const row = select.get(id);
      const account = row && accounts.find(row.user_id);
      // On this text the client signs its user out, which is right for a revoked token and for one never given.
      if (!account) throw refuse('TOKEN_EXPIRED');
      const token = createToken(id, account, { providerId: row.provider_id, signedInAt: row.signed_in_at });
      return {
        id_token: token,
        access_token: token,
        refresh_token: refreshToken,
        expires_in: String(LIFETIME_IN_SECONDS),
        token_type: 'Bearer',
        user_id: account.userId,
      };
    },
    find,
    read(token: string): Session {
      const session = find(token);
      if (typeof session === 'string') throw refuse(session);
      return session;
    },

    /**
     * With a session it goes on with that one: it ends with it, and whoever has it is taken for no more recently signed
     * in than they were.
     */
    createCustomToken: (userId: string, session?: string) =>
      signer.sign('custom', { sub: userId, credentials: accounts.credentialsOf(userId), session }, LIFETIME_IN_SECONDS),
    openWithCustomToken(token: string) {
      const claims = signer.read('custom', token);
      if (typeof claims === 'string') throw refuse('INVALID_CUSTOM_TOKEN');
      const { sub: userId, credentials, session } = claims;
      if (!accounts.find(userId)) throw refuse('USER_NOT_FOUND');
      if (credentials !== accounts.credentialsOf(userId)) throw refuse('INVALID_CUSTOM_TOKEN');
      if (session === undefined) return open(userId, 'custom');
      const begun = select.get(session);
      if (!begun) throw refuse('INVALID_CUSTOM_TOKEN');
      return open(userId, begun.provider_id, begun.signed_in_at);
    },
  };
}
