import { createHmac } from 'node:crypto';
import { environment } from 'platform/environment';
import { Listeners } from '../../runtime/listeners';
import { getStore, injectSaga } from '../../runtime/store';
import { UserActions, UserStateActions } from '../user/actions';
import { generateHMACSha256, intercomSaga, pushNotificationSagas } from '.';

/**
 * Jest moves its mocks above the other code and lets their factories use outside variables whose
 * names begin with mock. These are read only when an operation is called, by which time they
 * exist.
 */
const mockCalls: [operation: string, argument?: unknown][] = [];
jest.mock('platform/supportChat', () => ({
  supportChat: new Proxy(
    {},
    {
      // Whatever property is asked for becomes an operation that records its own name. A missing
      // argument is left out, so that a call without one is expected as ['logout'].
      get: (_, operation: string) => async (argument?: unknown) => {
        mockCalls.push(argument === undefined ? [operation] : [operation, argument]);
        // Recorded first and then refused, so that the tests show the contact details following a
        // failed login.
        if (operation === 'loginWithUserAttributes') throw new Error('no network');
      },
    },
  ),
}));
const mockTokens = new Listeners<[string]>();
const mockActivity = new Listeners<[boolean]>();
jest.mock('platform/push', () => ({
  push: { onDeviceToken: (listener: () => void) => mockTokens.register(listener) },
}));
jest.mock('platform/applicationShell', () => ({
  applicationShell: { onActiveChange: (listener: () => void) => mockActivity.register(listener) },
}));

const store = getStore();
/**
 * An immediate runs after the promise callbacks that are already due, so the chains of awaits on
 * the mocked chat have ended by then.
 */
const settle = () => new Promise(setImmediate);

beforeAll(() => {
  injectSaga(intercomSaga);
  injectSaga(pushNotificationSagas);
});
beforeEach(() => {
  jest.spyOn(console, 'error').mockImplementation();
  mockCalls.length = 0;
});

test('signatures are those of any other implementation, whatever the lengths', () => {
  // Published with the algorithm (RFC 4231).
  const published = '5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843';
  expect(generateHMACSha256('what do ya want for nothing?', 'Jefe', 'hex')).toBe(published);
  // SHA-256 works in blocks of 64 bytes, and a last block has room for 55 beside the padding,
  // hence the lengths on both sides of these limits. A key of 65 bytes is hashed before use, one
  // of 64 is not. Each é takes two bytes, so characters can't pass for bytes.
  for (const length of [0, 1, 55, 56, 63, 64, 65, 1000]) {
    const [message, key] = ['é'.repeat(length), 'k'.repeat(length)];
    const expected = createHmac('sha256', key).update(message);
    expect(generateHMACSha256(message, key, 'base64')).toBe(expected.digest('base64'));
  }
});

test('the support chat follows the sign-in, whatever fails on the way', async () => {
  const signIn = (uid: string, email: string | null) =>
    store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid, email, phoneNumber: null } }));
  signIn('ann', null);
  await settle();
  expect(mockCalls).toEqual([
    ['loginWithUserAttributes', { userId: 'ann' }],
    ['updateUser', { email: '', phone: '' }],
  ]);

  mockCalls.length = 0;
  // Set after the first sign-in: the key is read anew at each one, so only bob's gets a signature.
  Object.assign(environment.INTERCOM, {
    ID_VERIFICATION_KEY_ANDROID: 'for Android',
    ID_VERIFICATION_KEY_IOS: 'for iOS',
  });
  signIn('bob', 'bob@site.example');
  await settle();
  expect(mockCalls).toEqual([
    ['setUserHash', generateHMACSha256('bob', 'for Android', 'hex')],
    ['loginWithUserAttributes', { userId: 'bob' }],
    ['updateUser', { email: 'bob@site.example', phone: '' }],
  ]);

  mockCalls.length = 0;
  const user = { id: 'bob', createdAt: new Date(0) };
  // Without a username nothing is sent, so only the second of these two leads to an update.
  store.dispatch(UserStateActions.loggedUserReceived(user));
  store.dispatch(UserStateActions.loggedUserReceived({ ...user, username: 'Bob', lastName: 'Mason' }));
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  await settle();
  expect(mockCalls).toEqual([
    ['updateUser', { name: 'Bob', customAttributes: { firstName: '', lastName: 'Mason' } }],
    ['logout'],
  ]);
});

test('each device token is handed over once, and support messages are looked for on every return', async () => {
  for (const token of ['one', 'one', 'two']) await mockTokens.trigger(token);
  for (const isActive of [false, true]) await mockActivity.trigger(isActive);
  expect(mockCalls).toEqual([['sendDeviceToken', 'one'], ['sendDeviceToken', 'two'], ['handlePendingPushMessage']]);
});
