import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Caller, signIn } from '../../testing/caller';
import { typedDocuments } from '../documents/typedDocuments';
import { createMakers } from '../makers';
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
  const ask = (caller: Caller) =>
    caller.call('v69-createFolderUploadPaths', { roomId: 'site', filenames: ['a.jpg', 'b.pdf', 'a.jpg'] });
  expect(await ask(stranger)).toMatchObject({ status: 404 });
  const targets = (await ask(ann)).result as { storagePath: string; uploadUrl: string }[];
  expect(targets.map(({ storagePath }) => storagePath.split('/').at(-1))).toEqual(['a.jpg', 'b.pdf', 'a.jpg']);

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
  expect(await send(guest)).toMatchObject({ status: 404 });
  expect(await send(ann)).toMatchObject({ status: 200 });
});

test("nobody puts files into another person's space", async () => {
  const ask = (caller: Caller) =>
    caller.call('v69-createUserSpaceUploadPath', { userId: 'ann', filename: 'sketch.png' });
  expect(await ask(stranger)).toMatchObject({ status: 403 });
  expect(await ask(ann)).toMatchObject({
    status: 200,
    result: { storagePath: expect.stringMatching(/^users\/ann\//) },
  });
});
