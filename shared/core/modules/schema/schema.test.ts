/*
 * Runs the schema module against the real store, reducers and sagas, with only the platform, the
 * API and the document database mocked. The mocked subscriptions keep the callback they are given
 * in a map by pool, so a test plays the back end by calling the callback with a list of schemas.
 * It then waits for the sagas and reads the outcome through the selectors. The store is shared by
 * all tests, so each one starts with a disconnection that clears what the last one left.
 */
import { makeColumn, makeFolderSchema, makeSection } from '../../domain/schema/testSchema';
import type { RoomSchema, Schema } from '../../domain/schema/types';
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AlertSlice, alertReducers } from '../alert';
import { type PoolSlice, PoolStateActions, poolReducers } from '../pool';
import { UserActions, type UserSlice, userReducers } from '../user';
import {
  OfflineSchemaActions,
  SchemaActions,
  type SchemaSlice,
  SchemaStateActions,
  schemaReducers,
  schemaSagas,
  selectCreatedColumn,
  selectPoolFolderSchemas,
  selectRoomSchema,
  selectRoomSchemaLabelsOptions,
  selectSchema,
  selectSchemaColumnsOfType,
  selectSchemaExists,
  selectSchemaHighlightedColumnKey,
  selectSchemaIcon,
} from '.';

/**
 * Holds the live subscriptions: unsubscribing deletes the entry, so the keys tell which pools are
 * being listened to.
 */
const mockSubscriptions = new Map<string, (schemas: readonly Schema[]) => void>();
const mockRoomSchemaSubscriptions: typeof mockSubscriptions = new Map();
const mockReorder = jest.fn<Promise<void>, [unknown]>(async () => {});
const mockSetVisibility = jest.fn(async () => ({ updatedAt: new Date(9) }));
// Jest lifts these calls above the imports, and its factories may only use outer variables whose
// names begin with `mock`.
jest.mock('platform/identity', () => ({
  identity: { onIdentityChange: (report: (user: object) => void) => report({ uid: 'ann' }), currentIdentity() {} },
}));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
jest.mock('../../backend/api', () => ({
  Api: {
    // Wrapped in a function so that `mockReorder` is read when called. The factory may run while
    // the imports load, before that constant has a value.
    reorderSchema: (places: unknown) => mockReorder(places),
    setSchemaDefaultVisibility: () => mockSetVisibility(),
  },
}));
let mockKeptSchemas: readonly Schema[] = [];
jest.mock('../../backend/documents', () => ({
  Firestore: {
    // Reads the variable at each call, which lets a test put other schemas on the device after the
    // mocks are set up.
    getKeptSchemas: async () => mockKeptSchemas,
    subscribeToRoomSchema(poolId: string, deliver: (schemas: readonly Schema[]) => void) {
      mockRoomSchemaSubscriptions.set(poolId, deliver);
      return () => mockRoomSchemaSubscriptions.delete(poolId);
    },
    subscribeToSchemas(poolId: string, deliver: (schemas: readonly Schema[], isWhole: boolean) => void) {
      // Deliveries here count as the whole list of the pool's schemas, in contrast to those of the
      // room subscription above.
      mockSubscriptions.set(poolId, (schemas) => deliver(schemas, true));
      return () => mockSubscriptions.delete(poolId);
    },
  },
}));

const store = getStore<SchemaSlice & PoolSlice & UserSlice & AlertSlice>();
/**
 * Gives the sagas real time to run. Under fake timers this promise would not resolve by itself, so
 * tests go back to real timers before they call it.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));
const enter = (poolId: string) => store.dispatch(PoolStateActions.setPoolLocation({ poolId, roleType: 'internal' }));
const roomSchema: RoomSchema = {
  id: 'rooms',
  collection: 'room',
  poolId: 'site',
  name: 'Rooms',
  icon: 'message-circle-01',
  roomCardDisplayColumns: [],
  rootSection: makeSection('root', [makeColumn('labels', { type: 'shortText' })]),
  updatedAt: new Date(0),
};
/**
 * Only the schema at index 0 highlights a checkbox. The others point to `title`, which isn't one,
 * and that gives the tests a highlighted key that leads nowhere.
 */
