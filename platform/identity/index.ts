import {
  createUserWithEmailAndPassword,
  fetchSignInMethodsForEmail,
  linkWithCredential,
  onAuthStateChanged,
  onIdTokenChanged,
  sendPasswordResetEmail,
  signInWithCredential,
  signInWithCustomToken,
  signInWithEmailAndPassword,
  signInWithPhoneNumber,
  type User,
  type UserCredential,
} from 'firebase/auth';
import { auth, createVerifier } from './auth';
import type { IdentityService, IdentityToken, SignedInIdentity } from './contract';
import { withIdentityErrors } from './errors';
import { IdentityError } from './identityError';
import { askProvider } from './openIdConnect';

export type * from './contract';
export { IdentityError } from './identityError';

const toIdentity = ({ uid, email, phoneNumber, providerData }: User): SignedInIdentity => ({
  uid,
  email,
  phoneNumber,
  providerIds: providerData.map(({ providerId }) => providerId),
});

const signIn = (attempt: () => Promise<UserCredential>) =>
  withIdentityErrors(async () => toIdentity((await attempt()).user));

function readClaims(token: string) {
  const [, payload = ''] = token.split('.');
  return JSON.parse(atob(payload.replaceAll('-', '+').replaceAll('_', '/')));
}

/**
 * The token as the device holds it. Asking the library for it would renew an expired one, and without network nobody
 * would learn how the user signed in.
 */
function readToken(user: User): IdentityToken {
  const { stsTokenManager } = user.toJSON() as { stsTokenManager: { accessToken: string } };
  const token = stsTokenManager.accessToken;
  return { token, signInProvider: readClaims(token).firebase?.sign_in_provider ?? null };
}

export const identity: IdentityService = {
  onIdentityChange: (listener) => onAuthStateChanged(auth, (user) => listener(user && toIdentity(user))),
  onTokenChange: (listener) => onIdTokenChanged(auth, (user) => listener(user && readToken(user))),
  currentIdentity: () => auth.currentUser && toIdentity(auth.currentUser),
  getToken: ({ forceRenewal = false } = {}) =>
    withIdentityErrors(async () => {
      // Right after the start it is not known yet who is signed in.
      await auth.authStateReady();
      return auth.currentUser?.getIdToken(forceRenewal);
    }),

  createAccountWithEmail: (email, password) => signIn(() => createUserWithEmailAndPassword(auth, email, password)),
  signInWithEmail: (email, password) => signIn(() => signInWithEmailAndPassword(auth, email, password)),
  sendPasswordResetMail: (email) => withIdentityErrors(() => sendPasswordResetEmail(auth, email)),
  sendPhoneCode: (phoneNumber) =>
    withIdentityErrors(async () => {
      const confirmation = await signInWithPhoneNumber(auth, phoneNumber, createVerifier());
      return {
        verificationId: confirmation.verificationId,
        confirm: (code) => signIn(() => confirmation.confirm(code)),
      };
    }),
  signInWithCustomToken: (token) => signIn(() => signInWithCustomToken(auth, token)),
  readTokenOwner(token) {
    try {
      // The hosted service signs in its own name, and names the person beside it.
      const { uid, sub } = readClaims(token);
      return uid ?? sub;
    } catch {
      return undefined;
    }
  },
  signInWithOpenIdConnect: (providerId, options) =>
    signIn(async () => signInWithCredential(auth, await askProvider(providerId, options))),
  linkOpenIdConnect: (providerId, options) =>
    signIn(async () => {
      const user = auth.currentUser;
      if (!user) throw new IdentityError('requires-recent-sign-in', 'Nobody is signed in.');
      return linkWithCredential(user, await askProvider(providerId, options));
    }),
  getSignInMethods: (email) => withIdentityErrors(() => fetchSignInMethodsForEmail(auth, email)),
  setLanguage(language) {
    auth.languageCode = language;
  },
  signOut: () => withIdentityErrors(() => auth.signOut()),
};
