/*
 * Runs the identity service against one back end that serves the whole file, so accounts outlive
 * the test that made them. Each start loads the modules afresh, and within a test finds the
 * session that an earlier start left on the device. To act in the middle of a request, a test
 * swaps the global `fetch` for one that waits.
 */
import { type BackEnd, startBackEnd } from '../../testing/backEnd';
import { callAs } from '../../testing/caller';
import { eventually } from '../../testing/eventually';
import type { SignedInIdentity } from './contract';

let backEnd: BackEnd;
/**
 * Taken before a test replaces it: released requests go on through it, and `afterEach` puts it
 * back.
 */
const { fetch } = globalThis;

/** As after a start of the app: it knows what the device has kept. */
function start() {
  // Without this, `require` would hand back the loaded module, with its user still in memory.
  jest.resetModules();
  return (require('.') as typeof import('.')).identity;
}

/** Holds every request to such a path until the test lets it go on. */
function holdRequests(path: string) {
  const held: (() => void)[] = [];
  globalThis.fetch = async (input, init) => {
    if (String(input).includes(path)) await new Promise<void>((release) => held.push(release));
    return fetch(input, init);
  };
  return held;
}

beforeAll(async () => {
  backEnd = await startBackEnd();
  process.env.EXPO_PUBLIC_BACK_END = backEnd.url;
});
afterAll(() => backEnd.stop());
afterEach(() => {
  globalThis.fetch = fetch;
  localStorage.clear();
});

test('a token is checked without signing anybody in', async () => {
  await backEnd.createAccount({ userId: 'eve' });
  const identity = start();
  await identity.checkCustomToken(await backEnd.customToken('eve'));
  await expect(identity.checkCustomToken('old')).rejects.toMatchObject({ code: 'configuration' });
  expect(identity.currentIdentity()).toBeNull();
});

test('a start asks nobody who is signed in, and finds out later that the account is gone', async () => {
  await backEnd.createAccount({ userId: 'ann' });
  await start().signInWithCustomToken(await backEnd.customToken('ann'));

  // The transport refuses the first lookup after a start by itself, so what is held here is the
  // later check by `checkUser`.
  const held = holdRequests('accounts:lookup');
  const reports: (SignedInIdentity | null)[] = [];
  const identity = start();
  identity.onIdentityChange((user) => reports.push(user));
  await eventually(async () => expect(reports).toMatchObject([{ uid: 'ann' }]));

  await callAs(backEnd, 'ann', 'deleteMe', {});
  await eventually(() => expect(held).toHaveLength(1));
  held[0]?.();
  await eventually(() => expect(reports).toHaveLength(2));
  expect(reports[1]).toBeNull();
});

test.each([
  ['the account is made', 'accounts:signUp'],
  ['it is looked up', 'accounts:lookup'],
])('whoever goes back while %s is not signed in, and leaves no account', async (_, path) => {
  const find = (address: string) => identity.getSignInMethods(address);
  const mistyped = `mistyped@${path.slice(9).toLowerCase()}.example`;
  const identity = start();
  const held = holdRequests(path);
  const attempt = identity.createAccountWithEmail(mistyped, 'secret1');
  await eventually(() => expect(held).toHaveLength(1));
  // Signing out gives up the attempt, which therefore fails while its request is still held.
  await Promise.all([identity.signOut(), expect(attempt).rejects.toThrow()]);
  held[0]?.();
  globalThis.fetch = fetch;

  // A sign-in that follows isn't held back, and its account stays.
  const right = `right@${path.slice(9).toLowerCase()}.example`;
  await identity.createAccountWithEmail(right, 'secret1');
  // The account is removed in the background, after the attempt has failed, so the test has to ask
  // repeatedly.
  await eventually(async () => expect(await find(mistyped)).toEqual([]));
  expect(identity.currentIdentity()?.email).toBe(right);
  await identity.signOut();
  expect(await find(right)).toEqual(['password']);
});