const makeSchema = (id: string, index: number, poolId = 'site') =>
  makeFolderSchema(
    [makeColumn('done', { type: 'checkbox', mode: 'completion', isLockingSection: false }), makeColumn('title')],
    {
      id,
      index,
      poolId,
      highlightedCheckbox: index === 0 ? 'done' : 'title',
    },
  );
const orderOf = (poolId: string) =>
  selectPoolFolderSchemas(poolId)(store.getState())
    .map(({ id }) => id)
    .join(' ');

beforeAll(() => {
  injectReducer('alert', alertReducers);
  injectReducer('user', userReducers);
  injectReducer('pool', poolReducers);
  injectReducer('schema', schemaReducers);
  injectSaga(schemaSagas);
  offlineReduxBundle.inject(store.getState, injectReducer, injectSaga);
});
beforeEach(async () => {
  // Also forgets which pools were loaded. The second test depends on that: the first has loaded
  // `tower`, and there it has to count as not loaded again.
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  await settle();
  enter('site');
  // Sent out of order, b before a, so that the expected "a b" proves the sorting by index.
  mockSubscriptions.get('site')?.([makeSchema('b', 1), makeSchema('a', 0), roomSchema]);
  await settle();
});

test('the schemas of the current pool are live, and those of other pools stay', async () => {
  expect(orderOf('site')).toBe('a b');
  enter('tower');
  // Nothing has come for `tower` yet, so an unknown schema can't be called missing.
  expect(selectSchemaExists('unknown')(store.getState())).toBe(true);
  // Both at once, as after a lost connection.
  store.dispatch(SchemaActions.subscribe({ poolId: 'site' }));
  mockSubscriptions.get('site')?.([makeSchema('b', 1), makeSchema('a', 0), roomSchema]);
  mockSubscriptions.get('tower')?.([makeSchema('c', 0, 'tower')]);
  await settle();
  store.dispatch(SchemaActions.unsubscribe({ poolId: 'site' }));
  await settle();
  // Unsubscribing ends the updates for `site` but leaves its schemas readable.
  expect([[...mockSubscriptions.keys()], orderOf('site'), orderOf('tower')]).toEqual([['tower'], 'a b', 'c']);
  expect(selectSchemaExists('unknown')(store.getState())).toBe(false);
  // An empty list is an answer too: it removes the schema that was there before.
  mockSubscriptions.get('tower')?.([]);
  await settle();
  expect([orderOf('site'), orderOf('tower')]).toEqual(['a b', '']);
});

test('the schema that shapes the rooms may come before the others, which are not taken for missing then', async () => {
  enter('tower');
  await settle();
  // Comes through the room subscription alone, which must not mark the pool as loaded.
  mockRoomSchemaSubscriptions.get('tower')?.([{ ...roomSchema, id: 'towerRooms', poolId: 'tower' }]);
  await settle();
  const state = store.getState();
  expect([selectRoomSchema('tower')(state)?.id, orderOf('site')]).toEqual(['towerRooms', 'a b']);
  expect(selectSchemaExists('unknown')(state)).toBe(true);
});

test('on a silent network the schemas show that the device has, and no other is taken for missing', async () => {
  jest.useFakeTimers();
  mockKeptSchemas = [makeSchema('d', 1, 'yard'), makeSchema('e', 0, 'yard')];
  enter('yard');
  // Two seconds without any delivery are enough for the kept schemas to be shown. They don't make
  // the pool loaded, hence the `true` below.
  await jest.advanceTimersByTimeAsync(2000);
  jest.useRealTimers();
  expect([orderOf('yard'), selectSchemaExists('unknown')(store.getState())]).toEqual(['e d', true]);
  // The first live list replaces the kept one, so d disappears.
  mockSubscriptions.get('yard')?.([makeSchema('e', 0, 'yard')]);
  await settle();
  expect(orderOf('yard')).toBe('e');
});

