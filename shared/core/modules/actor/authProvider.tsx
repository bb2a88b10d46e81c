import { identity } from 'platform/identity';
import { createContext, type PropsWithChildren, useContext, useEffect, useMemo, useState } from 'react';

/** The signed-in user, as the authentication service knows them. */
export type Auth = {
  readonly id: string;
  readonly email: string | null;
  /** How they signed in. A company's single sign-on begins with "oidc.". */
  readonly providerId: string | null;
};

const AuthContext = createContext<Auth | undefined>(undefined);

export function AuthProvider({ children }: PropsWithChildren) {
  const [id, setId] = useState<string>();
  const [session, setSession] = useState<Omit<Auth, 'id'>>();

  useEffect(() => identity.onIdentityChange((user) => setId(user?.uid)), []);
  useEffect(
    () =>
      identity.onTokenChange((token) => {
        // An account that gains an address gets a new token with it, but no other identity.
        const email = identity.currentIdentity()?.email ?? null;
        setSession(token ? { email, providerId: token.signInProvider } : undefined);
      }),
    [],
  );

  const isSignedIn = session !== undefined;
  const { email = null, providerId = null } = session ?? {};
  // The token is renewed every hour, mostly with nothing new to tell.
  const auth = useMemo(
    () => (id && isSignedIn ? { id, email, providerId } : undefined),
    [id, isSignedIn, email, providerId],
  );
  return <AuthContext value={auth}>{children}</AuthContext>;
}

/** Nothing while nobody is signed in. */
export const useAuth = (): Auth | undefined => useContext(AuthContext);
