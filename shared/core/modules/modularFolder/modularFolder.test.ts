/*
 * Runs the sagas, reducers and selectors of the records in one real store, while back end,
 * identity, network, storage and file saving are mocked. A test delivers snapshots through the
 * callbacks that the mocked queries have registered, moves the fake clock on and reads selectors.
 * The store is shared by all tests, so each begins with a sign-out, a new sign-in and a
 * subscription to the room 'site'. After each, no query may be left open.
 */
import { tabs } from 'platform/tabs';
import { HttpError } from '../../backend/errors';
import { makeModularFolder } from '../../domain/record/testRecord';
import { makeColumn, makeFolderSchema } from '../../domain/schema/testSchema';
import type { Schema } from '../../domain/schema/types';
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AlertSlice, alertReducers } from '../alert';
import { CarouselStateActions } from '../app/actions';
import { type DraftSlice, DraftStateActions, draftReducer, selectKeptAnswer } from '../draft';
import { type LoaderSlice, LoaderStatus, loaderReducers } from '../loader';
import { OfflineSchemaStateActions, type SchemaSlice, schemaReducers } from '../schema';
import { UserActions, type UserSlice, UserStateActions, userReducers } from '../user';
import {
  getModularFolderIcon,
  ModularFolderActions,
  type ModularFolderSlice,
  ModularFolderStateActions,
  type ModularFolderVisibility,
  modularFolderReducers,
  modularFolderSagas,
  OfflineModularFolderActions,
  ModularFolderSelectors as Selectors,
} from '.';

type Document = { id: string; roomId: string; schemaId: string; poolId: string; roomSchemaOrder: number };
type Deliver = (snapshot: unknown) => void;
/**
 * The queries open at the moment, by label and parameters, such as 'room site'. The prefix mock is
 * needed: Jest lifts jest.mock above the imports and lets its factories use only outer variables
 * named this way.
 */
