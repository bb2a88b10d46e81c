/*
 * Runs the filter reducer and sagas in a real store, together with the user, pool and schema
 * reducers that they read from. Storage is replaced by a map that is filled before the reducers
 * are injected, as after a restart of the app. The tests share this one store and run in order:
 * each starts from the user, schema and filters that the ones before have left.
 */
import { makeColumn, makeSection } from '../../domain/schema/testSchema';
import type { RoomSchema } from '../../domain/schema/types';
import type { CurrentUser, User } from '../../domain/user';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { PoolStateActions, poolReducers } from '../pool';
import { OfflineSchemaStateActions, schemaReducers } from '../schema';
import { UserActions, UserStateActions, userReducers } from '../user';
import {
  DEFAULT_ROOM_FILTERS,
  type FilterSlice,
  FilterStateActions,
  filterReducers,
  filterSagas,
  type RoomFilters,
  selectActiveFiltersCountAndText,
  selectPoolFilterState,
  setRoomFilterSearchText,
} from '.';

jest.mock('platform/identity', () => ({ identity: { onIdentityChange() {}, currentIdentity() {} } }));
// The map is made inside the factory, since jest moves this call above the other statements of the
// file. The tests reach it through `requireMock`.
jest.mock('platform/storage', () => {
  const entries = new Map<string, string>();
  const setItem = async (key: string, value: string) => void entries.set(key, value);
  return { entries, storage: { getItem: async (key: string) => entries.get(key), setItem } };
});

const { entries } = jest.requireMock<{ entries: Map<string, string> }>('platform/storage');
const entryKey = 'persist:filters';
/**
 * Gives the asynchronous storage and the waiting sagas a few milliseconds to finish.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));
const filters = (more: Partial<RoomFilters> = {}): RoomFilters => ({ ...DEFAULT_ROOM_FILTERS, ...more });
const store = getStore<FilterSlice>();
const filtersOf = (poolId: string) => selectPoolFilterState(poolId)(store.getState());
const fillStorage = () => {
  const stored = {
    site: filters({ responsibleId: 'bob', labelIds: ['b', 'gone', 'a'], searchText: 'pier' }),
    left: filters({ showArchived: true }),
  };
  // Each pool's filters are a JSON string within the JSON of the whole entry, so they are encoded
  // twice. Version 1 is the one that the reducer declares.
  const members = Object.entries(stored).map(([poolId, value]) => [poolId, JSON.stringify(value)]);
  entries.set(entryKey, JSON.stringify({ ...Object.fromEntries(members), _persist: '{"version":1}' }));
};

const option = (index: number) => ({ label: '', color: '', index });
const schema: RoomSchema = {
  id: 'rooms',
  collection: 'room',
  poolId: 'site',
  name: 'Rooms',
  icon: '',
  roomCardDisplayColumns: [],
  rootSection: makeSection('root', [
    makeColumn('labels', { type: 'selectMultiple', options: { a: option(0), b: option(1) } }),
    makeColumn('status', { type: 'selectSingle', options: { open: option(0) } }),
  ]),
  updatedAt: new Date(0),
};
/**
 * One shared date for every sign-in, so that repeated ones differ only in role and in what `more`
 * adds.
 */
const joinedAt = new Date(0);
const signIn = (role: 'standard' | 'administrator', more: Partial<CurrentUser> = {}) =>
  store.dispatch(
    UserStateActions.loggedUserReceived({
      id: 'ann',
      createdAt: joinedAt,
      pools: { site: { role, joinedAt } },
      ...more,
    }),
  );
const receiveUsers = (...userIds: readonly string[]) => {
  const user: User = { pools: {} };
  const users = Object.fromEntries(userIds.map((userId) => [userId, user]));
  store.dispatch(UserStateActions.poolUsersUpdated({ poolId: 'site', users }));
};

