/*
 * Tests who may read which document, and whose access a write changes. Each test opens a workspace
 * of its own in a database in memory, so no write reaches another test. The helpers turn access
 * into plain values to compare: a string of user ids for the readers of a path, and a set of them
 * for the people affected by a write.
 */
import { openDatabase } from '../database';
import { createDocumentStore } from '../documents/store';
import { typedDocuments } from '../documents/typedDocuments';
import type { Change } from '../documents/types';
import { createMakers } from '../makers';
import { createReadAccess } from '.';

/** A pool with a room of each visibility. The guest is in one of them, and another pool has a stranger. */
function openWorkspace() {
  // The makers, the typed documents and the access rules share this store, so what a test writes
  // counts for the next question it asks.
  const store = createDocumentStore(openDatabase(':memory:'));
  const documents = typedDocuments(store);
  const access = createReadAccess(store);
  const make = createMakers(documents);

  const { id: poolId } = make.makePool({ id: 'pool' });
  make.makePool({ id: 'elsewhere' });
  make.makeUser({ id: 'admin', pools: { pool: 'administrator' } });
  make.makeUser({ id: 'mason', pools: { pool: 'standard' } });
  make.makeUser({ id: 'guest', pools: { pool: 'external' } });
  make.makeUser({ id: 'supplier', pools: { pool: 'external' } });
  make.makeUser({ id: 'stranger', pools: { elsewhere: 'owner' } });
  make.makeUser({ id: 'retired', pools: { pool: 'standard' } });
  // A former member: the pool is gone from the user, while the preview stays and is marked as
  // past. The table below still expects the pool's people to read this user.
  documents.collection('users').update('retired', { inPools: {} });
  documents.collection('poolMemberPreview-1n').update('pool@retired', { isCurrentMember: false });
  make.makeUser({ id: 'support', superRole: 'administrator' });

  make.makeSchema({ id: 'defects', poolId });
  make.makeRoom({ id: 'site', poolId, memberIds: ['mason', 'guest'] });
  make.makeRoom({ id: 'yard', poolId, memberIds: ['mason'], visibility: 'pool' });
  make.makeRoom({ id: 'leaders', poolId, memberIds: ['support'], visibility: 'administrator' });
  make.makeMessage({ id: 'hello', roomId: 'site', senderId: 'mason' });
  make.makeMessage({ id: 'photo', roomId: 'site', type: 'image' });
  make.makeDirectory({ id: 'plans', roomId: 'site' });
  make.makeRecord({ id: 'leak', roomId: 'site', schemaId: 'defects' });
  make.makeResource({ id: 'lorry', poolId });
  // Both assignations are the guest's, one in a room with the guest and one without. The table
  // expects the guest to read both, and beside the guest those who can read the room: mason for
  // the site, admin for the leaders.
  const shift = { poolId, resourceId: 'lorry', userId: 'guest' };
  make.makeAssignation({ ...shift, id: 'shift', roomId: 'site' });
  make.makeAssignation({ ...shift, id: 'meeting', roomId: 'leaders' });
  documents.collection('companies-projection-1n').set('company', { name: 'A company', color: '#000000' });

  // The ids of those who may read the document, in the order of the list of people, so
  // expectations must keep that order. A missing document throws, which tells a mistyped path from
  // a document that nobody may read: that one gives an empty string.
  const readersOf = (path: string) => {
    const document = store.get(path);
    if (!document) throw new Error(`There is no ${path}`);
    return people.filter((userId) => access.mayRead({ userId }, document)).join(' ');
  };
  // Collects what is committed while the write runs. This needs the store to call its listeners
  // before the write returns, as listening stops right after it.
  const changesOf = (write: () => void): readonly Change[] => {
    const changes: Change[] = [];
    const stop = store.onCommit((committed) => changes.push(...committed));
    write();
    stop();
    return changes;
  };
  // The access rules are asked once the whole write is done, so they answer from the state after
  // it. The set drops repeats, as several changes may name the same person.
  const affectedBy = (write: () => void) =>
    new Set(changesOf(write).flatMap((change) => access.whoseAccessChanged(change)));
  return { access, affectedBy, documents, make, readersOf, store };
}

/**
 * The newcomer has no user document and no pool, and is expected to read nothing in the table but
 * the company. Support is missing here and is asked separately.
 */
const people = ['admin', 'mason', 'guest', 'supplier', 'stranger', 'newcomer'];

