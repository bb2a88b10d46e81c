/*
 * Runs the pool sagas and reducers in the real store, with the backend, storage and identity
 * mocked, and checks where the user ends up, which pools are held and which texts are shown. Tests
 * dispatch what the user domain would, then read the state or the log of actions. The store is
 * shared by the tests, so `beforeEach` signs out and in again to reset it, and the order of the
 * tests matters for the last one that injects the memory domain.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import type { Pool } from '../../domain/pool';
import type { CurrentUser } from '../../domain/user';
import { i18n } from '../../localisation';
import { i18nReady } from '../../localisation/i18n';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { showInfo } from '../alert/actions';
import { alertReducers } from '../alert/state';
import type { AlertSlice } from '../alert/types';
import { loaderReducers } from '../loader/state';
import type { LoaderSlice } from '../loader/types';
import { memoryReducers, memorySagas } from '../memory';
import { UserActions, UserStateActions } from '../user/actions';
import { userReducers } from '../user/state';
import type { UserSlice } from '../user/types';
import {
  CREATE_POOL_FROM_POOL_LOADER_ID,
  PoolActions,
  type PoolSlice,
  poolReducers,
  poolSagas,
  selectHasUnreadPool,
  startOnPool,
} from '.';

/**
 * Jest lifts `jest.mock` above the other statements and lets its factories refer to outer
 * variables whose names begin with `mock`, so these names have to keep that prefix.
 */
const mockGetPools = jest.fn<Promise<Pool[]>, [readonly string[]]>();
const mockPoolsByName: Record<string, Pool> = {};
const mockCreateOwnWorkspace = jest.fn<Promise<string>, unknown[]>();
// The same id as `creatorId` in `makePool`, so that `createWorkspace` takes those pools for the
// user's own.
jest.mock('platform/identity', () => ({ identity: { currentIdentity: () => ({ uid: 'ann' }) } }));
jest.mock('platform/analytics', () => ({ productAnalytics: { setTrackContextCurrentPool() {} } }));
jest.mock('../../backend/documents', () => ({
  Firestore: {
    // The cache is answered as empty without touching `mockGetPools`, so its call count covers the
    // other reads alone.
    getPools: async (poolIds: readonly string[], source?: string) => (source === 'cache' ? [] : mockGetPools(poolIds)),
    getPoolByName: async (name: string) => mockPoolsByName[name],
    subscribeToPool: () => () => {},
    subscribeToUserUnreadPools: () => () => {},
  },
}));
// Whatever else is called on the API resolves to undefined, without being listed here.
jest.mock('../../backend/api', () => ({
  Api: new Proxy({}, { get: (_, name) => (name === 'createOwnWorkspace' ? mockCreateOwnWorkspace : async () => {}) }),
}));

/** What the device remembers, once it has been read. */
let mockRemember = (_entry: string) => {};
jest.mock('platform/storage', () => ({
  storage: {
    // The read of the memory entry stays pending until a test calls `mockRemember`, which is
    // replaced by the promise's own `resolve`. Other keys are answered at once with nothing.
    getItem: (key: string) =>
      key === 'persist:memory' ? new Promise((resolve) => (mockRemember = resolve)) : Promise.resolve(),
    async setItem() {},
  },
  legacyStorage: { async getItem() {} },
}));

/**
 * A pool that isn't listed, such as 'c', has no language.
 */
const languages: Readonly<Record<string, string>> = { a: 'de-DE', b: 'fr-FR', italian: 'it-IT' };
const makePool = (id: string): Pool => ({
  id,
  name: id,
  creatorId: 'ann',
  poolLanguage: languages[id],
  timeZone: 'Europe/Paris',
  companyInfos: {},
  acquisitionInfos: {},
});

type Role = 'external' | 'standard';
type Memberships = Readonly<Record<string, readonly [role: Role, joinedAt: number]>>;

