import {
  createUserWithEmailAndPassword,
  fetchSignInMethodsForEmail,
  onAuthStateChanged,
  onIdTokenChanged,
  PhoneAuthProvider,
  sendPasswordResetEmail,
  signInWithCredential,
  signInWithCustomToken,
  signInWithEmailAndPassword,
  signInWithPhoneNumber,
  type User,
  type UserCredential,
} from 'firebase/auth';
import { environment } from '../environment';
import { giveUpSignIns } from './attempts';
import { auth } from './auth';
import { createVerifier } from './captcha';
import type { IdentityService, IdentityToken, PhoneConfirmation, SignedInIdentity } from './contract';
import { withIdentityErrors } from './errors';
import { hostedProviders } from './hostedProviders';
import { askHostedService } from './hostedService';
import { IdentityError } from './identityError';
import { askLocalProvider } from './localProvider';
import { createProviderSignIn } from './providerSignIn';

export type * from './contract';
export { IdentityError } from './identityError';

const toIdentity = ({ uid, email, phoneNumber, providerData }: User): SignedInIdentity => ({
  uid,
  email,
  phoneNumber,
  providerIds: providerData.map(({ providerId }) => providerId),
});

const signIn = (attempt: () => Promise<UserCredential>) =>
  withIdentityErrors(async () => {
    await auth.authStateReady();
    return toIdentity((await attempt()).user);
  });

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

const providers = environment.FIREBASE.EMULATOR.ENABLED ? createProviderSignIn(askLocalProvider) : hostedProviders;

const createPhoneConfirmation = (verificationId: string): PhoneConfirmation => ({
  verificationId,
  confirm: (code) => signIn(() => signInWithCredential(auth, PhoneAuthProvider.credential(verificationId, code))),
});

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
      const { verificationId } = await signInWithPhoneNumber(auth, phoneNumber, createVerifier());
      return createPhoneConfirmation(verificationId);
    }),
  resumePhoneSignIn: createPhoneConfirmation,
  signInWithCustomToken: (token) => signIn(() => signInWithCustomToken(auth, token)),
  async checkCustomToken(token) {
    await askHostedService('accounts:signInWithCustomToken', { token, returnSecureToken: true });
  },
  readTokenOwner(token) {
    try {
      // The hosted service signs in its own name, and names the person beside it.
      const { uid, sub } = readClaims(token);
      return uid ?? sub;
    } catch {
      return undefined;
    }
  },
  signInWithOpenIdConnect: (providerId, options = {}) => signIn(() => providers.signIn(providerId, options)),
  linkOpenIdConnect: (providerId, options = {}) =>
    signIn(async () => {
      const user = auth.currentUser;
      if (!user) throw new IdentityError('requires-recent-sign-in', 'Nobody is signed in.');
      return providers.link(user, providerId, options);
    }),
  getSignInMethods: (email) => withIdentityErrors(() => fetchSignInMethodsForEmail(auth, email)),
  setLanguage(language) {
    auth.languageCode = language;
  },
  giveUpSignIn: giveUpSignIns,
  signOut() {
    giveUpSignIns();
    return withIdentityErrors(() => auth.signOut());
  },
};
