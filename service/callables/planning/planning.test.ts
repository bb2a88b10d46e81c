/*
 * Starts one service on a temporary folder and drives it with calls from several signed-in people,
 * to check what the planning shows for an assignation and who may plan. Calls make the changes;
 * the effects are mostly read straight from the service's documents. All tests share that service
 * and run in order, so what one leaves behind stays for the next: the first test makes mason a
 * member of quay and deletes yard.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Caller, signIn } from '../../../testing/caller';
import { createReadAccess } from '../../access';
import { typedDocuments } from '../../documents/typedDocuments';
import { createMakers } from '../../makers';
import { type Service, startService } from '../../service';

const dataFolder = mkdtempSync(join(tmpdir(), 'planning-'));
let service: Service;
const callers: Record<string, Caller> = {};

/**
 * Gives the bare status for anything but 200, so a test can compare a refusal with a number such
 * as 409. Somebody who was never signed in has no caller and yields undefined.
 */
const call = async (who: string, name: string, payload: object) => {
  const answer = await callers[who]?.call(`v69-${name}`, payload);
  return answer?.status === 200 ? answer.result : answer?.status;
};
const ask = (name: string, payload: object) => call('office', name, payload);
const read = (path: string) => service.documents.get(path)?.fields;
const readAssignation = (id: string) => read(`planning-assignation-details-1n/${id}`);

const place = { coords: { latitude: 50.6, longitude: 3.1 }, address: { description: 'Quay 3' } };
/**
 * Work has to lie ahead for changes to its room to reach it; the test with the dates of 2020
 * relies on that difference.
 */
const tomorrow = Date.now() + 24 * 3_600_000;
const shift = { start: new Date(tomorrow).toISOString(), end: new Date(tomorrow + 3_600_000).toISOString() };
const mason = { resourceId: 'pool@mason', ...shift };

/**
 * A refused call comes back from `ask` as a number, which has no `assignationId`. The id is then
 * undefined, and the failure shows only where the test reads the assignation.
 */
async function plan(name: string, payload: object): Promise<string> {
  const { assignationId } = (await ask(name, payload)) as { assignationId: string };
  return assignationId;
}

