/*
 * Sends the room calls to a running service and then looks at the documents it has stored. Most
 * tests share one service with one pool, in which there are an owner, a standard member and an
 * external guest, while a stranger stays outside. What a test leaves behind is therefore there for
 * the next, which is why rooms are made anew and counts are compared with those from before. The
 * two tests of work in turns open databases of their own, as they stop that work and start it
 * again.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setImmediate } from 'node:timers/promises';
import { type Caller, signIn } from '../../../testing/caller';
import { eventually } from '../../../testing/eventually';
import { openDatabase } from '../../database';
import { createDocumentStore } from '../../documents/store';
import { type CollectionName, typedDocuments } from '../../documents/typedDocuments';
import { createMakers, type Makers } from '../../makers';
import { showRoomsToContentsInTurns } from '../../projections/roomContents';
import { type Service, startService } from '../../service';
import { changeRoomMembers } from '../members/memberships';
import { deleteRoom, emptyDeletedRooms } from './deletion';

/**
 * A new folder for each run, so that no run finds the data of another.
 */
const dataFolder = mkdtempSync(join(tmpdir(), 'rooms-'));
/**
 * Filled by user id once everybody has signed in.
 */
const callers: Record<string, Caller> = {};
let service: Service;
let make: Makers;

const collection = <Name extends CollectionName>(name: Name) => typedDocuments(service.documents).collection(name);
/**
 * Somebody who isn't among the callers gives undefined instead of an answer, so a misspelt name
 * fails the comparison.
 */
const call = (who: string, name: string, payload: object) => callers[who]?.call(`v69-${name}`, payload);
/**
 * One card for each member and one for the pool: a room of two people has three.
 */
const cardsOf = (roomId: string) =>
  collection('roomCard-1n')
    .find({ equal: { roomId } })
    .map(({ fields }) => fields);
/**
 * May be undefined, so the tests that count start from 0 in that case.
 */
const unreadRoomsOf = (userId: string) => collection('userUnreadPools').get(userId)?.fields.unreadPools.pool;