test.each([
  ['companies-projection-1n/company', 'admin mason guest supplier stranger newcomer'],

  ['users/mason', 'admin mason guest supplier'],
  ['users/guest', 'admin mason guest'],
  ['users/retired', 'admin mason guest supplier'],
  ['users/stranger', 'stranger'],
  ['onboarding/guest', 'guest'],
  ['userUnreadPools/guest', 'guest'],
  ['userPoolsProjection/pool@guest', 'guest'],
  ['poolMemberPreview-1n/pool@guest', 'admin mason guest'],

  ['pools/pool', 'admin mason guest supplier'],
  ['pools/pool/poolPrivate/admin', 'admin'],
  ['schemas-projection-48/defects', 'admin mason guest supplier'],
  ['planning-read-resource-1n/lorry', 'admin mason'],
  ['planning-assignation-details-1n/shift', 'mason guest'],
  ['planning-assignation-details-1n/meeting', 'admin guest'],

  ['rooms/site', 'mason guest'],
  ['rooms/yard', 'admin mason'],
  ['rooms/leaders', 'admin'],
  ['userRooms/site@mason', 'mason guest'],
  ['roomCard-1n/site@mason', 'mason'],
  ['roomCard-1n/yard@00000000000000000000', 'admin mason'],
  ['roomSchemaVisibilities-projection-41/site', 'mason guest'],
  ['messages-projection-2n/hello', 'mason guest'],
  ['miniMediasProjection-1n/photo', 'mason guest'],
  ['flattenedDirectoryTree-1n/plans', 'mason guest'],
  ['modularFolders-projection-2n/leak', 'mason guest'],
  ['modularFolderHistory-1n/history-1', 'mason guest'],
])('%s is read by %s', (path, readers) => {
  const { access, readersOf, store } = openWorkspace();
  expect(readersOf(path)).toBe(readers);
  const document = store.get(path);
  // Support belongs to no pool and must be able to read every document of the table through the
  // super role.
  expect(document && access.mayRead({ userId: 'support' }, document)).toBe(true);
});

// Below a pool, the name of the inner collection decides. The name "constructor" is one that plain
// objects inherit, so looking it up in an object of rules without care would find something.
test.each([
  ['rooms', true],
  ['pools/pool/poolPrivate', true],
  ['pools/pool/secrets', false],
  ['accounts', false],
  ['constructor', false],
])('listening to %s is allowed: %s', (collection, isAllowed) => {
  expect(openWorkspace().access.mayListen(collection)).toBe(isAllowed);
});

test('a change of role or of a room counts from the next question on', () => {
  const { affectedBy, documents, readersOf } = openWorkspace();
  const rooms = documents.collection('rooms');
  expect([readersOf('rooms/leaders'), readersOf('messages-projection-2n/hello')]).toEqual(['admin', 'mason guest']);

  const setRole = (userId: string, role: 'administrator' | 'external') =>
    documents.collection('users').update(userId, { inPools: { pool: { role } } });
  expect(affectedBy(() => setRole('mason', 'administrator'))).toEqual(new Set(['mason']));
  expect(readersOf('rooms/leaders')).toBe('admin mason');

  // The room itself is not written here. Leaving the pool is enough to lose its messages, and even
  // the guest's own card of it.
  expect(affectedBy(() => documents.collection('users').update('guest', { inPools: {} }))).toEqual(new Set(['guest']));
  expect(readersOf('messages-projection-2n/hello')).toBe('mason');
  expect(readersOf('roomCard-1n/site@guest')).toBe('');

  // Opens the room to the pool. The set is wider than the people whose answer changes: mason reads
  // the message before and after, the guest neither time, and only admin gains it. The supplier,
  // who is external, is not named.
  expect(affectedBy(() => rooms.update('site', { visibleFor: ['mason', 'pool'] }))).toEqual(
    new Set(['admin', 'mason', 'guest']),
  );
  expect(readersOf('messages-projection-2n/hello')).toBe('admin mason');

  rooms.delete('site');
  // The empty string shows that the message is still stored, since a missing one would throw:
  // without its room, none of these people reads it.
  expect(readersOf('messages-projection-2n/hello')).toBe('');
});

test('nobody learns to which other pools somebody belongs, nor as what', () => {
  const { access, documents, store } = openWorkspace();
  documents.collection('users').update('mason', {
    inPools: { pool: { role: 'standard' }, elsewhere: { role: 'owner' } },
  });
  // The pools that are left in mason's document once it has been cut down to what this reader may
  // see.
  const poolsSeenBy = (userId: string) => {
    const document = store.get('users/mason');
    return document && Object.keys(access.viewOf({ userId }, document).fields.inPools ?? {});
  };
  // The guest and the stranger each see just the pool they share with mason; mason and support see
  // both.
  expect(['guest', 'stranger', 'mason', 'support'].map(poolsSeenBy)).toEqual([
    ['pool'],
    ['elsewhere'],
    ['pool', 'elsewhere'],
    ['pool', 'elsewhere'],
  ]);
});

test('guests learn of each other in the room that they come to share', () => {
  const { affectedBy, documents, readersOf } = openWorkspace();
  // Both are external members of the same pool, which alone does not let the guest see the
  // supplier.
  expect(readersOf('users/supplier')).toBe('admin mason supplier');
  const visibleFor = ['mason', 'guest', 'supplier', 'private'];
  // Only these two are affected: admin and mason could read both users before.
  expect(affectedBy(() => documents.collection('rooms').update('site', { visibleFor }))).toEqual(
    new Set(['guest', 'supplier']),
  );
  expect(readersOf('users/supplier')).toBe('admin mason guest supplier');
});

test("a message, a reading and a new name change nobody's access", () => {
  const { affectedBy, documents, make } = openWorkspace();
  // The user's document is written here too, but its pools stay the same, so it matters what
  // changed in a document and not just that it was written.
  const ordinary = () => {
    make.makeMessage({ roomId: 'site' });
    make.readRoom({ roomId: 'site', userIds: ['guest'] });
    documents.collection('users').update('mason', { username: 'Maurice' });
  };
  expect(affectedBy(ordinary)).toEqual(new Set());
});