beforeAll(async () => {
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  const make = createMakers(typedDocuments(service.documents));
  make.makePool({ id: 'pool' });
  make.makePool({ id: 'elsewhere' });
  make.makeUser({ id: 'office', pools: { pool: 'administrator' } });
  make.makeUser({ id: 'chief', pools: { pool: 'administrator' } });
  make.makeUser({ id: 'mason', pools: { pool: 'standard' } });
  make.makeUser({ id: 'clerk', pools: { pool: 'standard' } });
  make.makeUser({ id: 'guest', pools: { pool: 'external' } });
  make.makeUser({ id: 'rival', pools: { elsewhere: 'owner' } });
  // Only office is a member of these rooms. Mason starts outside, which is why his first
  // assignation has `hasAccessToRoom: false`.
  for (const id of ['quay', 'yard']) {
    make.makeRoom({ id, poolId: 'pool', title: id, memberIds: ['office'], values: { geolocation: place } });
  }
  // Office is a member here without any role in the pool elsewhere, so the last test can show that
  // seeing a room is not enough to plan its work.
  make.makeRoom({ id: 'secret', poolId: 'elsewhere', memberIds: ['office', 'rival'] });
  // Chief and clerk get no caller: they exist only as users whose right to read is worked out in
  // `findReaders`.
  for (const userId of ['office', 'mason', 'guest', 'rival']) {
    service.identity.createAccount({ userId });
    callers[userId] = await signIn(service.url, service.identity.createCustomToken(userId));
  }
});
afterAll(async () => {
  // The service has to stop before the folder it was started on is removed.
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

test('work in a room shows its name, its place and whether one may enter, as they are now', async () => {
  const id = await plan('createAssignationFromRoom', { ...mason, roomId: 'quay' });
  expect(readAssignation(id)).toMatchObject({
    userId: 'mason',
    activityName: 'quay',
    geolocation: place,
    hasAccessToRoom: false,
    timespan: { start: new Date(shift.start) },
  });
  // The colour is set on the activity, not on the assignation. A second assignation from the same
  // room gets the same `activityId` and so comes out in the new colour.
  await ask('editActivityColor', { activityId: readAssignation(id)?.activityId, color: '#863B10' });
  const next = await plan('createAssignationFromRoom', { ...mason, roomId: 'quay' });
  expect(readAssignation(next)).toMatchObject({ activityId: readAssignation(id)?.activityId, color: '#863B10' });

  await ask('changeRoomUsers', { roomId: 'quay', addedUserIds: ['mason'] });
  expect(readAssignation(id)).toMatchObject({ hasAccessToRoom: true });
  // This call answers with the time of the change, which must be the `updatedAt` that the document
  // carries.
  const movedAt = await ask('editAssignationRoom', { assignationId: id, roomId: 'yard' });
  expect(readAssignation(id)).toMatchObject({
    roomId: 'yard',
    activityName: 'yard',
    hasAccessToRoom: false,
    updatedAt: new Date(String(movedAt)),
  });
  // Deleting the room takes the link away but leaves the name, so the planning can still say what
  // the work was.
  await ask('deleteRoom', { roomId: 'yard' });
  expect(readAssignation(id)).toMatchObject({ activityName: 'yard' });
  expect(readAssignation(id)?.roomId).toBeUndefined();
});

test('work in a room that is gone names it to nobody who never saw it', async () => {
  for (const visibility of ['private', 'administrator', 'pool'] as const) {
    const recordProperties = { title: { columnType: 'shortText', value: `The ${visibility} one` } };
    const roomId = await ask('createRoomFromRecord', { poolId: 'pool', members: ['office'], recordProperties });
    await ask('toggleRoomVisibility', { roomId, visibility });
    const path = `planning-assignation-details-1n/${await plan('createAssignationFromRoom', { ...mason, roomId })}`;
    // Makes a new read access at each look, so the second list follows from the documents as they
    // stand after the deletion.
    const findReaders = () => {
      const document = service.documents.get(path);
      const access = createReadAccess(service.documents);
      const people = ['office', 'chief', 'mason', 'clerk', 'rival'];
      return people.filter((userId) => document && access.mayRead({ userId }, document));
    };
    // Has to be taken while the room still exists, as it is the measure for the list after the
    // deletion.
    const readers = findReaders();
    await ask('deleteRoom', { roomId });
    expect(read(path)).toMatchObject({ activityName: `The ${visibility} one` });
    // The visibility stands on both sides only so that a failure tells which of the three rounds
    // it came from.
    expect([visibility, findReaders()]).toEqual([visibility, readers]);
  }
});

test('work of last week that is planned anew shows its room as it is now', async () => {
  const past = { start: '2020-01-01T08:00:00Z', end: '2020-01-01T17:00:00Z' };
  const id = await plan('createAssignationFromRoom', { ...mason, ...past, roomId: 'quay' });
  // The work is over, so the new emoji must not reach it. Moving it to tomorrow has to fetch the
  // room's present state, though the room itself does not change again.
  await ask('setRoomEmoji', { roomId: 'quay', emoji: '🎓' });
  expect(readAssignation(id)).not.toMatchObject({ emoji: '🎓' });
  await ask('editAssignationTimespan', { assignationId: id, ...shift });
  expect(readAssignation(id)).toMatchObject({ emoji: '🎓' });
});

test('a new role and a new name show in the planning', async () => {
  // With this visibility the role alone decides: guest is never added to the room, is kept out as
  // external and gets in once the role is `std`.
  await ask('toggleRoomVisibility', { roomId: 'quay', visibility: 'pool' });
  const id = await plan('createAssignationFromRoom', { ...mason, resourceId: 'pool@guest', roomId: 'quay' });
  expect(readAssignation(id)).toMatchObject({ userId: 'guest', hasAccessToRoom: false });
  await ask('assignRole', { poolId: 'pool', memberId: 'guest', roleId: 'std' });
  expect(readAssignation(id)).toMatchObject({ hasAccessToRoom: true });
  await call('guest', 'createUser', { firstName: 'Gus', lastName: 'Moreau' });
  expect(read('planning-read-resource-1n/pool@guest')).toMatchObject({ name: 'Gus Moreau' });
});

test('what has a name of its own is changed wherever it is planned, what belongs to a room or a member is not', async () => {
  // The id of the assignation serves as `activityId` in the next call too: an activity with a name
  // of its own shares its id with the assignation made along with it.
  const training = await plan('createNamedActivity', { ...mason, name: 'Training', emoji: '🎓' });
  await ask('editNamedActivityName', { activityId: training, name: 'First aid' });
  // Start and end are the same moment, so this also shows that a timespan without length is
  // accepted.
  const later = { start: shift.end, end: shift.end };
  await ask('editAssignationTimespan', { assignationId: training, ...later });
  expect(readAssignation(training)).toMatchObject({
    activityName: 'First aid',
    color: '#F1CB46',
    timespan: { start: new Date(shift.end) },
  });
  await ask('deleteAssignation', { assignationId: training });
  expect(readAssignation(training)).toBeUndefined();

  const work = readAssignation(await plan('createAssignationFromRoom', { ...mason, roomId: 'quay' }));
  // The name comes from the room here, and from the member in the next call, so both answer 409
  // instead of taking a second name.
  expect(await ask('editNamedActivityName', { activityId: work?.activityId, name: 'Other' })).toBe(409);
  expect(await ask('editNamedResourceName', { resourceId: 'pool@mason', name: 'Other' })).toBe(409);
  const van = String(await ask('createNamedResource', { poolId: 'pool', name: 'Van', icon: 'truck' }));
  // An archived resource keeps its document, with name and icon, and is only marked.
  await ask('archiveNamedResource', { resourceId: van, archived: true });
  expect(read(`planning-read-resource-1n/${van}`)).toMatchObject({ name: 'Van', icon: 'truck', archived: true });
});

test('only those who run the workspace plan, and only for its own people and rooms', async () => {
  const id = await plan('createNamedActivity', { ...mason, name: 'Training', emoji: '🎓' });
  // Mason belongs to the pool but has only the standard role; rival is an owner, but of another
  // pool. Neither may be enough.
  for (const who of ['mason', 'rival']) {
    // The calls run side by side. Their order does not matter, as each has to be refused and so
    // changes nothing for the others.
    const answers = [
      call(who, 'createNamedResource', { poolId: 'pool', name: 'Van', icon: 'truck' }),
      call(who, 'createNamedActivity', { ...mason, name: 'Party', emoji: '🎉' }),
      call(who, 'editAssignationTimespan', { assignationId: id, ...shift }),
      call(who, 'editActivityColor', { activityId: id, color: '#863B10' }),
      call(who, 'enableResource', { resourceId: 'pool@mason', enabled: false }),
      call(who, 'deleteAssignation', { assignationId: id }),
    ];
    expect(await Promise.all(answers)).toEqual(answers.map(() => 403));
  }
  expect(await ask('createAssignationFromRoom', { ...mason, roomId: 'secret' })).toBe(404);
});
