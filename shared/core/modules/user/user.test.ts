/*
 * Drives the workflows and reducers of the user with the outside replaced: the test reports who is
 * signed in, hands over documents through the subscriptions it has collected, and reads the store.
 * One store and one run of the sagas serve all tests, so the user state that a test leaves behind
 * is cleared by the sign-out in beforeEach. Ann is then signed in with open subscriptions to her
 * document and her onboarding. The last tests look at selectors instead: who may see whom in a
 * pool, and what a superadmin may do.
 */
import type { CurrentUser, User, UserOnboardingState } from '../../domain/user';
import { Listeners } from '../../runtime/listeners';
import { PersistentLogger } from '../../runtime/persistentLogger';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { actorReducer, setActor } from '../actor';
import type { ActorSlice } from '../actor/types';
import { type AppSlice, AppStateActions, appReducers } from '../app';
import { PoolStateActions } from '../pool/actions';
import { poolReducers } from '../pool/state';
import type { PoolSlice } from '../pool/types';
import {
  selectAllPoolUsers,
  selectCurrentContextAtLeastAdmin,
  selectCurrentContextAtLeastAdminOrSuperadmin,
  selectInternalPoolUsers,
  selectUsername,
  UserActions,
  type UserSlice,
  UserStateActions,
  userReducers,
  userSagas,
} from '.';

type Identity = { uid: string; email: null; phoneNumber: null };
type Deliver<Value> = (value: Value, isBlockedByFirewall?: boolean) => void;

/**
 * Names begin with mock because jest.mock is hoisted above the imports, and its factories may
 * refer to outer variables only under such names.
 */
const mockIdentities = new Listeners<[Identity | null]>();
/**
 * Holds a deliver function for each subscription opened since the lists were last emptied, so
 * their length counts the connections.
 */
const mockSubscriptions = {
  user: [] as Deliver<CurrentUser>[],
  onboarding: [] as Deliver<UserOnboardingState | undefined>[],
};
const mockClosed = jest.fn();
const mockLoadUsers = jest.fn<Promise<Record<string, User>>, [readonly string[]]>();
const mockIdentify = jest.fn(async () => {});
const mockIntroduce = jest.fn(async () => {});
jest.mock('platform/identity', () => ({
  identity: { onIdentityChange: (listener: () => void) => mockIdentities.register(listener), onTokenChange() {} },
}));
jest.mock('platform/analytics', () => ({
  cloudAnalytics: { setUserProperties: async () => {} },
  productAnalytics: { identify: () => mockIntroduce(), updatePermissions: async () => {} },
}));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
jest.mock('../../backend/api', () => ({ Api: { identifyUser: () => mockIdentify() } }));
jest.mock('../../backend/documents', () => ({
  Firestore: {
    subscribeToCurrentUser(deliver: Deliver<CurrentUser>) {
      mockSubscriptions.user.push(deliver);
      return () => mockClosed('user');
    },
    subscribeToUserOnboardingState(_userId: string, deliver: Deliver<UserOnboardingState | undefined>) {
      mockSubscriptions.onboarding.push(deliver);
      return () => mockClosed('onboarding');
    },
    subscribeToUserPoolInfo: () => () => {},
    getKeptPoolUsers: async () => ({}),
    getUnknownUsers: (userIds: readonly string[]) => mockLoadUsers(userIds),
  },
}));

const store = getStore<UserSlice & PoolSlice & ActorSlice & AppSlice>();
const user = () => store.getState().user;
/**
 * setImmediate comes after the pending promise callbacks, so mocks that answer at once have been
 * dealt with by then.
 */
const settle = () => new Promise(setImmediate);
const report = async (uid?: string) => {
  await mockIdentities.trigger(uid === undefined ? null : { uid, email: null, phoneNumber: null });
  await settle();
};
const makeCurrentUser = (id: string, more?: Partial<CurrentUser>): CurrentUser => ({
  id,
  createdAt: new Date(0),
  ...more,
});

