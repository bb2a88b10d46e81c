/** @jest-environment ./testing/clientEnvironment.js */
import { createHash, randomUUID } from 'node:crypto';
import { deleteApp, initializeApp } from 'firebase/app';
import {
  type Auth,
  type AuthError,
  confirmPasswordReset,
  connectAuthEmulator,
  createUserWithEmailAndPassword,
  fetchSignInMethodsForEmail,
  getIdTokenResult,
  initializeAuth,
  inMemoryPersistence,
  linkWithCredential,
  OAuthProvider,
  RecaptchaVerifier,
  sendPasswordResetEmail,
  signInWithCredential,
  signInWithCustomToken,
  signInWithEmailAndPassword,
  signInWithPhoneNumber,
  updatePassword,
} from 'firebase/auth';
import { startService, type TestService } from './testing/startService';

let service: TestService;
let auth: Auth;

/**
 * A random name gives each client an app of its own, since initializeApp hands back the existing
 * app for a known name. With persistence in memory no sign-in outlives its client. The library
 * must be pointed at the local service before it makes its first request.
 */
const createClient = () => {
  const app = initializeApp({ apiKey: 'local', projectId: 'local' }, randomUUID());
  const client = initializeAuth(app, { persistence: inMemoryPersistence });
  connectAuthEmulator(client, service.url, { disableWarnings: true });
  return client;
};

beforeEach(async () => {
  service = await startService();
  auth = createClient();
});
afterEach(async () => {
  await deleteApp(auth.app);
  await service.close();
});

/**
 * Turns both outcomes into a string, so that one assertion can compare a success or an error code.
 */
const codeOf = (attempt: Promise<unknown>) =>
  attempt.then(
    () => 'done',
    (error: AuthError) => error.code,
  );
/**
 * Joins two views of the same token: what the service makes of it and what the library reads from
 * it. It throws when nobody is signed in, so a test cannot go on with an empty result.
 */
const signedIn = async () => {
  const { claims, signInProvider } = await getIdTokenResult(auth.currentUser ?? fail());
  return { ...service.identity.verify(`Bearer ${await auth.currentUser?.getIdToken()}`), signInProvider, claims };
};
/**
 * Returning never lets it stand to the right of ??, where the type then loses its null.
 */
const fail = (): never => {
  throw new Error('Nobody is signed in.');
};

/** Goes through the provider's page and brings back the credential, or the provider's error. */
async function visitProvider(providerId: string, email: string) {
  // The provider gets the hash of the nonce, while the credential carries the nonce itself, so
  // that the two can be compared at sign-in.
  const nonce = randomUUID();
  const form = new URLSearchParams({
    provider: providerId,
    redirect_uri: 'app.zelfor.client://openid',
    state: 'here',
    nonce: createHash('sha256').update(nonce).digest('hex'),
    email,
  });
  // The answer lies in the redirect itself, whose target has a scheme that fetch could not follow.
  const response = await fetch(`${service.url}/openid/authorize`, { method: 'POST', body: form, redirect: 'manual' });
  // The fragment after the # is written like a query string.
  const answer = new URLSearchParams(response.headers.get('location')?.split('#')[1]);
  return new OAuthProvider(providerId).credential({ idToken: answer.get('id_token') ?? fail(), rawNonce: nonce });
}

test('an e-mail address and a password', async () => {
  // Typed with capitals here; the lower-case form comes back, and signs in below.
  const { user } = await createUserWithEmailAndPassword(auth, 'Ana@Example.com', 'secret1');
  expect(user.providerData.map(({ providerId }) => providerId)).toEqual(['password']);
  expect(await signedIn()).toMatchObject({ userId: user.uid, email: 'ana@example.com', signInProvider: 'password' });

  await auth.signOut();
  expect(await codeOf(signInWithEmailAndPassword(auth, 'ana@example.com', 'secret1'))).toBe('done');

  expect(await codeOf(createUserWithEmailAndPassword(auth, 'ana@example.com', 'secret2'))).toBe(
    'auth/email-already-in-use',
  );
  // Five characters, one below the minimum.
  expect(await codeOf(createUserWithEmailAndPassword(auth, 'bo@example.com', 'short'))).toBe('auth/weak-password');
  // A wrong password and an unknown address must get the same code, or the answer would tell who
  // has an account.
  expect(await codeOf(signInWithEmailAndPassword(auth, 'ana@example.com', 'wrong1'))).toBe('auth/invalid-credential');
  expect(await codeOf(signInWithEmailAndPassword(auth, 'unknown@example.com', 'wrong1'))).toBe(
    'auth/invalid-credential',
  );
});

test('a phone number and the code of a text message, in the language of the app', async () => {
  auth.languageCode = 'fr';
  // The library wants a verifier with an element of a page, so this test needs a document.
  const verifier = new RecaptchaVerifier(auth, document.createElement('div'), { size: 'invisible' });
  const confirmation = await signInWithPhoneNumber(auth, '+33612345678', verifier);
  expect(service.outside.list('sms')).toMatchObject([
    { to: '+33612345678', text: expect.stringContaining('votre code Zelfor') },
  ]);
  const code = service.lastCode();

  // The code is random, so a fixed wrong guess could happen to be the right one.
  const wrong = code === '000000' ? '000001' : '000000';
  // One wrong try is counted but does not use up the code, which is accepted right after it.
  expect(await codeOf(confirmation.confirm(wrong))).toBe('auth/invalid-verification-code');
  const { user } = await confirmation.confirm(code);
  expect(user.phoneNumber).toBe('+33612345678');
  expect(await signedIn()).toMatchObject({ userId: user.uid, phoneNumber: '+33612345678', signInProvider: 'phone' });
  // Redeeming deleted the stored code, so its session is no longer found and is reported as
  // expired.
  expect(await codeOf(confirmation.confirm(code))).toBe('auth/code-expired');
});

