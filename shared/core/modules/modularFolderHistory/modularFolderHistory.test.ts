/*
 * Runs the history's reducers and sagas in a real store against a fake document database, and
 * checks what ends up in the slice. Before each test a history of the record "visit" is opened
 * under a small schema; the test then hands snapshots to the listener itself and reads the state
 * right after. The store, the current listener and the count of opened queries are shared between
 * tests, so the hooks empty the slice before each test and close the history after it.
 */
import { makeColumn, makeFolderSchema, makeSection } from '../../domain/schema/testSchema';
import type { SchemaElement } from '../../domain/schema/types';
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { PoolStateActions } from '../pool';
import { OfflineSchemaStateActions, schemaReducers } from '../schema';
import { UserActions } from '../user';
import {
  ModularFolderHistoryActions,
  type ModularFolderHistorySlice,
  modularFolderHistoryReducers,
  modularFolderHistorySagas,
} from '.';

type Snapshot = { docs: { data(): unknown }[]; metadata: { fromCache: boolean } };
/**
 * Jest lifts the mock factories above the imports and refuses outer variables in them unless their
 * names start with "mock", hence the prefix here and below.
 */
let mockOpened = 0;
/**
 * The listener of the query opened last. Closing a query clears it, so undefined also tells that
 * nothing is listened to any more.
 */