beforeAll(() => {
  injectReducer('app', appReducers);
  injectReducer('user', userReducers);
  injectReducer('pool', poolReducers);
  injectReducer('actor', actorReducer);
  injectSaga(userSagas);
});
// The order matters: signing out first closes what the last test left open, then the counts are
// cleared, and ann's sign-in opens one subscription of each kind. clearAllMocks forgets calls but
// keeps implementations.
beforeEach(async () => {
  await report();
  for (const list of Object.values(mockSubscriptions)) list.length = 0;
  jest.clearAllMocks();
  await report('ann');
});

test('one connection lasts until the user is gone, also when another one takes their place', async () => {
  mockSubscriptions.user[0]?.(makeCurrentUser('ann'));
  // The same user is announced again, now with an email: the new details are stored, but no second
  // connection is opened.
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: 'a@b.c', phoneNumber: null } }));
  await settle();
  expect(user()).toMatchObject({ authState: 'signedIn', userAuth: { email: 'a@b.c' }, currentUser: { id: 'ann' } });
  expect([mockSubscriptions.user.length, mockIdentify.mock.calls.length]).toEqual([1, 1]);

  await report('bob');
  expect([user().userAuth?.uid, user().currentUser]).toEqual(['bob', undefined]);
  expect([mockSubscriptions.user.length, mockClosed.mock.calls]).toEqual([2, [['user'], ['onboarding']]]);
});

test('who signs in in place of somebody else is followed, also while outside services still hear of the other', async () => {
  await report();
  // The first introduction, ann's, never ends; bob's subscription must not wait for it.
  mockIntroduce.mockReturnValueOnce(new Promise(() => {}));
  for (const uid of ['ann', 'bob']) await report(uid);
  mockSubscriptions.user.at(-1)?.(makeCurrentUser('bob'));
  expect(user().currentUser?.id).toBe('bob');
  // Ann from beforeEach, ann again, and bob.
  expect(mockSubscriptions.user).toHaveLength(3);
});

test('a blocked connection is given up', () => {
  // The second argument marks the delivery as blocked: its value is not stored, and the onboarding
  // subscription closes along with the user's.
  mockSubscriptions.user[0]?.(makeCurrentUser('ann'), true);
  expect(user().currentUser).toBeUndefined();
  expect(mockClosed).toHaveBeenCalledTimes(2);
});

test.each([true, undefined])('a log is kept on the device of a user whose debug flag is %s', (debug) => {
  const enable = jest.spyOn(PersistentLogger, 'setPersistenceEnabled');
  mockSubscriptions.user[0]?.(makeCurrentUser('ann', { debug }));
  // A missing flag has to reach the logger as false, not as undefined.
  expect(enable).toHaveBeenCalledWith(debug === true);
});

test('what is to be shown to a newcomer follows the back end, but not in the middle of the last step', () => {
  const [deliver] = mockSubscriptions.onboarding;
  const nothing = { shouldShowConversationOnboardingButton: false, shouldShowPoolOnboarding: false };
  store.dispatch(UserStateActions.updateCurrentUserOnboardingState({ shouldShowPoolOnboarding: true }));
  expect(user().onboarding).toEqual({ fetched: false, state: { ...nothing, shouldShowPoolOnboarding: true } });
  // An answer of undefined counts as not fetched and also undoes the change made on the device.
  deliver?.(undefined);
  expect(user().onboarding).toEqual({ fetched: false, state: nothing });

  store.dispatch(AppStateActions.setNavigationSwitch('onboarding-invite-to-pool'));
  const shown = { ...nothing, shouldShowPoolOnboarding: true };
  deliver?.(shown);
  // On this step the delivery that shows something is taken, and the one that would take it away
  // again is not, so shown stays.
  deliver?.(nothing);
  expect(user().onboarding).toEqual({ fetched: true, state: shown });
});

