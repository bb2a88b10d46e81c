/*
 * Runs the link sagas in the shared store against mocked platform modules, with fake timers so
 * that the time limits pass at once. A link comes in through a listener or as the start link, and
 * the tests then read the app state, the recorded pool switches and the calls to the mocks. The
 * store, the stored entries and the running sagas outlive each test, so state carries over from
 * one to the next. A new start of the app is played by injecting deepLinkSagas once more.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import type { Alert } from 'platform/alerts/contract';
import { device } from 'platform/device';
import { IdentityError } from 'platform/identity/identityError';
import { takeEvery } from 'typed-redux-saga';
import { Listeners } from '../../runtime/listeners';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AppSlice, appReducers, updateInviteState } from '../app';
import { PoolActions, updateLocations } from '../pool/actions';
import { poolReducers } from '../pool/state';
import { changeRoomUsersRequest } from '../room/actions';
import { UserActions } from '../user/actions';
import { userReducers } from '../user/state';
import { deepLinkSagas, dynamicLinkSagas } from '.';

const mockLinks = new Listeners<[string]>();
const mockDynamicLinks = new Listeners<[{ url: string; utmParameters: Record<string, string> }]>();
const mockSignIn = jest.fn<Promise<void>, [token: string]>();
const mockCheck = jest.fn<Promise<void>, [token: string]>();
let mockStartLink = 'https://app.example/?utm_source=start';
const mockEntries = new Map<string, unknown>();
jest.mock('platform/links', () => ({
  links: {
    // Read anew at each call, so a test can assign another start link before it injects the sagas
    // again.
    getInitialUrl: async () => mockStartLink,
    onUrl: (listener: () => void) => mockLinks.register(listener),
    getInitialDynamicLink: async () => null,
    onDynamicLink: (listener: () => void) => mockDynamicLinks.register(listener),
  },
}));
jest.mock('platform/storage', () => ({
  storage: {
    getItem: async (key: string) => mockEntries.get(key),
    setItem: async (key: string, value: unknown) => void mockEntries.set(key, value),
    removeItem: async (key: string) => void mockEntries.delete(key),
  },
}));
jest.mock('platform/identity', () => ({
  identity: {
    signInWithCustomToken: (token: string) => mockSignIn(token),
    checkCustomToken: (token: string) => mockCheck(token),
    // Token T belongs to ann, who is signed in before each test, so its links raise no question.
    // The owner of any other token is unknown, which makes the app ask first.
    readTokenOwner: (token: string) => (token === 'T' ? 'ann' : undefined),
  },
}));
const mockShow = jest.fn((_alert: Alert) => () => {});
jest.mock('platform/alerts', () => ({ alerts: { show: (alert: Alert) => mockShow(alert) } }));

const store = getStore<AppSlice>();
const app = () => store.getState().app;
const userAuth = { uid: 'ann', email: null, phoneNumber: null };
const switches: UnknownAction[] = [];
/**
 * Advancing by zero lets pending promises and sagas go on without using up any of the time limits.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);

beforeAll(async () => {
  jest.useFakeTimers();
  injectReducer('app', appReducers);
  injectReducer('pool', poolReducers);
  injectReducer('user', userReducers);
  // Records the switches instead of looking at the pool state, so a test can tell that none was
  // asked for.
  injectSaga(function* () {
    yield* takeEvery(PoolActions.switchPool, (action) => void switches.push(action));
  });
  injectSaga(deepLinkSagas);
  injectSaga(dynamicLinkSagas);
  await settle();
});
// Ann is signed in again because many tests sign her out. The reset also drops implementations
// that an earlier test gave to the identity mocks.
beforeEach(() => {
  switches.length = 0;
  mockSignIn.mockReset().mockResolvedValue();
  mockCheck.mockReset().mockResolvedValue();
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth }));
});

test('the link that started the app is handled', () => {
  expect(app().utmParams).toEqual({ utm_source: 'start' });
});

test('a sign-in link first signs the present user out, then opens its pool as soon as it is known', async () => {
  await mockLinks.trigger('https://app.example/auth?token=T&poolId=P');
  await settle();
  expect(app().isHandlingDeepLink).toBe(true);
  expect(mockSignIn).not.toHaveBeenCalled();

  store.dispatch(UserActions.userDisconnectedFromFirebase());
  await settle();
  expect(mockSignIn).toHaveBeenCalledWith('T');
  const location = { poolId: 'P', roleType: 'internal' } as const;
  // The new user's pools may arrive in steps. A list without P must leave the saga waiting, and
  // the next one, which has P, lets it switch and end the spinner.
  store.dispatch(updateLocations([{ poolId: 'other', roleType: 'internal' }]));
  expect(switches).toEqual([]);
  store.dispatch(updateLocations([location]));
  expect(switches).toEqual([PoolActions.switchPool(location)]);
  expect(app().isHandlingDeepLink).toBe(false);
});

// In the first row nobody signs out, so the wait of 10 s runs out and signInWithCustomToken is
// never reached. In the second it rejects. In the third it succeeds, but the pool named "unknown"
// never appears and the wait of 30 s runs out.
test.each([
  ['a sign-out that does not end', false, async () => {}, 0],
  ['a token that is refused', true, () => Promise.reject(new Error('invalid')), 1],
  ['a pool of others', true, async () => {}, 1],
])('%s ends the handling without a switch', async (_, isSignedOut, signIn, signIns) => {
  const print = jest.spyOn(console, 'error').mockImplementation();
  mockSignIn.mockImplementation(signIn);
  await mockLinks.trigger('https://app.example/auth?token=T&poolId=unknown');
  if (isSignedOut) store.dispatch(UserActions.userDisconnectedFromFirebase());
  // Longer than the waits for the sign-out and the pool together, 10 s and 30 s, so whichever
  // applies has ended by now.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(app().isHandlingDeepLink).toBe(false);
  expect(mockSignIn).toHaveBeenCalledTimes(signIns);
  expect(switches).toEqual([]);
  print.mockRestore();
});

test('an invitation link waits for the outcome of the check, and other links do not wait for it', async () => {
  // Whoever is in the app stays where they are until they have said whether they join.
  await mockLinks.trigger('https://app.example/invites/pool/ABC');
  expect(app()).toMatchObject({ inviteState: { status: 'pending_check', key: 'ABC' }, isHandlingDeepLink: false });
  // Ends the first check, so that the same key can be followed again, this time with nobody signed
  // in and therefore with the spinner.
  store.dispatch(updateInviteState({ status: 'unknown' }));

  store.dispatch(UserActions.userDisconnectedFromFirebase());
  await mockLinks.trigger('https://app.example/invites/pool/ABC');
  expect(app()).toMatchObject({ inviteState: { status: 'pending_check', key: 'ABC' }, isHandlingDeepLink: true });
  // A campaign link never sets the spinner flag. Setting it would count as a later link and end
  // the wait for the invitation.
  await mockLinks.trigger('https://app.example/?utm_source=second');
  expect(app()).toMatchObject({ utmParams: { utm_source: 'second' }, isHandlingDeepLink: true });
  store.dispatch(updateInviteState({ status: 'invalid' }));
  expect(app().isHandlingDeepLink).toBe(false);
});

test('a dynamic link is kept for developers, without the token in it', async () => {
  // The token stands last in the address, so the masking has to stop at the closing quote of the
  // JSON text and leave the rest readable.
  await mockDynamicLinks.trigger({
    url: 'https://app.example/auth?poolId=P&token=secret',
    utmParameters: { utm_source: 'mail' },
  });
  expect(app().dynamicLinkForDebug).toBe(
    '{\n  "url": "https://app.example/auth?poolId=P&token=…",\n  "utmParameters": {\n    "utm_source": "mail"\n  }\n}',
  );
});

test.each([
  ['an old one', () => Promise.reject(new IdentityError('configuration', 'expired'))],
  ['one in a silent network', () => new Promise<void>(() => {})],
])('of the sign-in links, %s leaves whoever is signed in where they are', async (_, check) => {
  const print = jest.spyOn(console, 'error').mockImplementation();
  mockCheck.mockImplementation(check);
  const isSignOut = jest.fn();
  injectSaga(function* () {
    yield* takeEvery(UserActions.disconnectUserCommand, isSignOut);
  });
  // The sign-in link of an earlier test may have brought up a question, which must not count here.
  mockShow.mockClear();
  await mockLinks.trigger('https://app.example/auth?token=of-eve');
  // Exactly the limit of the check. The silent network gives its obstacle only now, while the
  // expired token was refused at once. Either way one error is printed and nobody is asked or
  // signed out.
  await jest.advanceTimersByTimeAsync(30_000);
  expect(print).toHaveBeenCalledTimes(1);
  expect([isSignOut, mockShow].map((called) => called.mock.calls)).toEqual([[], []]);
  print.mockRestore();
});

test('whoever is signed in is asked before somebody else takes their place', async () => {
  const follow = async (answer: number) => {
    await mockLinks.trigger('https://app.example/auth?token=of-eve');
    await settle();
    // Button 0 confirms and button 1 cancels, in the order in which askToGiveWay lists them.
    mockShow.mock.lastCall?.[0].buttons[answer]?.onPress?.();
    await settle();
    return app().isHandlingDeepLink;
  };
  expect(await follow(1)).toBe(false);
  expect(await follow(0)).toBe(true);
  // Consent alone doesn't sign anybody in: the saga still waits for ann's sign-out to be reported.
  expect(mockSignIn).not.toHaveBeenCalled();
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  await settle();
  expect(mockSignIn).toHaveBeenCalledWith('of-eve');
});

test('of two links the later one counts', async () => {
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  await mockLinks.trigger('https://app.example/invites/pool/ABC');
  // Raising the spinner for DEF ends the work on ABC, which must then leave the flag alone. If it
  // lowered it on its way out, the spinner would vanish while DEF is still being checked.
  await mockLinks.trigger('https://app.example/invites/pool/DEF');
  expect(app()).toMatchObject({ inviteState: { status: 'pending_check', key: 'DEF' }, isHandlingDeepLink: true });
  store.dispatch(updateInviteState({ status: 'invalid' }));
  expect(app().isHandlingDeepLink).toBe(false);
});

const place = { type: 'pool', poolId: 'P', poolName: 'Site' } as const;

test.each([
  ['sign-in', 'https://app.example/auth?token=T', false],
  ['sign-in', 'https://app.example/auth?token=T&again', true],
  ['invitation', 'https://app.example/invites/pool/ABC', false],
])(
  'a %s link that started the app (%s) acts once, though others may open it again in a browser: %s',
  async (route, link, isBrowser) => {
    jest.replaceProperty(device, 'isBrowser', isBrowser);
    const signIn = (uid: string) =>
      store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { ...userAuth, uid } }));
    /** Answers whether the link is followed. */
    const start = async () => {
      // A followed link shows in one of three ways: an invitation under check, the spinner, or a
      // question to whoever is signed in. The question counts when bob opens ann's link, since the
      // spinner waits for his answer.
      mockShow.mockClear();
      injectSaga(deepLinkSagas);
      await settle();
      const { inviteState, isHandlingDeepLink } = app();
      return inviteState.status === 'pending_check' || isHandlingDeepLink || mockShow.mock.calls.length > 0;
    };
    mockStartLink = link;
    expect(await start()).toBe(true);
    store.dispatch(UserActions.userDisconnectedFromFirebase());
    if (route === 'invitation') store.dispatch(updateInviteState({ status: 'valid', key: 'ABC', ...place }));
    await settle();
    // The link is remembered only once a user is known, so a start before this line would follow
    // it again.
    signIn('ann');
    if (route === 'invitation') store.dispatch(updateInviteState({ status: 'joined', key: 'ABC', ...place }));
    await settle();

    // On a phone the digest is made from the link alone, so it matches for ann and bob alike. In a
    // browser it includes the user: ann's matches, bob's is new.
    expect(await start()).toBe(false);
    // On a phone it comes again by itself, whoever is there. In a browser somebody else must have opened it.
    signIn('bob');
    store.dispatch(updateInviteState({ status: 'unknown' }));
    expect(await start()).toBe(isBrowser);
  },
);

