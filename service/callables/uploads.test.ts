/*
 * Follows files from the request for an upload address, through the upload itself, to the message,
 * directory or record that uses them. Three users differ in what they can reach: ann belongs to
 * both rooms, guest only to site, and stranger to no pool. The tests share one service and its
 * data, so the last one relies on nothing else having posted in the room yard.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import sharp from 'sharp';
import { type Caller, signIn } from '../../testing/caller';
import { typedDocuments } from '../documents/typedDocuments';
import { column, createMakers, titleColumn } from '../makers';
import { type Service, startService } from '../service';

const dataFolder = mkdtempSync(join(tmpdir(), 'uploads-'));
let service: Service;
let ann: Caller;
let guest: Caller;
let stranger: Caller;

beforeAll(async () => {
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  const make = createMakers(typedDocuments(service.documents));
  make.makePool({ id: 'pool' });
  make.makeUser({ id: 'ann', pools: { pool: 'standard' } });
  make.makeUser({ id: 'guest', pools: { pool: 'external' } });
  make.makeUser({ id: 'stranger' });
  make.makeRoom({ id: 'site', poolId: 'pool', memberIds: ['ann', 'guest'] });
  make.makeRoom({ id: 'yard', poolId: 'pool', memberIds: ['ann'] });
  make.makeDirectory({ id: 'photos', roomId: 'yard' });
  const elements = [titleColumn(), column('photos', 'Photos', { type: 'attachment', mode: 'gallery' })];
  make.makeSchema({ id: 'snags', poolId: 'pool', elements });
  make.makeRecord({ id: 'crack', schemaId: 'snags', roomId: 'yard' });
  // Creates the account and exchanges a custom token for a caller that is signed in as this user.
  const enter = (userId: string) => {
    service.identity.createAccount({ userId });
    return signIn(service.url, service.identity.createCustomToken(userId));
  };
  ann = await enter('ann');
  guest = await enter('guest');
  stranger = await enter('stranger');
});
afterAll(async () => {
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

test('every file of a room gets an address of its own, from those who see the room', async () => {
  // The name a.jpg is asked for twice on purpose, to show that equal names do not share an
  // address.
  const ask = (caller: Caller) =>
    caller.call('v69-createFolderUploadPaths', { roomId: 'site', filenames: ['a.jpg', 'b.pdf', 'a.jpg'] });
  expect(await ask(stranger)).toMatchObject({ status: 404 });
  const targets = (await ask(ann)).result as { storagePath: string; uploadUrl: string }[];
  // The last segment of the path keeps the file name as given, so what tells the two a.jpg apart
  // must lie before it.
  expect(targets.map(({ storagePath }) => storagePath.split('/').at(-1))).toEqual(['a.jpg', 'b.pdf', 'a.jpg']);

  // Each body is the position of its target. If both a.jpg had one address, the later upload would
  // replace the earlier and 0 could not be read back.
  for (const [index, { uploadUrl }] of targets.entries()) await fetch(uploadUrl, { method: 'PUT', body: `${index}` });
  const contents = targets.map(({ storagePath }) => service.files.read(storagePath));
  expect((await Promise.all(contents)).map(String)).toEqual(['0', '1', '2']);
});

test('nobody sends a file of somebody else as their own, with which it would go', async () => {
  const { result } = await ann.call('v69-createFolderUploadPaths', { roomId: 'site', filenames: ['wall.jpg'] });
  const [{ storagePath, uploadUrl }] = result as [{ storagePath: string; uploadUrl: string }];
  await fetch(uploadUrl, { method: 'PUT', body: 'wall' });
  const content = { filename: 'wall.jpg', storagePath, optimisticId: 'wall' };
  const send = (caller: Caller) => caller.call('v69-addFileMessageAtomically', { roomId: 'site', content });
  // The guest is a member of this room, so the refusal is due to the file, which ann uploaded.
  // Trying this first also shows that the failed attempt does not keep ann from sending it.
  expect(await send(guest)).toMatchObject({ status: 404 });
  expect(await send(ann)).toMatchObject({ status: 200 });
});

test("nobody puts files into another person's space", async () => {
  const ask = (caller: Caller) =>
    caller.call('v69-createUserSpaceUploadPath', { userId: 'ann', filename: 'sketch.png' });
  expect(await ask(stranger)).toMatchObject({ status: 403 });
  // The path begins with the id of the user whose space it is.
  expect(await ask(ann)).toMatchObject({
    status: 200,
    result: { storagePath: expect.stringMatching(/^users\/ann\//) },
  });
});

test('wherever a photo goes, it is where it was taken: as the phone says, or else as the camera has noted', async () => {
  // EXIF holds degrees, minutes and seconds as fractions: 48 + 30/60 is 48.5 north, and 2 + 15/60
  // is 2.25 west, which makes the longitude negative.
  const GPS = { GPSLatitudeRef: 'N', GPSLatitude: '48/1 30/1 0/1', GPSLongitudeRef: 'W', GPSLongitude: '2/1 15/1 0/1' };
  // sharp takes the GPS tags under the name IFD3.
  const photo = await sharp({ create: { width: 30, height: 20, channels: 3, background: 'red' } })
    .withExif({ IFD3: GPS })
    .jpeg()
    .toBuffer();
  const noted = { latitude: 48.5, longitude: -2.25 };
  const told = { latitude: 45, longitude: 4 };
  // Uploads the same photo twice and gives coordinates only to the second, so each way of sending
  // is tried once with the camera's place and once with the phone's.
  const upload = async (name: string) => {
    const { result } = await ann.call('v69-createFolderUploadPaths', { roomId: 'yard', filenames: [name, name] });
    const targets = result as { storagePath: string; uploadUrl: string }[];
    for (const { uploadUrl } of targets) await fetch(uploadUrl, { method: 'PUT', body: new Uint8Array(photo) });
    return targets.map(({ storagePath }, at) => ({ filename: name, storagePath, ...(at === 1 && { coords: told }) }));
  };
  const send = async (name: string, payload: object) =>
    expect(await ann.call(`v69-${name}`, payload)).toMatchObject({ status: 200 });

  for (const [at, file] of (await upload('sent.jpg')).entries()) {
    await send('addFileMessageAtomically', { roomId: 'yard', content: { ...file, optimisticId: `sent ${at}` } });
  }
  // JSON.stringify drops coords when it is undefined, so the first form carries no place at all.
  for (const [at, coords] of [undefined, told].entries()) {
    const form = new FormData();
    form.append('data', JSON.stringify({ roomId: 'yard', optimisticId: `small ${at}`, coords }));
    form.append('small.jpg', new Blob([new Uint8Array(photo)]), 'small.jpg');
    await send('sendOneshotImage', form);
  }
  const files = await upload('filed.jpg');
  await send('addDirectoryFiles', { requestId: 'filed', roomId: 'yard', directoryId: 'photos', files });
  const attachments = await upload('recorded.jpg');
  await send('addModularFolderAttachments', { requestId: 'recorded', folderId: 'crack', attachments });

  const { collection } = typedDocuments(service.documents);
  // Oldest first, so that the messages come in the order in which they were sent above.
  const orderBy = [{ field: ['createdAt'], descending: false }];
  const photos = collection('messages-projection-2n').find({ equal: { roomId: 'yard' }, orderBy });
  const places = [noted, told].map((coords) => ({ geolocation: { coords } }));
  // Three pairs, each with the noted place before the told one: two sent messages, two oneshot
  // images and two directory files. The lengths must match as well, so the attachments of the
  // record may not appear as messages.
  const inRoom = [...places, ...places, ...places].map((attachment) => ({ fields: { attachment } }));
  expect(photos).toMatchObject(inRoom);
  const record = collection('modularFolders-projection-2n').get('crack');
  // The record keeps both attachments in the order given, under the key of its photos column.
  expect(record?.fields.properties.photos).toMatchObject({ value: places });
});
