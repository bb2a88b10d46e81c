/*
 * Runs the planning on the real store and offline bundle, while the platform and the back end are
 * mocked. Calls end up in mockCall, and the listeners of queries are kept in mockListeners, so
 * that a test can deliver snapshots to a pool, dispatch actions and read the selectors. All tests
 * share one store, which is why storage is cleared and the user disconnected before each, and the
 * pool is left after each. The date stands still at noon of a Wednesday, because the lists by day
 * begin with today. The import of fake-indexeddb comes first, as it installs a global indexedDB
 * for the modules loaded after it.
 */
import 'fake-indexeddb/auto';
import type { DocumentQuery, QuerySnapshot } from 'platform/documents/contract';
import { storage } from 'platform/storage';
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { settle, type TestStorage } from '../../offline/testStorage';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { UserActions } from '../user/actions';
import {
  OfflineAssignationDetailsActions as Actions,
  AssignationDetailsActions,
  AssignationDetailsOfflineFeature,
  AssignationDetailsSelectors,
  injectPlanning,
  OfflineAssignationDetailsSelectors,
  type PlanningAssignationDetailsSlice,
} from '.';

jest.mock('platform/identity', () => ({
  identity: {
    currentIdentity: () => ({ uid: 'anna' }),
    onIdentityChange: (report: (user: null) => void) => report(null),
  },
}));
// Takes the listener and never calls it, so no test sees the network come or go.
jest.mock('platform/network', () => ({ reachability: { onReport() {} } }));
// Jest lifts its mocks above the imports, so the factory has to load TestStorage itself.
jest.mock('platform/storage', () => ({
  storage: new (jest.requireActual('../../offline/testStorage').TestStorage)(),
}));
/**
 * Jest lets a lifted factory refer to outer variables only if their names begin with mock. It is
 * read when a call is made, by which time it has been assigned.
 */
const mockCall = jest.fn<Promise<unknown>, [name: string, payload: object]>();
jest.mock('../../backend/callApi', () => {
  // The trip through JSON turns dates into ISO text and drops undefined fields, as sending would.
  // The expected calls below therefore hold text for their times, and no colour.
  const call = (name: string) => async (payload: object) => ({
    data: await mockCall(name, JSON.parse(JSON.stringify(payload))),
  });
  return { httpsCallable: call, httpsCallableUnprefixed: call, httpsCallableRaw: call };
});
/** By the value of the first filter: the pool. */
const mockListeners = new Map<unknown, (snapshot: QuerySnapshot) => void>();
jest.mock('platform/documents', () => ({
  ...jest.requireActual('platform/documents/contract'),
  documentDatabase: {
    watchQuery({ filters = [] }: DocumentQuery, { next }: { next: (snapshot: QuerySnapshot) => void }) {
      const [pool] = filters as readonly { value: unknown }[];
      // There is one place for each pool: a second query on the same pool would push out the
      // first, so a test leaves a pool before it follows it in another way.
      mockListeners.set(pool?.value, next);
      return () => mockListeners.delete(pool?.value);
    },
  },
}));

const store = getStore<PlanningAssignationDetailsSlice>();
/** A Wednesday. */
const now = new Date(2027, 2, 24, 12);
/**
 * Months count from 0, so these are days in March, at eight in the morning unless told otherwise.
 */
const at = (day: number, hour = 8) => new Date(2027, 2, day, hour);

type Given = { id: string; from?: Date; to?: Date } & Record<string, unknown>;
/**
 * By default the work lasts from 8 to 16 on the 24th and is an activity of its own. Its updatedAt
 * on the 1st makes it older than the changes, which are answered with the 3rd. Given fields come
 * last and win.
 */
const makeDocument = ({ id, from = at(24), to = at(24, 16), ...given }: Given) => ({
  id,
  updatedAt: at(1),
  activityId: id,
  activityName: id,
  emoji: '🧱',
  color: '#3A83F7',
  resourceId: `of-${id}`,
  timespan: { start: from, end: to },
  hasAccessToRoom: false,
  ...given,
});

async function deliver(poolId: string, documents: readonly Given[], fromCache = false): Promise<void> {
  const docs = documents.map((given) => ({ id: given.id, data: () => makeDocument(given) }));
  // Nothing happens if nobody listens to the pool. A snapshot from the cache stands for what the
  // device knows without the server.
  mockListeners.get(poolId)?.({ docs, size: docs.length, metadata: { fromCache } } as unknown as QuerySnapshot);
  await settle();
}

/**
 * Writes each day as its date and the ids below it, such as "24: B b long".
 */