const makeUser = (memberships: Memberships, more?: Partial<CurrentUser>): CurrentUser => ({
  id: 'ann',
  createdAt: new Date(0),
  pools: Object.fromEntries(
    Object.entries(memberships).map(([id, [role, joinedAt]]) => [id, { role, joinedAt: new Date(joinedAt) }]),
  ),
  ...more,
});

/**
 * One store for the whole suite, as reducers and sagas are injected into it once.
 */
const store = getStore<PoolSlice & UserSlice & LoaderSlice & AlertSlice>();
/**
 * Filled by the 'log' reducer below. Tests empty it in place with `length = 0`, because the
 * reducer keeps pushing to this same array.
 */
const actions: UnknownAction[] = [];
const currentLocation = () => store.getState().pool.currentLocation;
const receive = (memberships: Memberships, more?: Partial<CurrentUser>) =>
  store.dispatch(UserStateActions.loggedUserReceived(makeUser(memberships, more)));
const switchTo = (poolId: string) => store.dispatch(PoolActions.switchPool({ poolId, roleType: 'internal' }));

beforeAll(async () => {
  // Tests compare with translated texts, so these have to be there first.
  await i18nReady;
  injectReducer('user', userReducers);
  injectReducer('pool', poolReducers);
  injectReducer('loader', loaderReducers);
  injectReducer('alert', alertReducers);
  // As a reducer it sees what sagas put as well as what tests dispatch, in order. Its own state
  // stays 0.
  injectReducer('log', (state = 0, action) => {
    actions.push(action);
    return state;
  });
  // Comes after the reducers, so that the sagas find their parts of the state in place.
  injectSaga(poolSagas);
});
beforeEach(() => {
  // Set anew for each test, since one of them switches to real timers.
  jest.useFakeTimers();
  mockGetPools.mockReset().mockImplementation(async (poolIds) => poolIds.map(makePool));
  // Brings the pool state back to its initial value before the next user connects.
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  const userAuth = { uid: 'ann', email: null, phoneNumber: null };
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth }));
});

/**
 * 'b' joined at 9 and 'a' at 10, so 'b' is the first pool although 'a' is listed first.
 */
const both: Memberships = { a: ['standard', 10], b: ['standard', 9] };

// The expected text is the pool id and the role type: a 'standard' membership gives 'internal', an
// 'external' one 'external'. The superadmin is no member of 'c' and gets 'external' there.
test.each<[string, () => unknown, string]>([
  ['the pool joined first', () => receive(both), 'b internal'],
  [
    'the remembered pool, also when it comes too early',
    () => [store.dispatch(startOnPool({ poolId: 'a' })), receive(both)],
    'a internal',
  ],
  [
    'the first one when the remembered pool was left',
    () => [receive(both), store.dispatch(startOnPool({ poolId: 'c' }))],
    'b internal',
  ],
  [
    'any remembered pool for a superadmin',
    () => [store.dispatch(startOnPool({ poolId: 'c' })), receive(both, { superRole: 'administrator' })],
    'c external',
  ],
  ['the present pool while it is left as it is', () => [receive(both), switchTo('a'), receive(both)], 'a internal'],
  [
    'the present pool when the role in it changed',
    () => [receive(both), switchTo('a'), receive({ ...both, a: ['external', 10] })],
    'a external',
  ],
  [
    'the first one when the present pool was left',
    () => [receive(both), switchTo('a'), receive({ b: ['standard', 9] })],
    'b internal',
  ],
  ['the present pool when all were left', () => [receive(both), receive({})], 'b internal'],
])('the user is in %s', (_case, act, expected) => {
  act();
  expect(`${currentLocation()?.poolId} ${currentLocation()?.roleType}`).toBe(expected);
  // Once a location is chosen the wish has to be used up, or it would steer a later change of the
  // memberships.
  expect(store.getState().pool.startPoolId).toBeUndefined();
});