beforeAll(async () => {
  // Has to come before the reducers are injected, or there would be nothing to restore.
  fillStorage();
  injectReducer('user', userReducers);
  injectReducer('pool', poolReducers);
  injectReducer('schema', schemaReducers);
  injectReducer('filter', filterReducers);
  injectSaga(filterSagas);
  store.dispatch(PoolStateActions.setPoolLocation({ poolId: 'site', roleType: 'internal' }));
  await settle();
});

test('filters come back after a restart, but for the search text and what is gone meanwhile', async () => {
  // Nobody has signed in yet: this is what came from storage, with the search text already
  // cleared.
  expect(filtersOf('site')).toMatchObject({ responsibleId: 'bob', searchText: '' });
  signIn('standard');
  store.dispatch(OfflineSchemaStateActions.set({ aggregates: { rooms: schema } }));
  // The pool's users are not there yet.
  expect(filtersOf('site').responsibleId).toBe('bob');
  // The reconciliation has been waiting for these users and now runs to its end.
  receiveUsers('ann', 'bob');
  // Stored were b, gone and a. The schema offers a at index 0 and b at index 1, so "gone" drops
  // out and the rest follows the schema's order.
  expect(filtersOf('site')).toEqual(filters({ responsibleId: 'bob', labelIds: ['a', 'b'], searchText: '' }));
  // Ann is not in the pool "left", so its entry is deleted and the shared default object is read
  // instead.
  expect(filtersOf('left')).toBe(DEFAULT_ROOM_FILTERS);

  const { labelIds } = filtersOf('site');
  signIn('standard');
  // The same array, not just an equal one: a reconciliation that finds nothing to change must not
  // make the lists load again.
  expect(filtersOf('site').labelIds).toBe(labelIds);
  receiveUsers('ann');
  // A change of users starts no reconciliation by itself; signing in does.
  signIn('standard');
  expect(filtersOf('site').responsibleId).toBeUndefined();
});

// Columns: the visibility chosen, the role in the pool, further fields of the user, and the
// visibility afterwards. In the last row the reconciliation would leave "member" alone; it is the
// saga for superadmins that widens it.
test.each<[RoomFilters['visibility'], 'standard' | 'administrator', Partial<CurrentUser>, RoomFilters['visibility']]>([
  ['all', 'standard', {}, 'member'],
  ['all', 'administrator', {}, 'all'],
  ['superadmin', 'administrator', {}, 'all'],
  ['member', 'standard', { superRole: 'administrator' }, 'all'],
])('"%s" becomes, for a %s with %j, "%s"', async (visibility, role, more, expected) => {
  store.dispatch(FilterStateActions.setRoomFilterVisibility({ poolId: 'site', visibility }));
  signIn(role, more);
  // The saga for superadmins writes only after a wait, so the result can't be read at once.
  await settle();
  expect(filtersOf('site').visibility).toBe(expected);
});

test('the button counts what narrows the list, and typing is no filter', () => {
  const count = () => selectActiveFiltersCountAndText('tower')(store.getState());
  store.dispatch(setRoomFilterSearchText({ poolId: 'tower', searchText: 'pier' }));
  expect(count()).toEqual({ activeFiltersCount: 0, activeFiltersCountAsText: '' });
  store.dispatch(FilterStateActions.setRoomFilters({ poolId: 'tower', ...filters({ statusId: 'open' }) }));
  expect(count().activeFiltersCount).toBe(1);
  // Visibility, two labels and the archive make 4. The status "open" chosen before would make it
  // 5, but choosing filters without a status clears it.
  const chosen = filters({ visibility: 'all', labelIds: ['a', 'b'], showArchived: true });
  store.dispatch(FilterStateActions.setRoomFilters({ poolId: 'tower', ...chosen }));
  expect(count()).toEqual({ activeFiltersCount: 4, activeFiltersCountAsText: '(4)' });
  expect(filtersOf('tower').searchText).toBe('pier');
});

test('nothing is kept for the next user', async () => {
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  await settle();
  // The entry itself stays in storage, but no pool is left in it.
  expect(Object.keys(JSON.parse(entries.get(entryKey) ?? ''))).toEqual(['_persist']);
});