const show = () =>
  AssignationDetailsSelectors.selectDayByDay(store.getState() as never).map(
    ([first, ...others]) => `${first?.day.getDate()}: ${[first, ...others].map((item) => item?.id).join(' ')}`,
  );
const isFetched = () => AssignationDetailsSelectors.selectFetched(store.getState());
const find = (id: string) => OfflineAssignationDetailsSelectors.select(id)(store.getState() as never);
const follow = (poolId: string) =>
  store.dispatch(AssignationDetailsActions.subscribeToUser({ poolId, userId: 'anna', start: at(24, 0) }));
/** A listener outlives its last follower by a tick. */
async function leave(poolId: string): Promise<void> {
  store.dispatch(AssignationDetailsActions.unsubscribeFromUser({ poolId, userId: 'anna' }));
  while (mockListeners.has(poolId)) await settle();
}

beforeAll(() => {
  // Only the date has to be fixed. These timers stay real because nothing here moves a fake clock
  // on, and code that waits for one would never continue.
  jest.useFakeTimers({ now, doNotFake: ['setImmediate', 'setTimeout', 'nextTick', 'queueMicrotask', 'performance'] });
  for (const method of ['log', 'warn'] as const) jest.spyOn(console, method).mockImplementation();
  offlineReduxBundle.inject(store.getState, injectReducer, injectSaga);
  injectPlanning();
});
beforeEach(async () => {
  (storage as unknown as TestStorage).texts.clear();
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  mockCall.mockReset();
  follow('acme');
  await settle();
});
afterEach(() => leave('acme'));

test('an assignation stands under each of its days from today on, the earliest first', async () => {
  // Today is the 24th. The long one began two days ago, so it skips 2 of its 5 days and leaves the
  // 24th to the 26th. The one that is over gets 1 - 2 + 1 = 0 days, and the reversed one -1 - 0 +
  // 1 = 0. On the 24th, B and b begin at 8 and are ordered by id, before the long one at 9.
  await deliver('acme', [
    { id: 'b', from: at(24), to: at(24) },
    { id: 'B', from: at(24), to: at(24) },
    { id: 'long', from: at(22, 9), to: at(26, 1) },
    { id: 'over', from: at(22), to: at(23, 23) },
    { id: 'reversed', from: at(26), to: at(25) },
    // The clocks change in between.
    { id: 'weekend', from: at(27, 23), to: at(29, 0) },
  ]);
  expect(show()).toEqual(['24: B b long', '25: long', '26: long', '27: weekend', '28: weekend', '29: weekend']);
});

test('work without an end in sight is listed for a year', async () => {
  await deliver('acme', [{ id: 'endless', to: new Date(20270, 0) }]);
  // The cap on the days of one assignation, today included.
  expect(show()).toHaveLength(366);
});

test('nothing is said of a pool before anything is known, and nothing of another pool stays', async () => {
  // An empty cache does not prove that the pool is empty.
  await deliver('acme', [], true);
  expect(isFetched()).toBe(false);
  await deliver('acme', [{ id: 'ours' }]);
  await leave('acme');
  follow('acme');
  await settle();
  // Following the same pool again shows what was held, before any new snapshot.
  expect(show()).toEqual(['24: ours']);
  await leave('acme');
  follow('bridge');
  await settle();
  // Another pool makes the store forget it, also that anything was fetched.
  expect([isFetched(), show()]).toEqual([false, []]);
  await deliver('bridge', [], true);
  expect([isFetched(), show()]).toEqual([false, []]);
  await deliver('bridge', []);
  // The same empty list now comes from the server, and so it counts.
  expect([isFetched(), show()]).toEqual([true, []]);
  // Without network from now on.
  await deliver('bridge', [], true);
  expect(isFetched()).toBe(true);
  await leave('bridge');
});

test('a week that is looked at replaces what was held of that week alone', async () => {
  // The week runs from the 22nd to the 28th. Its snapshot lacks the one called gone, which
  // therefore disappears, and brings the moved one on the 25th. The one on the 30th lies outside
  // the week, so its absence says nothing.
  await deliver('acme', [{ id: 'kept', from: at(30), to: at(30) }, { id: 'gone' }, { id: 'moved' }]);
  await leave('acme');
  const week = { poolId: 'acme', timespan: { start: at(22, 0), end: at(28, 0) } };
  store.dispatch(AssignationDetailsActions.subscribe(week));
  await deliver('acme', [{ id: 'moved', from: at(25), to: at(25), updatedAt: at(2) }]);
  expect(show()).toEqual(['25: moved', '30: kept']);
  const during = (start: Date, end: Date) => [
    ...AssignationDetailsSelectors.selectResourcesIdInTimespan({ start, end })(store.getState() as never),
  ];
  // The moved one lies at 8 on the 25th. A span from 7 to 8 touches it, and that is enough; one
  // from 9 until the 29th falls between it and the one on the 30th.
  expect([during(at(25, 7), at(25)), during(at(25, 9), at(29))]).toEqual([['of-moved'], []]);
  store.dispatch(AssignationDetailsActions.unsubscribe(week));
  while (mockListeners.has('acme')) await settle();
});