test('a schema is the same object until it changes', async () => {
  const read = () => [selectSchema('a')(store.getState()), selectRoomSchema('site')(store.getState())];
  const before = read();
  // `makeSchema` builds a new but equal a, while b gets another index. The old object for a has to
  // survive, or whatever reads it would update for nothing.
  mockSubscriptions.get('site')?.([makeSchema('b', 2), makeSchema('a', 0), roomSchema]);
  await settle();
  expect(selectSchema('b')(store.getState())).toMatchObject({ index: 2 });
  const after = read();
  expect([after[0] === before[0], after[1] === before[1]]).toEqual([true, true]);
});

test('an edit shows before it was sent', () => {
  // No waiting between the dispatch and the check: the edit has to be visible synchronously.
  store.dispatch(OfflineSchemaActions.setDefaultVisibility({ id: 'a', defaultVisibility: 'hidden' }));
  expect(selectSchema('a')(store.getState())).toMatchObject({ defaultVisibility: 'hidden' });
});

test('of several orders in a row all show, and the last one is sent', async () => {
  jest.useFakeTimers();
  const order = (...ids: readonly string[]) =>
    store.dispatch(SchemaActions.reorderSchemas(ids.map((schemaId, index) => ({ schemaId, index }))));
  // The room schema may be among the ordered ones; `orderOf` lists folders only, so it doesn't
  // show up.
  order('b', 'a', 'rooms');
  expect(orderOf('site')).toBe('b a');
  await jest.advanceTimersByTimeAsync(500);
  order('a', 'b');
  // The second order restarts the wait: 1499 ms after the first order and 999 ms after the second,
  // nothing has been sent. One more millisecond sends the second order alone.
  await jest.advanceTimersByTimeAsync(999);
  expect([orderOf('site'), mockReorder.mock.calls]).toEqual(['a b', []]);
  jest.spyOn(console, 'error').mockImplementation();
  // Set just before the request leaves, so that the same run also shows a refusal ending in an
  // alert.
  mockReorder.mockRejectedValue(new Error('refused'));
  await jest.advanceTimersByTimeAsync(1);
  jest.useRealTimers();
  expect(mockReorder.mock.calls).toEqual([
    [
      [
        { schemaId: 'a', index: 0 },
        { schemaId: 'b', index: 1 },
      ],
    ],
  ]);
  expect(store.getState().alert.type).toBe('error');
});

test('what a schema lacks is always the same nothing', () => {
  const state = store.getState();
  expect(
    [selectSchemaHighlightedColumnKey('a'), selectSchemaHighlightedColumnKey('b')].map((select) => select(state)),
  ).toEqual(['done', undefined]);
  expect([selectSchemaIcon('rooms')(state), selectSchemaIcon('unknown')(state)]).toEqual([
    'message-circle-01',
    'unchecked',
  ]);
  // Different ids and types, yet `toBe` demands the very same empty array, not merely an equal
  // one.
  expect(selectSchemaColumnsOfType('unknown', 'date')(state)).toBe(selectSchemaColumnsOfType('gone', 'user')(state));
  // The column with that key isn't a choice of labels.
  expect(selectRoomSchemaLabelsOptions('site')(state)).toBe(selectRoomSchemaLabelsOptions('tower')(state));
  // The key belongs to one schema, so asking for another one must not return it.
  store.dispatch(SchemaStateActions.setCreatedKey({ schemaId: 'a', columnKey: 'new' }));
  expect([selectCreatedColumn('a')(store.getState()), selectCreatedColumn('b')(store.getState())]).toEqual([
    'new',
    undefined,
  ]);
});