test('an invitation that somebody has left can be opened again in a browser', async () => {
  jest.replaceProperty(device, 'isBrowser', true);
  mockStartLink = 'https://app.example/invites/pool/DEF';
  for (const _time of ['first', 'second']) {
    injectSaga(deepLinkSagas);
    await settle();
    expect(app().inviteState).toEqual({ status: 'pending_check', key: 'DEF' });
    store.dispatch(UserActions.userDisconnectedFromFirebase());
    store.dispatch(updateInviteState({ status: 'valid', key: 'DEF', ...place }));
    await settle();
    // Going from valid to unknown means leaving without having joined. In a browser such a link is
    // not remembered, so the second round finds it open again.
    store.dispatch(updateInviteState({ status: 'unknown' }));
    store.dispatch(UserActions.userConnectedToFirebase({ userAuth }));
    await settle();
  }
});

test('whoever has left a conversation comes back by the same invitation in a browser', async () => {
  jest.replaceProperty(device, 'isBrowser', true);
  mockStartLink = 'https://app.example/invites/room/GHI';
  const start = async () => {
    injectSaga(deepLinkSagas);
    await settle();
    return app().inviteState.status;
  };
  expect(await start()).toBe('pending_check');
  // Each status ends a wait of its own: "valid" ends the check, and "joined" lets the link be
  // remembered for ann.
  for (const status of ['valid', 'joined'] as const) {
    store.dispatch(updateInviteState({ status, key: 'GHI', ...place }));
    await settle();
  }
  store.dispatch(updateInviteState({ status: 'unknown' }));
  expect(await start()).toBe('unknown');
  // Ann is among the removed users, so the remembered links are dropped and the next start follows
  // the invitation again. Removing somebody else would leave them in place.
  store.dispatch(changeRoomUsersRequest({ roomId: 'roof', removedUserIds: ['ann'] }));
  await settle();
  expect(await start()).toBe('pending_check');
});