test('whoever is taken out of the workspace that they are in is told so, once', async () => {
  const told = () => actions.flatMap((action) => (showInfo.match(action) ? action.payload : []));
  receive(both);
  // Lets the pending read of the pools finish before the log is emptied.
  await jest.advanceTimersByTimeAsync(0);
  actions.length = 0;
  // Leaving 'a' while in 'b' is no reason for a notice.
  receive({ b: ['standard', 9] });
  expect(told()).toEqual([]);
  receive({});
  // The second empty list must not repeat the notice, although the user is still located in 'b'.
  receive({});
  expect(told()).toEqual([{ title: 'b', message: i18n.t('notMemberAnymore') }]);
});

test('a switch follows the new pool and leaves the old one in between', () => {
  receive(both);
  actions.length = 0;
  switchTo('a');
  // Compares the complete log without waiting, so a further action in between would fail the test
  // too.
  expect(actions.map(({ type, payload }) => [type, (payload as { poolId: string }).poolId])).toEqual([
    ['@pool/SWITCH_POOL', 'a'],
    ['@pool/SET_POOL_LOCATION', 'a'],
    ['@stopppingPoint/UNSUBSCRIBE_FROM_POOL', 'b'],
    ['@stopppingPoint/SUBSCRIBE_TO_POOL', 'a'],
  ]);
});

// The numbers say how many of the two pools each read gives. With 1, 1, 2 the third read is
// complete; with four incomplete ones, what there is gets stored.
test.each([
  ['that arrive late', [1, 1, 2], ['a', 'b']],
  ['that never arrive', [1, 1, 1, 1], ['a']],
])('pools %s are read again, a second apart', async (_case, counts, expected) => {
  for (const count of counts) mockGetPools.mockResolvedValueOnce(['a', 'b'].slice(0, count).map(makePool));
  receive({ a: ['standard', 1], b: ['standard', 2] });
  // Stops one millisecond before the last read: three reads happen at 0, 1000 and 2000 ms, so this
  // is 1999, and nothing may be stored yet.
  await jest.advanceTimersByTimeAsync(1000 * (counts.length - 1) - 1);
  expect(store.getState().pool.pools).toEqual({});
  await jest.advanceTimersByTimeAsync(1);
  expect(Object.keys(store.getState().pool.pools)).toEqual(expected);
  expect(mockGetPools).toHaveBeenCalledTimes(counts.length);
});

test('a pool that nobody could read for a while comes all the same', async () => {
  // Keeps the expected failure out of the test's output.
  jest.spyOn(console, 'error').mockImplementation();
  mockGetPools.mockRejectedValueOnce(new Error('offline'));
  // One failure and four answers without 'b' use up the prepared results. The default of
  // `beforeEach`, which gives both pools, is reached if reading goes on after that.
  for (let tries = 0; tries < 4; tries += 1) mockGetPools.mockResolvedValueOnce([makePool('a')]);
  receive({ a: ['standard', 1], b: ['standard', 2] });
  await jest.advanceTimersByTimeAsync(30_000);
  expect(Object.keys(store.getState().pool.pools)).toEqual(['a', 'b']);
});

test('pools that were asked for before the sign-out are not kept', async () => {
  receive(both);
  // Dispatched in the same tick as the memberships, so the read is still pending and its answer
  // comes after the sign-out.
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  await jest.advanceTimersByTimeAsync(0);
  expect(store.getState().pool.pools).toEqual({});
});

test('texts end in the language of the last pool, however fast the switches', async () => {
  // `settle` waits 50 ms of real time, which fake timers would hold up.
  jest.useRealTimers();
  const settle = () => new Promise((resolve) => setTimeout(resolve, 50));
  // 'a' joined first, so its German is the starting point.
  receive({ a: ['standard', 1], italian: ['standard', 2] });
  await settle();
  expect(i18n.language).toBe('de-DE');
  // Its texts have yet to be loaded.
  switchTo('italian');
  // Goes back before the Italian texts are there; arriving late, they must not replace the German
  // ones.
  switchTo('a');
  await settle();
  expect(i18n.language).toBe('de-DE');
});