const span = { start: at(25), end: at(25, 16) };
const times = { start: span.start.toISOString(), end: span.end.toISOString() };

// Each row holds a title, the action, what shows at once and the call. The actions are made while
// tests are collected, before the store knows any room, so the colour of quay has to come from the
// lookup at dispatch.
test.each([
  [
    'an activity',
    Actions.createNamed({ name: 'Training', emoji: '🎓', resourceId: 'me', timespan: span }),
    { activityName: 'Training', color: '#F1CB46' },
    ['createNamedActivity', { name: 'Training', emoji: '🎓', resourceId: 'me', ...times }],
  ],
  [
    'work in a room that is planned already',
    Actions.createFromRoomId({ name: 'Quay', emoji: '⚓', resourceId: 'me', roomId: 'quay', timespan: span }),
    { activityName: 'Quay', color: '#863B10' },
    ['createAssignationFromRoom', { resourceId: 'me', roomId: 'quay', ...times }],
  ],
  [
    'work in a new room',
    Actions.createFromRoomId({ name: 'Yard', emoji: '⚓', resourceId: 'me', roomId: 'yard', timespan: span }),
    { activityName: 'Yard', color: '#3A83F7' },
    ['createAssignationFromRoom', { resourceId: 'me', roomId: 'yard', ...times }],
  ],
])('%s shows at once, and is known by the id of the back end later', async (_case, action, expected, call) => {
  await deliver('acme', [{ id: 'work', roomId: 'quay', color: '#863B10' }]);
  const [id = ''] = action.payload.ids;
  let answer = (_result: unknown) => {};
  // Left open, so that the creation is still under way when the rename is dispatched.
  mockCall.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  store.dispatch(action);
  expect(find(id)).toMatchObject(expected);
  store.dispatch(Actions.editName({ activityId: id, name: 'Renamed' }));
  await settle();
  // The rename waits, as the back end does not know the provisional id.
  expect(mockCall.mock.calls).toEqual([call]);
  // The creation has used up the single answer above, so this one is for the rename.
  mockCall.mockResolvedValue(at(3).toISOString());
  answer({ assignationId: 'new' });
  await AssignationDetailsOfflineFeature.taskManager.execute();
  await settle();
  expect(mockCall).toHaveBeenLastCalledWith('editNamedActivityName', { activityId: 'new', name: 'Renamed' });
  await deliver('acme', [{ id: 'new', activityName: 'Renamed', updatedAt: at(3) }]);
  // One item is left: the delivered row has replaced the provisional one.
  expect(show()).toEqual(['24: new']);
});

test('a change of an activity holds wherever it is planned, until the back end shows it', async () => {
  const activity = { activityId: 'roof', color: '#3A83F7' };
  await deliver('acme', [{ id: 'a', ...activity }, { id: 'b', ...activity }, { id: 'c' }]);
  mockCall.mockResolvedValue(at(3).toISOString());
  store.dispatch(Actions.changeColor({ activityId: 'roof', color: '#EC5F4F' }));
  await settle();
  const colors = () => ['a', 'b', 'c'].map((id) => find(id)?.color);
  expect(colors()).toEqual(['#EC5F4F', '#EC5F4F', '#3A83F7']);
  // The row of a is still the old one, so its new colour comes from the change that is laid over
  // it. The third is missing from the snapshot and is gone.
  await deliver('acme', [
    { id: 'a', ...activity },
    { id: 'b', ...activity, updatedAt: at(3), color: '#EC5F4F' },
  ]);
  expect(colors()).toEqual(['#EC5F4F', '#EC5F4F', undefined]);
  // A row of the 4th is newer than the change of the 3rd, so the colour of the back end shows,
  // even though it is a different one.
  await deliver('acme', [{ id: 'a', activityId: 'roof', updatedAt: at(4), color: '#CBCBCD' }]);
  expect(colors()).toEqual(['#CBCBCD', undefined, undefined]);
});