beforeAll(async () => {
  // Port 0 lets the system choose a free one.
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  make = createMakers(typedDocuments(service.documents));
  make.makePool({ id: 'pool' });
  const people = { owner: 'owner', mason: 'standard', guest: 'external' } as const;
  for (const [id, role] of Object.entries(people)) make.makeUser({ id, pools: { pool: role } });
  // Can sign in like the others but belongs to no pool, so rooms are not found for them rather
  // than forbidden.
  make.makeUser({ id: 'stranger' });
  make.makeSchema({ id: 'defects', poolId: 'pool' });
  // Hidden by default, next to one that is visible: a new room may list just the first.
  make.makeSchema({ id: 'secrets', poolId: 'pool', defaultVisibility: 'hidden' });
  for (const userId of ['owner', 'mason', 'guest', 'stranger']) {
    service.identity.createAccount({ userId });
    callers[userId] = await signIn(service.url, service.identity.createCustomToken(userId));
  }
});
afterAll(async () => {
  // The service goes first, since its data lies in the folder that is removed next.
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

/**
 * Private, with mason and the guest but without the owner, unless a test says otherwise. Several
 * tests rely on the owner not seeing it.
 */
const makeRoom = (more: Partial<Parameters<Makers['makeRoom']>[0]> = {}) =>
  make.makeRoom({ poolId: 'pool', memberIds: ['mason', 'guest'], ...more }).id;

// 403 is for people who may know of the room or pool but lack the permission, 404 for what they
// may not know of. So even the owner gets 404 for a private room they aren't in, and so does mason
// for choosing somebody from outside the pool.
test.each([
  ['guest', 'createRoomFromRecord', { poolId: 'pool', members: ['guest'], recordProperties: {} }, 403],
  ['mason', 'createRoomFromRecord', { poolId: 'pool', members: ['stranger'], recordProperties: {} }, 404],
  ['guest', 'editRoomRecord', { properties: {} }, 403],
  ['stranger', 'editRoomRecord', { properties: {} }, 404],
  ['guest', 'changeRoomUsers', { removedUserIds: ['mason'] }, 403],
  ['mason', 'changeRoomUsers', { addedUserIds: ['stranger'] }, 404],
  ['guest', 'toggleRoomVisibility', { visibility: 'pool' }, 403],
  ['mason', 'archiveRoomForAll', { isArchivedForAll: true }, 403],
  ['mason', 'deleteRoom', {}, 403],
  ['owner', 'pinRoom', { poolId: 'pool' }, 404],
  ['mason', 'showSchemaForRoom', { schemaId: 'defects' }, 403],
])('%s is refused %s of %j', async (who, name, payload, status) => {
  // The roomId goes along even with calls that take none: z.object drops the keys it doesn't name.
  expect(await call(who, name, { roomId: makeRoom(), ...payload })).toMatchObject({ status });
});

// The guest lacks Room.edit. The first place fills an empty column, for which membership is
// enough; the second would replace a value, so it is refused and the latitude stays 45.
test('a guest gives a room its first place on the map, but does not move it', async () => {
  const roomId = makeRoom();
  const set = (latitude: number) =>
    call('guest', 'setRoomLocationFromMessage', { roomId, geolocation: { coords: { latitude, longitude: 4 } } });
  expect(await set(45)).toEqual({ status: 200 });
  expect(await set(46)).toMatchObject({ status: 403 });
  const place = collection('rooms').get(roomId)?.fields.record.properties.geolocation;
  expect(place?.value).toEqual({ coords: { latitude: 45, longitude: 4 } });
});

test('a new room holds what its schema has a column for', async () => {
  // Three of the five fall out: the status has no value, the responsible comes as text where the
  // column holds people, and for the colour there is no column.
  const recordProperties = {
    title: { columnType: 'shortText', value: 'Lift' },
    labels: { columnType: 'select', value: ['site'] },
    status: { columnType: 'select' },
    responsible: { columnType: 'shortText', value: 'mason' },
    colour: { columnType: 'shortText', value: 'red' },
  };
  const answer = await call('mason', 'createRoomFromRecord', { poolId: 'pool', members: ['mason'], recordProperties });
  const roomId = String(answer?.result);
  const room = collection('rooms').get(roomId)?.fields;
  expect(room).toMatchObject({ creatorUserId: 'mason', members: { mason: {} }, visibility: 'private' });
  expect(Object.keys(room?.record.properties ?? {}).sort()).toEqual(['labels', 'title']);
  // One for mason and one for the pool.
  expect(cardsOf(roomId)).toHaveLength(2);
  expect(collection('roomSchemaVisibilities-projection-41').get(roomId)?.fields.whitelist).toEqual(['defects']);
});

test('rooms are imported for others', async () => {
  const record = { title: { columnType: 'shortText', value: 'Imported' } };
  const rooms = [
    { record, members: ['guest'] },
    { record, members: [] },
  ];
  const request = { requestId: 'members', poolId: 'pool', rooms };
  expect(await call('owner', 'importRoomFromRecords', request)).toEqual({ status: 200 });
  // The import answers without ids, so the rooms are found by their creator.
  const imported = collection('rooms')
    .find({ equal: { creatorUserId: 'owner' } })
    .map(({ fields }) => fields.members);
  // The owner is in neither room, though they made both. The second is left without any member.
  expect(imported).toEqual(expect.arrayContaining([{ guest: {} }, {}]));
});

test('a long import lets others through, is refused before it begins, and makes each room once', async () => {
  const record = { title: { columnType: 'shortText', value: 'Of many' } };
  // Each room costs at least 5 + 1 = 6, so at most ten fit into a group of 60 and the import takes
  // at least 30 turns.
  const rooms = Array.from({ length: 300 }, () => ({ record, members: ['guest'] }));
  const countRooms = () => collection('rooms').find({ equal: { poolId: 'pool' } }).length;
  const before = countRooms();
  const strangers = { record, members: ['stranger'] };
  const importRooms = (all: object[]) =>
    call('owner', 'importRoomFromRecords', { requestId: 'long', poolId: 'pool', rooms: all });
  // The stranger comes last, after 300 rooms that could have been made. That the count hasn't
  // moved shows that everything is checked beforehand.
  const refused = await importRooms([...rooms, strangers]);
  expect([refused?.status, countRooms()]).toEqual([404, before]);

  const answered: string[] = [];
  // Keeps the order in which the answers arrive.
  const note = (name: string) => () => answered.push(name);
  // Twice, as after a lost answer.
  const importing = [importRooms(rooms)?.then(note('import')), importRooms(rooms)];
  // Asked after both imports, yet answered before them, because others are served between two
  // groups.
  await call('guest', 'identifyUser', {})?.then(note('guest'));
  // Who leaves the workspace meanwhile keeps none of the other rooms out.
  collection('poolMemberPreview-1n').update('pool@guest', { isCurrentMember: false });
  await Promise.all(importing);
  // The tests that follow need the guest in the pool again.
  collection('poolMemberPreview-1n').update('pool@guest', { isCurrentMember: true });
  // Both requests have the same requestId and thus the same ids for their rooms, so there are 300
  // more and not 600. The second import isn't noted, just waited for.
  expect([answered, countRooms()]).toEqual([['guest', 'import'], before + 300]);
});

test.each([
  ['setRoomEmoji', { emoji: '🧱' }, { emoji: '🧱' }],
  ['editRoomRecord', { properties: { title: { columnType: 'shortText', value: 'New' } } }, { title: 'New' }],
  ['toggleRoomVisibility', { visibility: 'pool' }, { visibility: 'pool', isPoolCardForPrivateRoom: false }],
  ['archiveRoomForAll', { isArchivedForAll: true }, { archived: true, isArchivedForAll: true }],
])('%s shows on every card of the room', async (name, payload, shown) => {
  // The owner has to be in this room, as it is private and they couldn't change it otherwise.
  const roomId = makeRoom({ memberIds: ['owner', 'mason'] });
  expect(await call('owner', name, { roomId, ...payload })).toEqual({ status: 200 });
  // Two members and the pool: each of the three cards has to show the change.
  expect(cardsOf(roomId)).toEqual([1, 2, 3].map(() => expect.objectContaining(shown)));
});

test.each([
  ['setArchive', { isArchived: true }, { isArchivedForUser: true, archived: true }],
  ['changeRoomNotificationSource', { allowedNotificationSource: 'all' }, { notificationSource: 'all' }],
  ['pinRoom', { poolId: 'pool' }, { pinned: true, pinnedAt: expect.any(Date) }],
])('%s shows on the own card alone', async (name, payload, shown) => {
  const roomId = makeRoom();
  expect(await call('guest', name, { roomId, ...payload })).toEqual({ status: 200 });
  // Brings the guest's card to the front. The order of the others doesn't matter.
  const [own, ...others] = cardsOf(roomId).sort(({ userId }) => (userId === 'guest' ? -1 : 1));
  expect(own).toMatchObject(shown);
  // Neither mason's card nor that of the pool may show what the guest has set for themselves.
  for (const card of others) expect(card).not.toMatchObject(shown);
});

test('what somebody has put away unread is nothing more to read, until it comes back', async () => {
  const roomId = makeRoom({ memberIds: ['guest', 'mason'] });
  const before = unreadRoomsOf('guest') ?? 0;
  // Makes the room unread for the guest, which would raise the number by one.
  make.makeMessage({ roomId, senderId: 'mason' });
  await call('guest', 'setArchive', { roomId, isArchived: true });
  expect(unreadRoomsOf('guest')).toBe(before);
  await call('guest', 'setArchive', { roomId, isArchived: false });
  // Putting the room away didn't mark it as read, so it counts again once it is back.
  expect(unreadRoomsOf('guest')).toBe(before + 1);
});

test('what a room has no place for any more is told in its conversation', async () => {
  const roomId = makeRoom({ title: 'Bridge' });
  // The first value is not among the options, the second has no column, and the third fits. One
  // call thus shows both ways of being refused next to a value that is accepted.
  const properties = {
    status: { columnType: 'select', value: ['no longer offered'] },
    budget: { columnType: 'currency', value: 900 },
    title: { columnType: 'shortText', value: 'New bridge' },
  };
  expect(await call('mason', 'editRoomRecord', { roomId, properties })).toEqual({ status: 200 });
  const room = collection('rooms').get(roomId)?.fields.record.properties;
  // The status keeps what the room was made with, while the title of the same call is taken over.
  expect(room).toMatchObject({ status: { value: ['IN_PROGRESS'] }, title: { value: 'New bridge' } });
  const [log] = collection('messages-projection-2n').find({ equal: { roomId } });
  // Both refused values stand in one message, a line for each, and the amount can still be read
  // there.
  expect(log?.fields).toMatchObject({ event: { text: expect.stringMatching(/off the list.*\n.*deleted.*900/) } });
});

test('whoever leaves takes nothing of the room along, nor stays responsible for it, even if its record is locked', async () => {
  // A ticked box in such a column locks the section that it lies in, here the one with the
  // responsible people. An ordinary edit would be refused there.
  const definition = { type: 'checkbox', isLockingSection: true };
  const lock = { name: 'Closed', index: 1, definition, containerKey: 'root' };
  const added = await call('owner', 'addSchemaColumn', { schemaId: 'pool-rooms', column: lock });
  // The key is given by the service, so the room can be made with the box ticked only after this
  // answer.
  const { columnKey = '' } = (added?.result ?? {}) as { columnKey?: string };
  const roomId = makeRoom({ memberIds: ['guest', 'mason'], values: { [columnKey]: true } });
  make.makeRecord({ id: 'leak', roomId, schemaId: 'defects' });
  // Taken before the message, so that the unread room can be seen to come and go again with the
  // guest.
  const before = unreadRoomsOf('guest') ?? 0;
  make.makeMessage({ roomId, senderId: 'mason' });
  expect(unreadRoomsOf('guest')).toBe(before + 1);

  expect(await call('guest', 'changeRoomUsers', { roomId, removedUserIds: ['guest'] })).toEqual({ status: 200 });
  expect(unreadRoomsOf('guest')).toBe(before);
  // The list of responsible people is empty, not missing, and the lock has not kept the guest in
  // it.
  expect(collection('rooms').get(roomId)?.fields).toMatchObject({
    visibleFor: ['mason', 'private'],
    record: { properties: { responsible: { value: [] } } },
  });
  // The record in the room follows as well: its readers are narrowed to mason by the time the call
  // has answered.
  expect(collection('modularFolders-projection-2n').get('leak')?.fields.userIds).toEqual(['mason']);
  expect(cardsOf(roomId).map(({ userId }) => userId)).not.toContain('guest');
});

test('a private room that the last colleague leaves to guests is there for the administrators', async () => {
  const roomId = makeRoom();
  const change = (who: string, users: object) => call(who, 'changeRoomUsers', { roomId, ...users });
  // The room is private and the owner isn't in it, so they can't add themselves yet.
  expect(await change('owner', { addedUserIds: ['owner'] })).toMatchObject({ status: 404 });
  expect(await change('mason', { removedUserIds: ['mason'] })).toEqual({ status: 200 });
  // With the external guest alone in the room, the card of the pool no longer passes for that of a
  // private room. This is what lets the owner in with the next call.
  expect(cardsOf(roomId)).toContainEqual(expect.objectContaining({ type: 'pool', isPoolCardForPrivateRoom: false }));
  // Somebody who has left the workspace since they were chosen keeps nobody else out.
  expect(await change('owner', { addedUserIds: ['owner', 'stranger'] })).toEqual({ status: 200 });
  // The stranger was passed over without an error, because the owner on the same list could be
  // added.
  expect(Object.keys(collection('rooms').get(roomId)?.fields.members ?? {}).sort()).toEqual(['guest', 'owner']);
});

test('a deleted room leaves nothing behind, and the room of everybody stays', async () => {
  const roomId = makeRoom();
  make.makeMessage({ roomId, senderId: 'mason' });
  make.makeRecord({ id: 'crack', roomId, schemaId: 'defects' });
  const countDocuments = () =>
    collection('modularFolderHistory-1n').find({ equal: { modularFolderId: 'crack' } }).length +
    (['roomCard-1n', 'userRooms', 'messages-projection-2n', 'modularFolders-projection-2n'] as const).reduce(
      (count, name) => count + collection(name).find({ equal: { roomId } }).length,
      0,
    );
  // Three cards, two views of members, one message, one record and one entry of its history.
  expect(countDocuments()).toBe(8);
  // Not found, since the room is private. Mason has to open it to the pool before the owner can
  // delete it.
  expect(await call('owner', 'deleteRoom', { roomId })).toMatchObject({ status: 404 });
  await call('mason', 'toggleRoomVisibility', { roomId, visibility: 'pool' });
  expect(await call('owner', 'deleteRoom', { roomId })).toEqual({ status: 200 });
  // So few documents go within the call itself; nothing is left for later turns.
  expect([countDocuments(), collection('rooms').get(roomId)]).toEqual([0, undefined]);

  const everyone = makeRoom({ type: 'everyone', visibility: 'pool' });
  // The owner holds the permission to delete, as the room before has shown, so it is the type that
  // is refused here.
  expect(await call('owner', 'deleteRoom', { roomId: everyone })).toMatchObject({ status: 403 });
  const hidden = await call('mason', 'toggleRoomVisibility', { roomId: everyone, visibility: 'private' });
  expect(hidden).toMatchObject({ status: 403 });
});

test('a deleted room takes the files of its records along, but for one that somebody has sent elsewhere', async () => {
  // The first is open to the pool, so that the owner may delete it. The other has to outlive it.
  const [roomId, elsewhere] = [makeRoom({ visibility: 'pool' }), makeRoom()];
  const pathOf = (name: string) => `rooms/${roomId}/${name}.jpg`;
  const makePhoto = async (name: string) => {
    await service.files.write(pathOf(name), Buffer.from(name));
    const downloadUrl = service.files.downloadUrl(pathOf(name));
    return make.makeAttachment('image', { original: { filename: 'photo.jpg', downloadUrl } });
  };
  const [takenOut, sentOn, present] = [
    await makePhoto('taken out'),
    await makePhoto('sent on'),
    await makePhoto('present'),
  ];
  make.makeRecord({ id: 'wall', roomId, schemaId: 'defects', values: { photos: [takenOut] } });
  // Replaces the photo from before, which from now on stands just in the history of the record.
  // Its file has to go all the same.
  make.editRecord({ id: 'wall', values: { photos: [sentOn, present] } });
  // The same file is now used in two rooms, which is what keeps it from being deleted with the
  // first.
  make.makeMessage({ roomId: elsewhere, type: 'image', attachment: sentOn });
  expect(await call('owner', 'deleteRoom', { roomId })).toEqual({ status: 200 });
  const names = ['taken out', 'sent on', 'present'];
  expect(names.filter((name) => service.files.exists(pathOf(name)))).toEqual(['sent on']);
});

test('a room of thousands of messages is gone at once, and emptied bit by bit, also by the next process', async () => {
  // In memory and apart from the service, so that the test alone decides when the emptying runs.
  const database = openDatabase(':memory:');
  const documents = typedDocuments(createDocumentStore(database));
  const { makeMessages, makePool, makeRoom, makeUser } = createMakers(documents);
  makePool({ id: 'acme' });
  makeUser({ id: 'ann', pools: { acme: 'standard' } });
  makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann'] });
  makeMessages(
    'site',
    Array.from({ length: 1500 }, () => ({ senderId: 'ann' })),
  );
  // Counts all messages of the database, as there is just one room in it.
  const countMessages = () => documents.collection('messages-projection-2n').find().length;
  const stores = { documents, files: service.files };
  const start = () => emptyDeletedRooms(stores, database.transaction);

  const end = start();
  const room = documents.collection('rooms').get('site');
  // The deletion removes the room and at most 200 of the things in it, so at least 1300 of the
  // 1500 messages are still there afterwards.
  database.transaction(() => room && deleteRoom({ ...stores, now: new Date() }, 'site', room.fields));
  expect(documents.collection('rooms').get('site')).toBeUndefined();
  expect(countMessages()).toBeGreaterThan(1000);
  // Gives the emptying a chance to run before it is stopped. More than 500 messages have to be
  // left, or there would be nothing to go on with.
  await setImmediate();
  end();
  expect(countMessages()).toBeGreaterThan(500);

  // Stands for the next process: it knows nothing of the first but what the database holds, and
  // finds the room in deletedRooms.
  const endNext = start();
  // The entry of the room disappears when nothing is left in it, so this waits for the end of the
  // work.
  await eventually(() => expect(documents.collection('deletedRooms').find()).toEqual([]));
  expect(countMessages()).toBe(0);
  endNext();
  database.close();
});

test('thousands of records and plans follow who is in their room bit by bit, also in the next process', async () => {
  const database = openDatabase(':memory:');
  const documents = typedDocuments(createDocumentStore(database));
  const made = createMakers(documents);
  made.makePool({ id: 'acme' });
  for (const id of ['ann', 'ben', 'cat']) made.makeUser({ id, pools: { acme: 'standard' } });
  made.makeSchema({ id: 'defects', poolId: 'acme' });
  made.makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann'] });
  // Without its id, the record can be stored again under 400 other ones.
  const { id: _, ...record } = made.makeRecord({ roomId: 'site', schemaId: 'defects' });
  const timespan = { start: new Date(), end: new Date() };
  // Cat is planned for a room they aren't in yet. Once they are, each of these plans has to say
  // so.
  const work = { poolId: 'acme', resourceId: 'acme@cat', userId: 'cat', roomId: 'site', hasAccessToRoom: false };
  database.transaction(() => {
    for (let at = 0; at < 400; at++) {
      documents.collection('modularFolders-projection-2n').set(`record-${at}`, record);
      made.makeAssignation({ ...work, timespan });
    }
  });
  const change = (members: Parameters<typeof changeRoomMembers>[2]) =>
    database.transaction(() => changeRoomMembers({ documents, now: new Date() }, 'site', members));
  // Finds what does not have the value yet, so an empty result means that everything has followed.
  const isNot = (field: string, value: boolean | string[]) =>
    ({ kind: 'field', field: [field], operator: '!=', value }) as const;
  // Judged by the state at the end, with ben and cat in the room and ann gone: 401 records and 400
  // plans can be outdated.
  const findOutdated = () => [
    ...documents.collection('modularFolders-projection-2n').find({ where: isNot('userIds', ['ben', 'cat']) }),
    ...documents.collection('planning-assignation-details-1n').find({ where: isNot('hasAccessToRoom', true) }),
  ];

  const end = showRoomsToContentsInTurns(documents, database.transaction);
  // The second change comes while the contents may still be following the first, so the work has
  // to end with the latest members and not with those it began with.
  change({ added: ['ben'] });
  await setImmediate();
  change({ added: ['cat'], removed: ['ann'] });
  await setImmediate();
  end();
  // More than half is still to be done when the first process ends. This shows that the work is
  // divided, and leaves enough for the next one.
  expect(findOutdated().length).toBeGreaterThan(400);

  // Starts without any new change to the room: what is left to do has to be found in
  // outdatedContents.
  const endNext = showRoomsToContentsInTurns(documents, database.transaction);
  await eventually(() => expect(documents.collection('outdatedContents').find()).toEqual([]));
  expect(findOutdated()).toEqual([]);
  endNext();
  database.close();
});

describe('the search in the home list', () => {
  // The search adds a text without accent or capital, which has to find the titles that have them.
  const defaults = { visibility: 'member', readingStatus: 'all', labelIds: [], showArchived: false };
  type Found = readonly { id: string; title: string; lastEventAt: string }[];
  // A refused call has no result and gives an empty list here. This is how the search of all rooms
  // by mason, who is no superadmin, comes out empty.
  const search = async (who: string, filters: object, more: object = {}) => {
    const payload = { poolId: 'pool', limit: 50, filters: { ...defaults, searchText: 'ecluse', ...filters }, ...more };
    return ((await call(who, 'getRoomCards', payload))?.result ?? []) as Found;
  };
  const titlesOf = (found: Found) => found.map(({ title }) => title);

  beforeAll(async () => {
    // Two rooms with the very same time, so that their ids decide which comes first. The cursor
    // must neither repeat one nor lose the other.
    const at = new Date();
    makeRoom({ title: 'Écluse 1', memberIds: ['mason'], createdAt: at });
    makeRoom({ title: 'écluse 2', memberIds: ['mason', 'guest'], createdAt: at, values: { labels: ['site'] } });
    // Neither this room nor the next has the guest as a member, and the guest may not see others'
    // rooms, so their search with "all" must leave both out.
    makeRoom({ title: 'Écluse 3', memberIds: ['owner'], visibility: 'pool' });
    makeRoom({ title: 'Écluse 4', memberIds: ['owner'], visibility: 'administrator' });
    const archived = makeRoom({ title: 'Écluse 5', memberIds: ['mason'], visibility: 'pool' });
    // Archived by mason for themselves alone: it is missing from their usual search and is the one
    // result when archived rooms are asked for.
    await call('mason', 'setArchive', { roomId: archived, isArchived: true });
  });

  test.each([
    ['mason', {}, ['écluse 2', 'Écluse 1']],
    ['mason', { labelIds: ['site', 'office'] }, ['écluse 2']],
    ['mason', { showArchived: true }, ['Écluse 5']],
    ['mason', { searchText: 'nothing' }, []],
    ['guest', { visibility: 'all' }, ['écluse 2']],
    ['mason', { visibility: 'superadmin' }, []],
  ])('%s finds with %j', async (who, filters, titles) => {
    expect(titlesOf(await search(who, filters))).toEqual(titles);
  });

  test('goes on where it stopped, and follows changes', async () => {
    const [first] = await search('mason', {}, { limit: 1 });
    // The whole card serves as the cursor: its id and time are used, and the rest is dropped.
    expect(titlesOf(await search('mason', {}, { startAfter: first }))).toEqual(['Écluse 1']);
    // The title doesn't match yet. The searches before have already put mason's cards in memory,
    // so the new name can be found only if that list follows the commits.
    const roomId = makeRoom({ title: 'Sluice', memberIds: ['mason'] });
    await call('mason', 'editRoomRecord', {
      roomId,
      properties: { title: { columnType: 'shortText', value: 'Écluse 6' } },
    });
    // Nothing stands before the first card: the new title has not lifted the room above it.
    expect(titlesOf(await search('mason', {}, { endBefore: first }))).toEqual([]);
    expect(titlesOf(await search('mason', {}))).toContain('Écluse 6');
  });
});