const mockQueries = new Map<string, Deliver>();
let mockKeptRoomId: string | undefined;
let mockNewest: object[] = [];
jest.mock('../../backend/documents', () => {
  const subscribe =
    (label: string) =>
    (...parameters: unknown[]) => {
      // The last parameter is the callback, and the others make the key. An array among them is
      // written with commas, hence 'pool pool administrator,pool' further down.
      const key = [label, ...parameters.slice(0, -1)].join(' ');
      mockQueries.set(key, parameters.at(-1) as Deliver);
      // Stopping a query removes its key, which is what the check after each test relies on.
      return () => mockQueries.delete(key);
    };
  return {
    Firestore: {
      subscribeToRoomModularFolders: subscribe('room'),
      // One empty object is enough to say that the device has kept records of this room.
      getKeptModularFolders: async (roomId: string) => (roomId === mockKeptRoomId ? [{}] : []),
      fetchNewestModularFolders: async () => mockNewest,
      subscribeToNamedModularFolders: subscribe('named'),
      subscribeToUserVisibleModularFolders: subscribe('user'),
      subscribeToPoolVisibleModularFolders: subscribe('pool'),
    },
  };
});
// Reports the user 'ann' as soon as somebody listens, without waiting for a sign-in.
jest.mock('platform/identity', () => ({
  identity: { onIdentityChange: (report: (user: object) => void) => report({ uid: 'ann' }), currentIdentity() {} },
}));
jest.mock('platform/network', () => ({ reachability: { onReport() {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
const mockExport = jest.fn();
// The arrow function looks mockExport up when it's called. Passing the constant itself would read
// it while the imports are still loading, before it has a value. The mocked download below does
// the same.
jest.mock('../../backend/api', () => ({ Api: { exportXlsFromModularFolders: () => mockExport() } }));
const mockDownload = jest.fn();
jest.mock('../../files/fileSaver', () => ({ fileSaver: { download: (...file: unknown[]) => mockDownload(...file) } }));

const store = getStore<ModularFolderSlice & SchemaSlice & UserSlice & LoaderSlice & AlertSlice & DraftSlice>();
const { dispatch } = store;
/**
 * A second is more than the 300 ms for which later snapshots are held back. The async variant also
 * lets promises between the timers finish.
 */
const settle = () => jest.advanceTimersByTimeAsync(1000);
const read = <Value>(select: (state: ReturnType<typeof store.getState>) => Value) => select(store.getState());
const inRoom = (roomId: string): ModularFolderVisibility => ({ type: 'room', roomId });

const done = { columnType: 'checkbox', value: true };
/**
 * A record 'a' has the title 'A' unless told otherwise. Given properties replace the default ones
 * as a whole, so a record made with { done } has no title.
 */
const makeDocument = (id: string, given: Partial<Document> & { properties?: object; updatedAt?: string } = {}) => ({
  id,
  poolId: 'pool',
  roomId: 'site',
  schemaId: 'schema',
  incrementalId: 1,
  roomSchemaOrder: 0,
  updatedAt: '2024-05-01T08:00:00Z',
  properties: { title: { columnType: 'shortText', value: id.toUpperCase() } },
  ...given,
});
/**
 * Does nothing when the room has no open query, so a test has to subscribe and settle before it
 * delivers.
 */
const deliverRoom = (modularFolders: readonly Document[], source = 'network', roomId = 'site') =>
  mockQueries.get(`room ${roomId}`)?.({ modularFolders, source });

/**
 * Gives a pair that is easy to compare, such as [true, 'a c b'] for a loaded list in its order.
 */
const list = (query: { roomId?: string; schemaId?: string } = {}) => {
  const { isLoaded, folders } = read(
    Selectors.selectOrderedModularFoldersWithRoomIdAndSchemaId({ roomId: 'site', ...query }),
  );
  return [isLoaded, folders.map(({ id }) => id).join(' ')];
};
/**
 * Without arguments this hands over an empty set of schemas.
 */
const receiveSchemas = (...schemas: Schema[]) =>
  dispatch(OfflineSchemaStateActions.receive(Object.fromEntries(schemas.map((schema) => [schema.id, schema]))));
/**
 * The checkbox 'done' plays three parts here: it completes the record, locks its section and is
 * the one highlighted for icon and summary.
 */
const schema = makeFolderSchema(
  [makeColumn('title'), makeColumn('done', { type: 'checkbox', mode: 'completion', isLockingSection: true })],
  { highlightedCheckbox: 'done' },
);

// The fake clock comes before the sagas, so that their timers are under its control. The reducers
// are in place before the sagas that select from their state. Once is enough, as the store lasts
// for the whole file.
beforeAll(() => {
  jest.useFakeTimers();
  injectReducer('alert', alertReducers);
  injectReducer('draft', draftReducer);
  injectReducer('loader', loaderReducers);
  injectReducer('user', userReducers);
  injectReducer('schema', schemaReducers);
  injectReducer('modularFolders', modularFolderReducers);
  injectSaga(modularFolderSagas);
  offlineReduxBundle.inject(store.getState, injectReducer, injectSaga);
});
// Signing out first keeps the records of the previous test out of this one. The final settle gives
// the saga time to open its query, without which deliverRoom would find no callback.
beforeEach(async () => {
  dispatch(UserActions.userDisconnectedFromFirebase());
  dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
  dispatch(ModularFolderActions.subscribeForRoom({ roomId: 'site' }));
  receiveSchemas(schema);
  await settle();
});
// Gives back only the subscription made before the test. A test that opens another room or a pool
// has to close it itself, or the check fails.
afterEach(async () => {
  dispatch(ModularFolderActions.unsubscribeForRoom({ roomId: 'site' }));
  await settle();
  expect([...mockQueries.keys()]).toEqual([]);
});

describe('the records of a room', () => {
  test('are there at once, in their order, and say where they come from', async () => {
    expect([list(), read(Selectors.selectModularFolderRoomLoadStatus('site'))]).toEqual([[false, ''], 'none']);
    // 'b' is delivered first but has the order 1, while 'a' and 'c' have 0, so 'b' must end up
    // last.
    const documents = [
      makeDocument('b', { roomSchemaOrder: 1 }),
      makeDocument('a'),
      makeDocument('c', { schemaId: 'x' }),
    ];
    deliverRoom(documents, 'cache');
    // The first snapshot needs no waiting: it's there after 0 ms.
    await jest.advanceTimersByTimeAsync(0);
    expect([list(), list({ schemaId: 'schema' })]).toEqual([
      [true, 'a c b'],
      [true, 'a b'],
    ]);
    expect(read(Selectors.selectModularFolderRoomLoadStatus('site'))).toBe('cache');

    const before = read(Selectors.selectPristineModularFolder('a'));
    deliverRoom([...documents, makeDocument('d', { roomSchemaOrder: 2 })]);
    // Later snapshots are gathered for 300 ms. At 299 the status is still 'cache', and one
    // millisecond later the new record is there.
    await jest.advanceTimersByTimeAsync(299);
    expect(read(Selectors.selectModularFolderRoomLoadStatus('site'))).toBe('cache');
    await jest.advanceTimersByTimeAsync(1);
    expect(list()).toEqual([true, 'a c b d']);
    // toBe compares identity: a record that comes again unchanged must remain the same object, or
    // whatever shows it would render anew.
    expect(read(Selectors.selectPristineModularFolder('a'))).toBe(before);

    // Two subscriptions and one end leave one, so the room must stay live.
    dispatch(ModularFolderActions.subscribeForRoom({ roomId: 'site' }));
    dispatch(ModularFolderActions.unsubscribeForRoom({ roomId: 'site' }));
    await settle();
    expect(read(Selectors.selectModularFolderRoomLoadStatus('site'))).toBe('network');
  });

  test('are not all there where the device has kept only those that somebody read of', async () => {
    const reopen = async () => {
      dispatch(ModularFolderActions.unsubscribeForRoom({ roomId: 'site' }));
      await settle();
      dispatch(ModularFolderActions.subscribeForRoom({ roomId: 'site' }));
      await settle();
    };
    // Hides the outer helper of the same name within this test. The function list still uses the
    // outer one.
    const read = { roomId: 'site', ids: ['a'] };
    dispatch(ModularFolderActions.keepAtHand(read));
    deliverRoom([makeDocument('a')], 'cache');
    await settle();
    // The cached 'a' is shown, but may be there only because somebody read of it, so the list
    // doesn't count as loaded.
    expect(list()).toEqual([false, 'a']);
    await reopen();
    // Once the network has delivered the room, the device has all of it. After the next opening a
    // cached snapshot therefore counts as complete, even with 'a' kept at hand.
    deliverRoom([makeDocument('a'), makeDocument('b')]);
    await settle();
    expect(list()).toEqual([true, 'a b']);
    await reopen();
    dispatch(ModularFolderActions.keepAtHand(read));
    deliverRoom([makeDocument('a'), makeDocument('b')], 'cache');
    await settle();
    expect(list()).toEqual([true, 'a b']);
    // One end for each of the two keepAtHand above, so that no query for named records outlives
    // the test.
    dispatch(ModularFolderActions.stopKeepingAtHand(read));
    dispatch(ModularFolderActions.stopKeepingAtHand(read));
  });

  test('are all there where an earlier version has kept them, whatever somebody reads of', async () => {
    // Now the device says that it already has records of this room, so the cached snapshot counts
    // as loaded although the network has delivered nothing.
    mockKeptRoomId = 'site';
    const records = ['a', 'b'].map((id) => ({ roomId: 'site', ids: [id] }));
    for (const each of records) dispatch(ModularFolderActions.keepAtHand(each));
    deliverRoom([makeDocument('a'), makeDocument('b')], 'cache');
    await settle();
    expect(list()).toEqual([true, 'a b']);
    for (const each of records) dispatch(ModularFolderActions.stopKeepingAtHand(each));
    mockKeptRoomId = undefined;
  });

  test('are unknown, not none, where the device has never had them', async () => {
    // An empty cache proves nothing, so the summary is 'Visit' without numbers. An empty answer
    // from the network is a fact and gives 'Visit (0/0)'.
    deliverRoom([], 'cache');
    await settle();
    expect([list(), read(Selectors.selectModularFoldersSummary('site', 'schema'))]).toEqual([[false, ''], 'Visit']);
    deliverRoom([]);
    await settle();
    expect([list(), read(Selectors.selectModularFoldersSummary('site', 'schema'))]).toEqual([
      [true, ''],
      'Visit (0/0)',
    ]);
  });

  test('get their values as soon as their schema is known, and again when it has changed', async () => {
    // The records arrive before their schema, so the title is empty at first. No further snapshot
    // follows: the schema alone must bring the value.
    receiveSchemas();
    deliverRoom([makeDocument('a', { properties: { title: { columnType: 'shortText', value: 'A' }, done } })]);
    await settle();
    expect(read(Selectors.selectModularFolderTitle('a'))).toBe('');
    receiveSchemas(schema);
    await settle();
    expect(read(Selectors.selectModularFolderTitle('a'))).toBe('A');
    // The schema loses its column 'done', and the property has to vanish from the record although
    // the document still has it.
    receiveSchemas({ ...schema, rootSection: makeFolderSchema([makeColumn('title')]).rootSection });
    await settle();
    expect(read(Selectors.selectModularFolderProperties('a'))).not.toHaveProperty('done');
  });

  test('go one by one and all together, and those of other rooms stay', async () => {
    dispatch(ModularFolderActions.subscribeForRoom({ roomId: 'tower' }));
    await settle();
    deliverRoom([makeDocument('x', { roomId: 'tower' })], 'network', 'tower');
    const shown: string[] = [];
    // Shrinks the room from two records to one to none. The last snapshot is empty and so names no
    // room, yet 'x' of the other room must stay.
    for (const documents of [[makeDocument('a'), makeDocument('b')], [makeDocument('a')], []]) {
      deliverRoom(documents);
      await settle();
      shown.push(Object.keys(read(Selectors.selectModularFolders)).sort().join(' '));
    }
    expect(shown).toEqual(['a b x', 'a x', 'x']);
    dispatch(ModularFolderActions.unsubscribeForRoom({ roomId: 'tower' }));
  });
});

test('the records of a pool: first those of the own rooms, then those that the role may see', async () => {
  // The role decides which pool query is opened: an administrator listens to what is visible to
  // 'administrator' and 'pool'.
  const pools = { pool: { role: 'administrator', joinedAt: new Date(0) } } as const;
  dispatch(UserStateActions.loggedUserReceived({ id: 'ann', pools } as never));
  dispatch(ModularFolderActions.subscribeForPool({ poolId: 'pool' }));
  await settle();
  mockQueries.get('pool pool administrator,pool')?.([makeDocument('other', { roomId: 'tower' })]);
  deliverRoom([makeDocument('a'), makeDocument('new')]);
  await settle();
  const visibilities: ModularFolderVisibility[] = [{ type: 'pool', poolId: 'pool' }, { type: 'user' }];
  const select = Selectors.selectModularFoldersWithSchemaIdAndVisibility({ visibilities });
  // Pool and room have delivered, but the query for the user's own records hasn't. Until then the
  // combined list gives nothing, not a part.
  expect(read(select)).toEqual({ isLoaded: false, folders: {} });

  // Older than what the open room has heard already.
  mockQueries.get('user pool ann')?.([makeDocument('a')]);
  await settle();
  // 'new' is in neither of the two visibility snapshots, so it's missing from the combined list.
  // The room has heard of it, and the older user snapshot must not remove it there.
  expect([read(select).isLoaded, Object.keys(read(select).folders), list()]).toEqual([
    true,
    ['other', 'a'],
    [true, 'a new'],
  ]);
  dispatch(ModularFolderActions.unsubscribeForPool({ poolId: 'pool' }));
});

test('what was made on this device is in every list that it belongs to, before the room was ever received', () => {
  const creation = OfflineModularFolderActions.create({ roomId: 'tower', schemaId: 'schema', properties: [{}] });
  dispatch(creation);
  const count = (visibility: ModularFolderVisibility) =>
    Object.keys(read(Selectors.selectModularFoldersWithSchemaIdAndVisibility({ visibilities: [visibility] })).folders)
      .length;
  // One record was made in 'tower': it counts there, for the user and for the pool, but not in
  // 'site'. Nothing is awaited, so the creation must show at once.
  expect(
    [inRoom('tower'), inRoom('site'), { type: 'user' } as const, { type: 'pool', poolId: 'pool' } as const].map(count),
  ).toEqual([1, 0, 1, 1]);
});

test('what was made on this device stays while a slow network is late with it, and goes once the back end has it no more', async () => {
  dispatch(OfflineModularFolderActions.create({ roomId: 'site', schemaId: 'schema', properties: [{}] }));
  const feature = 'ModularFolder';
  const task = offlineReduxBundle
    .createSelectorForFeature(feature)(store.getState() as never)
    .operations.at(-1)?.task;
  // Plays the back end's answer by hand: the operation gets the id 'made' as its result, and the
  // temporary id is replaced by it.
  const { replaceOperationTargetId, setOperationMutateResult } = offlineReduxBundle.actions;
  dispatch(setOperationMutateResult({ id: task?.id ?? '', result: ['made'] }));
  dispatch(replaceOperationTargetId({ feature, ids: task?.dependencies ?? [], by: ['made'] }));
  const shown: unknown[] = [];
  // The room snapshot never contains 'made'. In the first round the fetch of the newest records
  // still finds it, so it stays; in the second it doesn't, so the record goes.
  for (const newest of [[{ id: 'made' }], []]) {
    mockNewest = newest;
    deliverRoom([makeDocument('a')]);
    await jest.advanceTimersByTimeAsync(10_000);
    shown.push(read(Selectors.selectModularFolderExists('made')));
  }
  expect(shown).toEqual([true, false]);
});

// Each row gives the name, the column, the text before typing, the typed text, what colleagues
// changed, the value expected at last and, if true, that another tab is typing.
test.each([
  ['reaches the record', 'title', '', 'Crack', {}, 'Crack'],
  ['is the number that the field would have written', 'size', '5', '0.5', {}, 0.5],
  ['clears the number', 'size', '5', '', {}, undefined],
  [
    "gives way to a colleague's words",
    'title',
    '',
    'Crack',
    { title: { columnType: 'shortText', value: 'Hole' } },
    'Hole',
  ],
  ['waits while its section is locked', 'title', '', 'Crack', { done }, ''],
  ['is left to the tab in which somebody types', 'title', '', 'Crack', {}, '', true],
])('what was typed when the app ended %s', async (_, key, before, text, newer, expected, isInOtherTab = false) => {
  // A claim that resolves to false means that another tab holds the answer.
  jest.spyOn(tabs, 'claim').mockResolvedValue(!isInOtherTab);
  // Stores the answer between a sign-out and a new sign-in, which is how a restarted app finds it.
  dispatch(UserActions.userDisconnectedFromFirebase());
  const answer = { before, text, record: { roomId: 'tower', schemaId: 'schema' } };
  dispatch(DraftStateActions.keepAnswer({ userId: 'ann', id: `typed ${key}`, answer }));
  dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
  dispatch(ModularFolderActions.subscribeForRoom({ roomId: 'tower' }));
  const size = makeColumn('size', { type: 'number' });
  // Adds a number column to the usual ones, so that the typed text '0.5' has to become the number
  // 0.5.
  receiveSchemas({
    ...schema,
    rootSection: makeFolderSchema([...Object.values(schema.rootSection.elements), size]).rootSection,
  });
  await settle();
  // These values match the column 'before' of the table: the number 5 was shown as '5', the empty
  // title as ''.
  const properties = { size: { columnType: 'number', value: 5 }, title: { columnType: 'shortText', value: '' } };
  const make = (more: object, updatedAt: string) =>
    makeDocument('typed', { roomId: 'tower', properties: { ...properties, ...more }, updatedAt });
  const newest = make(newer, '2024-05-02T08:00:00Z');
  mockNewest = [newest];
  const deliver = async (source: string, document: Document) => {
    deliverRoom([document], source, 'tower');
    await settle();
    await settle();
    return read(Selectors.selectModularFolderProperties('typed'))?.[key]?.value;
  };
  // The device doesn't know yet what colleagues have written.
  for (const source of ['cache', 'network']) {
    // Both deliveries are dated a day before the newest record that the fetch returns, so the
    // typed text must not be written yet, whatever their source.
    expect(await deliver(source, make({}, '2024-05-01T08:00:00Z'))).toBe(properties[key as 'size' | 'title'].value);
  }
  expect(await deliver('network', newest)).toBe(expected);
  // Only what waits is there for a later start: the rest would return once colleagues take their words back.
  const isKept = selectKeptAnswer('ann', `typed ${key}`, store.getState()) !== undefined;
  // The expected value is '' just in the two rows where the answer still waits, for the lock or
  // for the other tab. Elsewhere it was written or gave way, and is forgotten. The cleared number
  // expects undefined, so it counts as written.
  expect(isKept).toBe(expected === '');
  dispatch(ModularFolderActions.unsubscribeForRoom({ roomId: 'tower' }));
});

test('one checked box says that a record is done, and locks it', async () => {
  deliverRoom([makeDocument('a', { properties: { done } }), makeDocument('b')]);
  await settle();
  // 'b' has no checkbox property at all and counts as not done, which makes one of two.
  expect(read(Selectors.selectModularFoldersSummary('site', 'schema'))).toBe('Visit (1/2)');
  expect(['a', 'b', 'unknown'].map((id) => read(Selectors.selectModularFolderIconAndColor(id)))).toEqual([
    { icon: 'round-checkbox-on-fill', color: 'BLUE_ZELFOR' },
    { icon: 'round-checkbox-unchecked', color: 'FONT_LOW_EMPHASIS' },
    { icon: 'question-marker', color: 'FONT_LOW_EMPHASIS' },
  ]);
  // This schema names no highlighted checkbox, so its own icon is used, translated from 'flag' to
  // 'flag-03'.
  expect(getModularFolderIcon({ icon: 'flag' }, makeModularFolder({ id: 'a' }))).toBe('flag-03');
  const isLocked = ['a', 'b'].map((id) => read(Selectors.selectModularFolderHasAtLeastOneLockedColumn(id)));
  expect([isLocked, read(Selectors.selectModularFolderCompletedValue('a'))]).toEqual([[true, false], true]);
});

test('selectors that are asked the same are the same, and what another room changes leaves their lists as they are', async () => {
  deliverRoom([makeDocument('a')]);
  await settle();
  const select = () => Selectors.selectOrderedModularFoldersWithRoomIdAndSchemaId({ roomId: 'site' });
  // Compares the selectors themselves: two calls with equal but separate query objects must share
  // one.
  expect(select()).toBe(select());
  const before = read(select());
  dispatch(OfflineModularFolderActions.create({ roomId: 'tower', schemaId: 'schema', properties: [{}] }));
  // The list of 'site' must be the same object as before, although the store has changed for
  // 'tower'.
  expect(read(select())).toBe(before);
});

test('a carousel closes with all others', () => {
  dispatch(ModularFolderStateActions.openCarousel({ roomId: 'site', folderId: 'a' }));
  // No index was given, so the carousel starts at 0.
  expect(read(Selectors.selectModularFolderCarouselColumnInfo)).toEqual({ folderId: 'a', initialIndex: 0 });
  dispatch(CarouselStateActions.close());
  expect(read(Selectors.selectModularFolderCarousel)).toEqual({ show: false });
});

test.each([
  ['success', LoaderStatus.SUCCESS, async () => ({ downloadUrl: 'url', filename: 'Snags.xlsx' })],
  [
    'error',
    LoaderStatus.FAILURE,
    async () => {
      throw new HttpError(500, 'Broken');
    },
  ],
])('an export ends with a toast of the type %s', async (type, status, answer) => {
  // The failing export logs an error, which is expected here and kept out of the test output.
  jest.spyOn(console, 'error').mockImplementation();
  mockExport.mockImplementation(answer);
  dispatch(ModularFolderActions.exportToExcel(schema));
  await settle();
  expect([read(({ alert }) => alert.type), read(({ loader }) => loader['export-dialog-button']?.status)]).toEqual([
    type,
    status,
  ]);
  // The calls add up over both rows. The first row makes the one download, and the second must not
  // add another, so the same list holds for both.
  expect(mockDownload.mock.calls).toEqual([['url', 'Snags.xlsx']]);
});
