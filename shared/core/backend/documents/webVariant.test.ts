/*
 * Checks what the web variant makes of snapshots from the cache: a lone document is held back,
 * cached pool members are dropped, and a missing user counts as a blocked connection. The mocked
 * database only remembers the latest listener, so a test subscribes first and then plays the
 * database by calling that listener. The mocks and the address's hash must be in place before the
 * tested module loads.
 */
import type { DocumentSnapshot, QuerySnapshot, SnapshotListener } from 'platform/documents';

/**
 * Jest moves the mock factories to the top of the file and lets them use an outer variable only if
 * its name begins with "mock".
 */
let mockListener: SnapshotListener<QuerySnapshot & DocumentSnapshot>;
jest.mock('platform/documents', () => {
  const watch = (_what: unknown, listener: typeof mockListener) => {
    mockListener = listener;
  };
  return { documentDatabase: { watchQuery: watch, watchDocument: watch } };
});
jest.mock('platform/identity', () => ({ identity: { currentIdentity: () => ({ uid: 'anna' }) } }));
jest.mock('../../runtime/isNative', () => ({ isNative: () => false }));

// webVariant reads the hash once, while it loads. An import would be moved above this line and
// miss it, hence the require below.
location.hash = '#SIMULATE_FIREWALL';
const { Firestore, FirestorePoolMemberPreview } = require('.') as typeof import('.');

const documentOf = (fields: object): DocumentSnapshot => ({
  id: 'any',
  exists: true,
  data: () => ({ ...fields }),
  metadata: { fromCache: true },
});

/** Members of a room or a pool. */
function deliver(userIds: readonly string[], fromCache: boolean): void {
  const docs = userIds.map((userId) => documentOf({ userId }));
  mockListener.next({ ...documentOf({}), docs, size: docs.length, metadata: { fromCache } });
}

test('a lone document from the cache waits whether the others come', () => {
  jest.useFakeTimers();
  const counts: number[] = [];
  Firestore.subscribeToRoomMembers('site', (members) => counts.push(members.length));
  deliver(['anna'], true);
  // One millisecond short of the hold of 2000, so the lone document is still waiting when the full
  // list arrives and cancels it. The count 1 is then never seen.
  jest.advanceTimersByTime(1999);
  deliver(['anna', 'guest'], false);
  jest.advanceTimersByTime(2000);
  expect(counts).toEqual([2]);
  deliver(['anna'], true);
  jest.advanceTimersByTime(2000);
  expect(counts).toEqual([2, 1]);
  jest.useRealTimers();
});

test('the members of a pool never come from the cache', () => {
  const counts: number[] = [];
  FirestorePoolMemberPreview.poolmembers('pool', (members) => counts.push(members.length));
  deliver(['anna', 'guest'], true);
  deliver(['anna'], false);
  expect(counts).toEqual([1]);
});

test('a page that finds no user in an empty cache is blocked by a firewall, or was asked to behave so once', () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const isBlocked = (snapshot: Partial<DocumentSnapshot>) => {
    let result: boolean | undefined;
    Firestore.subscribeToCurrentUser((_, blocked) => {
      result = blocked;
    });
    mockListener.next({ ...documentOf({}), docs: [], size: 0, ...snapshot });
    return result;
  };
  // The same snapshot gives two answers: the first call uses up the simulation, the second judges
  // the snapshot itself, in which the user exists.
  expect(isBlocked({})).toBe(true);
  expect(isBlocked({})).toBe(false);
  const missing = { exists: false, data: () => undefined };
  expect(isBlocked(missing)).toBe(true);
  expect(isBlocked({ ...missing, metadata: { fromCache: false } })).toBe(false);
});