test('a user is read once at a time', async () => {
  const bob: User = { username: 'Bob', pools: {} };
  mockLoadUsers.mockResolvedValue({ bob });
  store.dispatch(UserActions.loadUser('bob'));
  store.dispatch(UserActions.loadUser('bob'));
  await settle();
  expect(mockLoadUsers.mock.calls).toEqual([[['bob']]]);
  expect(user().users).toEqual({ bob });
  // The first read is over, so this one goes out, and does so within the dispatch: nothing is
  // awaited before the count.
  store.dispatch(UserActions.loadUser('bob'));
  expect(mockLoadUsers).toHaveBeenCalledTimes(2);
});

test.each([
  ['has a name', { eve: { username: 'Eve', pools: {} } }, 'Eve'],
  ['is nobody that the back end shows', {}, 'userNonRecognized'],
])('somebody on their way is no stranger, until the answer says that the user %s', async (_, users, name) => {
  // Gets the resolve function of the pending read, which lets the test look at the name before the
  // answer is there.
  let answer = (_users: Record<string, User>) => {};
  mockLoadUsers.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  const nameOfEve = () => selectUsername('eve')(store.getState());
  store.dispatch(UserActions.loadUser('eve'));
  expect(nameOfEve()).toBe('…');
  answer(users);
  await settle();
  expect(nameOfEve()).toBe(name);
  // A screen that draws somebody unknown asks again each time.
  const { strangers } = user();
  // This read stays unanswered, and yet the name does not go back to '…'.
  store.dispatch(UserActions.loadUser('eve'));
  expect([nameOfEve(), user().strangers]).toEqual([name, strangers]);
});

describe('the users of a pool', () => {
  const member = (role: 'standard' | 'external', more?: Partial<User>): User => ({
    pools: { site: { role, joinedAt: new Date(0) } },
    ...more,
  });
  const users = {
    ann: member('external'),
    bob: member('standard'),
    guest: member('external'),
    demo: member('standard', { isClonedFromDemo: true }),
  };
  const namesOf = (select: (state: ReturnType<typeof store.getState>) => object) =>
    Object.keys(select(store.getState())).join(' ');

  test.each([
    ['std', 'ann bob guest demo', 'bob demo'],
    ['ext', 'ann bob demo', 'bob demo'],
  ] as const)('as a holder of "%s" may know them', (role, all, internal) => {
    store.dispatch(UserStateActions.poolUsersUpdated({ poolId: 'site', users }));
    // Ann's stored role is external in both rows; what differs is the role in the actor's claims,
    // and that decides whether she sees guest. She sees herself either way.
    store.dispatch(setActor({ userId: 'ann', claims: { support: false, pools: { site: { roles: [role] } } } }));
    expect(namesOf(selectAllPoolUsers('site'))).toBe(all);
    expect(namesOf(selectAllPoolUsers('site', true))).toBe(all.replace(' demo', ''));
    expect(namesOf(selectInternalPoolUsers('site'))).toBe(internal);
    store.dispatch(setActor(undefined));
    // toBe compares identity: without an actor and without a pool the same empty object comes
    // back.
    expect(selectAllPoolUsers('site')(store.getState())).toBe(selectInternalPoolUsers()(store.getState()));
  });
});

test('a superadmin runs pools without being a member', () => {
  store.dispatch(PoolStateActions.setPoolLocation({ poolId: 'site', roleType: 'external' }));
  // The right comes from the user's document and not from a pool: pools is empty, so the check
  // without the superadmin part fails.
  mockSubscriptions.user[0]?.(makeCurrentUser('ann', { pools: {}, superRole: 'administrator' }));
  expect(selectCurrentContextAtLeastAdminOrSuperadmin(store.getState())).toBe(true);
  expect(selectCurrentContextAtLeastAdmin(store.getState())).toBe(false);
});