// Goes through three tries in turn: one that succeeds, one that fails, and one that fails but
// finds the workspace already made.
test('a further workspace opens once its loader was seen, and its failure shows at once', async () => {
  receive(both);
  await jest.advanceTimersByTimeAsync(0);
  const create = () =>
    store.dispatch(
      PoolActions.createPoolFromPool({
        name: 'c',
        poolCreationReason: '',
        companySize: '<5',
        companyIndustry: 'construction',
        userJob: 'siteSupervisor',
      }),
    );
  const status = () => store.getState().loader[CREATE_POOL_FROM_POOL_LOADER_ID]?.status;

  mockCreateOwnWorkspace.mockResolvedValueOnce('c');
  create();
  // 'fr-FR' is the language of 'b', the pool that the user is in.
  expect(mockCreateOwnWorkspace).toHaveBeenCalledWith('c', 'fr-FR', 'Europe/Paris');
  // The mocked answer is there at once, yet the loader stays and the user remains in 'b' until
  // 3000 ms have passed.
  await jest.advanceTimersByTimeAsync(2999);
  expect([status(), currentLocation()?.poolId]).toEqual(['loading', 'b']);
  await jest.advanceTimersByTimeAsync(1);
  expect([status(), currentLocation()?.poolId]).toEqual(['success', 'c']);
  expect(store.getState().alert.type).toBe('success');

  switchTo('b');
  // No pool is called 'c' in `mockPoolsByName` yet, so `createWorkspace` finds none of the user's
  // own and throws the error on.
  mockCreateOwnWorkspace.mockRejectedValueOnce(new Error('taken'));
  create();
  // No time passes here: a failure doesn't wait for the three seconds.
  await jest.advanceTimersByTimeAsync(0);
  expect([status(), store.getState().alert.type]).toEqual(['failure', 'error']);

  // Its name is taken by the person's own earlier try, which got no answer.
  mockPoolsByName.c = makePool('c');
  // The same error as before, but `createWorkspace` now finds a 'c' created by 'ann' and returns
  // its id, so this try ends like the first one.
  mockCreateOwnWorkspace.mockRejectedValueOnce(new Error('taken'));
  create();
  await jest.advanceTimersByTimeAsync(3000);
  expect([status(), currentLocation()?.poolId]).toEqual(['success', 'c']);
});

test('until it is known where they were last, nobody sees another pool', async () => {
  // Injected this late because it stays in the shared store, and the tests above expect a location
  // without a word from the memory. A later test that uses the store would have to answer the read
  // as well.
  injectReducer('memory', memoryReducers);
  injectSaga(memorySagas);
  receive(both);
  // Gives the memory domain time to ask for its entry; before that, `mockRemember` does nothing.
  await jest.advanceTimersByTimeAsync(100);
  expect(currentLocation()).toBeUndefined();
  // Values inside the entry are JSON texts of their own, hence the quotes within quotes around the
  // id.
  mockRemember(JSON.stringify({ startPoolId: '"a"', _persist: '{"version":0}' }));
  await jest.advanceTimersByTimeAsync(0);
  // 'a' was remembered; without that it would be 'b', which was joined first.
  expect(actions.filter(PoolActions.switchPool.match).at(-1)?.payload.poolId).toBe('a');
  expect(currentLocation()?.poolId).toBe('a');
});

// Unread rooms of the current pool don't count, nor does a count of 0. Without a current pool, 'a'
// with 3 is elsewhere as well.
test.each<[Record<string, number>, string | undefined, boolean]>([
  [{}, 'a', false],
  [{ a: 3, b: 0 }, 'a', false],
  [{ a: 3, b: 1 }, 'a', true],
  [{ a: 3 }, undefined, true],
])('of %j in %s something waits elsewhere: %s', (unreadPools, current, expected) => {
  const currentLocation = current === undefined ? undefined : ({ poolId: current, roleType: 'internal' } as const);
  // The selector is pure, so a state written by hand will do and the store isn't needed.
  const pool = { pools: {}, fetchedOnce: true, unreadPools, currentLocation };
  expect(selectHasUnreadPool({ pool })).toBe(expected);
});