test('a reset mail sets a new password and signs other devices out', async () => {
  await createUserWithEmailAndPassword(auth, 'ana@example.com', 'secret1');
  await sendPasswordResetEmail(auth, 'ana@example.com');
  // For an unknown address the call succeeds as well, but the list of mails below must hold a
  // single entry.
  await sendPasswordResetEmail(auth, 'unknown@example.com');
  const mails = service.outside.list('mail');
  expect(mails).toMatchObject([{ to: 'ana@example.com', link: expect.stringContaining(service.url) }]);
  const link = mails[0]?.kind === 'mail' ? mails[0].link : undefined;
  const code = new URL(link ?? '').searchParams.get('code') ?? '';

  await confirmPasswordReset(auth, code, 'secret2');
  expect(await codeOf(confirmPasswordReset(auth, code, 'secret3'))).toBe('auth/invalid-action-code');
  // The argument true forces a refresh. Without it the library could hand out its cached token and
  // would not notice the reset.
  expect(await codeOf(auth.currentUser?.getIdToken(true) ?? fail())).toBe('auth/user-token-expired');
  expect(auth.currentUser).toBeNull();
  expect(await codeOf(signInWithEmailAndPassword(auth, 'ana@example.com', 'secret1'))).toBe('auth/invalid-credential');
  expect(await codeOf(signInWithEmailAndPassword(auth, 'ana@example.com', 'secret2'))).toBe('done');
});

test('a custom token signs in the same account, which carries its new address', async () => {
  const { userId } = service.identity.createAccount({ phoneNumber: '+33612345678' });
  service.identity.setEmail(userId, 'ana@example.com');
  const { user } = await signInWithCustomToken(auth, service.identity.createCustomToken(userId));
  expect(user).toMatchObject({ uid: userId, email: 'ana@example.com', phoneNumber: '+33612345678' });
});

test('a provider signs in whom it knows, and never takes over an account that it was not linked to', async () => {
  await signInWithCredential(auth, await visitProvider('oidc.acme', 'bo@example.com'));
  const bo = await signedIn();
  expect(bo).toMatchObject({ email: 'bo@example.com', signInProvider: 'oidc.acme' });
  // A second visit must find the account of the first rather than make another.
  await signInWithCredential(auth, await visitProvider('oidc.acme', 'bo@example.com'));
  expect(auth.currentUser?.uid).toBe(bo.userId);

  const { user } = await createUserWithEmailAndPassword(auth, 'ana@example.com', 'secret1');
  // The address matches, but the account is not linked to the provider, and a matching address
  // alone must not open it.
  const refused = signInWithCredential(auth, await visitProvider('oidc.acme', 'ana@example.com'));
  await expect(refused).rejects.toMatchObject({
    code: 'auth/account-exists-with-different-credential',
    customData: { email: 'ana@example.com' },
  });
  expect(await fetchSignInMethodsForEmail(auth, 'Ana@example.com')).toEqual(['password']);
  expect(await fetchSignInMethodsForEmail(auth, 'unknown@example.com')).toEqual([]);

  // This identity of the provider already belongs to the account made above.
  expect(await codeOf(linkWithCredential(user, await visitProvider('oidc.acme', 'bo@example.com')))).toBe(
    'auth/credential-already-in-use',
  );
  await linkWithCredential(user, await visitProvider('oidc.acme', 'ana@example.com'));
  expect(await signedIn()).toMatchObject({ userId: user.uid, signInProvider: 'oidc.acme' });
  expect(service.identity.find(user.uid)?.providerIds).toEqual(['password', 'oidc.acme']);
  // A refreshed token must go on naming the provider instead of falling back to the password of
  // the first sign-in.
  await user.getIdToken(true);
  expect(await signedIn()).toMatchObject({ signInProvider: 'oidc.acme' });
});

test('an old sign-in no longer changes the password or deletes the account', async () => {
  const { user } = await createUserWithEmailAndPassword(auth, 'ana@example.com', 'secret1');
  expect(await codeOf(updatePassword(user, 'secret2'))).toBe('done');
  // Ten minutes on the service's clock make the sign-in too old for such changes.
  service.clock.now = new Date(service.clock.now.getTime() + 10 * 60_000);
  expect(await codeOf(updatePassword(user, 'secret3'))).toBe('auth/requires-recent-login');
  expect(await codeOf(user.delete())).toBe('auth/requires-recent-login');

  // The password is still secret2, since the change to secret3 was refused. The new sign-in is
  // what permits the deletion.
  await signInWithEmailAndPassword(auth, 'ana@example.com', 'secret2');
  await auth.currentUser?.delete();
  expect(service.identity.findByEmail('ana@example.com')).toBeUndefined();
});