let mockDeliver: ((snapshot: Snapshot) => void) | undefined;
jest.mock('platform/documents', () => ({
  documentDatabase: {
    watchQuery(_query: unknown, { next }: { next(snapshot: Snapshot): void }) {
      mockOpened++;
      mockDeliver = next;
      return () => {
        mockDeliver = undefined;
      };
    },
  },
}));
// Reports somebody signed in as soon as a listener is added, without waiting for a real sign-in.
jest.mock('platform/identity', () => ({
  identity: { onIdentityChange: (report: (user: object) => void) => report({ uid: 'ann' }), currentIdentity() {} },
}));
jest.mock('platform/network', () => ({ reachability: { onReport() {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));

const store = getStore<ModularFolderHistorySlice>();
const { dispatch } = store;
/**
 * Gives work that ends a little after its action, such as closing a query, 5 ms of real time to
 * finish.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));
const record = { modularFolderId: 'visit' };
const readHistory = () => store.getState().modularFolderHistory.histories.visit;
const open = () => dispatch(ModularFolderHistoryActions.subscribe({ ...record, schemaId: 'schema' }));
const close = () => dispatch(ModularFolderHistoryActions.unsubscribe(record));
const enter = (poolId: string) => dispatch(PoolStateActions.setPoolLocation({ poolId, roleType: 'internal' }));
const receiveSchema = (...elements: SchemaElement[]) =>
  dispatch(OfflineSchemaStateActions.receive({ schema: makeFolderSchema(elements) }));
/**
 * Delivers a snapshot as if from the server. Entries get their position as id, and a change may
 * override any of the common fields. Called without changes it delivers an empty history; with no
 * query open it does nothing.
 */
const deliver = (...changes: object[]) =>
  mockDeliver?.({
    metadata: { fromCache: false },
    docs: changes.map((change, index) => ({
      data: () => ({ id: `${index}`, ...record, at: '2027-01-01T12:00:00Z', by: 'ann', ...change }),
    })),
  });

beforeAll(() => {
  injectReducer('schema', schemaReducers);
  injectReducer('modularFolderHistory', modularFolderHistoryReducers);
  injectSaga(modularFolderHistorySagas);
  offlineReduxBundle.inject(store.getState, injectReducer, injectSaga);
});
beforeEach(() => {
  // Empties the slice that the previous test has filled. It has to come before the history is
  // opened, or it would wipe the loading state as well.
  dispatch(UserActions.userDisconnectedFromFirebase());
  receiveSchema(
    makeColumn('size', { type: 'number' }),
    makeSection('site', [makeColumn('kind', { type: 'selectSingle', options: {}, allowColor: false })]),
  );
  open();
});
afterEach(async () => {
  close();
  await settle();
  // Holds only if each test leaves exactly one subscription open: a test that opens once more must
  // also close once more.
  expect(mockDeliver).toBeUndefined();
});

const text = { columnType: 'shortText', value: 'Wide' };
const choice = { columnType: 'select', value: ['a'], updatedAt: '2027-01-01T11:00:00Z', updatedBy: 'bob' };
const readChoice = { value: ['a'], updatedAt: new Date('2027-01-01T11:00:00Z'), updatedBy: 'bob' };

// Each case gives a raw change and the fields expected to differ from it once read. In the first
// one, "size" now is a number column, so its text counts as outdated; "kind" was stored as
// "select", which still fits a single choice; "gone" has no column, so its stored type decides;
// "site" names a section, so the stored type decides there too, yet the key isn't missing.
test.each<[string, object, object]>([
  [
    'values are read by their columns, be they of another type since',
    { type: 'created', properties: { size: text, kind: choice, gone: choice, site: text } },
    {
      properties: {
        size: { columnType: 'number', value: 'Wide' },
        kind: { columnType: 'selectSingle', ...readChoice },
        gone: { columnType: 'selectMultiple', ...readChoice },
        site: { columnType: 'shortText', value: 'Wide' },
      },
      missingSchemaColumns: { size: true, gone: true },
    },
  ],
  ['a column that is gone', { type: 'propertyChecked', key: 'gone' }, { isSchemaColumnMissing: true }],
  [
    'a value given',
    { type: 'propertyDefined', key: 'kind', value: choice },
    { isSchemaColumnMissing: false, value: { columnType: 'selectSingle', ...readChoice } },
  ],
  [
    'a value changed in a column that is gone',
    { type: 'propertyChanged', key: 'gone', oldValue: text, newValue: choice },
    {
      isSchemaColumnMissing: true,
      oldValue: { columnType: 'shortText', value: 'Wide' },
      newValue: { columnType: 'selectMultiple', ...readChoice },
    },
  ],
  ['a section', { type: 'sectionLocked', section: 'site' }, { isSchemaSectionMissing: false }],
  ['a section that is gone', { type: 'sectionUnlocked', section: 'gone' }, { isSchemaSectionMissing: true }],
])('%s', (_case, change, expected) => {
  // No entry type is called "painted", so the first document must be left out. That's why the one
  // entry expected has the id "1", not "0".
  deliver({ type: 'painted' }, change);
  const common = { id: '1', ...record, at: new Date('2027-01-01T12:00:00Z'), by: 'ann' };
  expect(readHistory()?.data).toEqual([{ ...common, ...change, ...expected }]);
});

test('a history is read once for all who look at it, and stays for the next time', async () => {
  // Counted after the hook has opened the history, so a second query for the same record would
  // show as a higher number.
  const opened = mockOpened;
  expect(readHistory()).toMatchObject({ isLoading: true, hasFetched: false });
  open();
  deliver({ type: 'locked' });
  close();
  close();
  await settle();
  expect([mockDeliver, mockOpened, readHistory()?.data.length]).toEqual([undefined, opened, 1]);
  open();
  // Opening again only raises the loading flag: the entry read before stays visible until the next
  // snapshot.
  expect(readHistory()).toMatchObject({ isLoading: true, hasFetched: true, data: [{ type: 'locked' }] });
});

test('what the device has not kept is not taken for nothing', () => {
  // An empty snapshot from the cache never reaches the workflow, so the history stays unfetched.
  // The same emptiness from the server counts as an answer.
  mockDeliver?.({ docs: [], metadata: { fromCache: true } });
  expect(readHistory()).toMatchObject({ hasFetched: false });
  deliver();
  expect(readHistory()).toMatchObject({ hasFetched: true, data: [] });
});

test('a column that only comes after the history is not taken for deleted', () => {
  deliver({ type: 'propertyChecked', key: 'done' });
  // No second snapshot is delivered: the workflow has to read the documents it holds again with
  // the new schema.
  receiveSchema(makeColumn('done'));
  expect(readHistory()?.data).toMatchObject([{ key: 'done', isSchemaColumnMissing: false }]);
});

test('a history that is open while the pool changes is read again', () => {
  deliver({ type: 'locked' });
  // Changing the pool empties the slice and makes the workflow open a new query, so the next
  // delivery goes to a new listener.
  enter('tower');
  expect(readHistory()).toMatchObject({ isLoading: true, hasFetched: false });
  deliver({ type: 'locked' });
  expect(readHistory()).toMatchObject({ isLoading: false, data: [{ type: 'locked' }] });
});
