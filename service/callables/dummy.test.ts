/*
 * Starts a service on a port picked by the system, with a temporary folder for its data, and
 * drives the calls on the `dummy` collection over HTTP as the signed-in user `ann`. Answers are
 * compared with what the service holds, which is read straight from `service.documents` in the
 * same process. The service, the caller and the request counter are shared by the tests, so
 * documents stay from one test to the next and the tests work with ids they have just made.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import sharp from 'sharp';
import { type Caller, signIn } from '../../testing/caller';
import { typedDocuments } from '../documents/typedDocuments';
import { type Service, startService } from '../service';

const dataFolder = mkdtempSync(join(tmpdir(), 'sample-'));
let service: Service;
let ann: Caller;
/**
 * Goes on counting from test to test. Creating and attaching run once per request id, so an id
 * that came up again would not count as a new task.
 */
let requests = 0;

const dummies = () => typedDocuments(service.documents).collection('dummy');
/** Does what a client's queue does: every task has an id of its own. */
const call = async (name: string, payload: object) => {
  requests += 1;
  // The payload is spread last, so a `requestId` in it would replace the counted one.
  return ann.call(name, { requestId: `request-${requests}`, ...payload });
};
const create = async (name: string) => ((await call('dummy-createDummy', { name })).result as { id: string }).id;

beforeAll(async () => {
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder, versionLimits: { android: '2.0.0' } });
  service.identity.createAccount({ userId: 'ann' });
  ann = await signIn(service.url, service.identity.createCustomToken('ann'));
});
afterAll(async () => {
  // The service is closed before its folder goes, so that it no longer works with files that are
  // being removed.
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

test('the document carries the answered time, by which the client knows its change again', async () => {
  // The awaits in the array run one after the other: `first` is stored before `second` is asked
  // for.
  const [first, second] = [await create('First'), await create('Second')];
  const renamed = await call('dummy-renameDummy', { id: first, name: 'Renamed' });
  expect(dummies().get(first)?.fields).toEqual({ name: 'Renamed', files: [], updatedAt: expect.any(Date) });
  // A date travels as ISO text, so the stored `Date` is turned into text before the two are
  // compared.
  expect(renamed.result).toEqual({ updatedAt: dummies().get(first)?.fields.updatedAt.toISOString() });

  const names = [
    { id: first, name: 'One' },
    { id: second, name: 'Two' },
  ];
  expect(await call('dummy-renameManyDummy', { names })).toMatchObject({ status: 200 });
  // The first entry is fine and is renamed before `gone` is met. That both names stay `One` and
  // `Two` shows that a refused call leaves none of its writes behind.
  const refused = await call('dummy-renameManyDummy', {
    names: [
      { id: first, name: 'Lost' },
      { id: 'gone', name: 'x' },
    ],
  });
  expect(refused).toMatchObject({ status: 404, error: { details: { code: 'NotFound' } } });
  expect([first, second].map((id) => dummies().get(id)?.fields.name)).toEqual(['One', 'Two']);

  // The second round deletes what is already gone and has to get the same answer as the first.
  for (let time = 1; time <= 2; time += 1) {
    expect(await call('dummy-deleteDummy', { id: first })).toEqual({ status: 200 });
  }
  expect(dummies().get(first)).toBeUndefined();
});

test('files go to their upload addresses and are then attached in order', async () => {
  const dummyId = await create('With files');
  // Orientation 6 means that the picture is shown after a quarter turn. The 30 by 20 pixels stored
  // here are therefore expected as width 20 and height 30 below.
  const turnedPhoto = await sharp({ create: { width: 30, height: 20, channels: 3, background: 'red' } })
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toBuffer();
  // A `Map` keeps the order of insertion, so names, upload targets and contents can be paired by
  // index further down.
  const contents = new Map<string, Buffer>([
    ['photo.jpg', turnedPhoto],
    ['broken.png', Buffer.from('no picture')],
    ['plan.pdf', Buffer.from('%PDF')],
  ]);
  const attachments = [...contents.keys()].map((filename) => ({ filename }));
  const targets = (await call('dummy-createDummyFileUploadPath', { dummyId, attachments })).result as {
    storagePath: string;
    uploadUrl: string;
  }[];
  const uploaded = targets.map(({ storagePath }, index) => ({ storagePath, ...attachments[index] }));
  // The same attachments are refused here, as nothing has been sent to their addresses yet, and
  // accepted once the uploads below are done.
  expect(await call('dummy-attachFileDummy', { dummyId, attachments: uploaded })).toMatchObject({ status: 404 });

  for (const [index, content] of [...contents.values()].entries()) {
    await fetch(targets[index]?.uploadUrl ?? '', { method: 'PUT', body: new Uint8Array(content) });
  }
  const attached = await call('dummy-attachFileDummy', { dummyId, attachments: uploaded });
  const { files = [], updatedAt } = dummies().get(dummyId)?.fields ?? {};
  expect(attached.result).toEqual({ updatedAt: updatedAt?.toISOString() });
  // The files and their document carry one time, that of the call that attached them.
  const common = { id: expect.any(String), senderUserId: 'ann', createdAt: updatedAt };
  const downloadUrl = expect.stringContaining(service.url);
  expect(files).toEqual([
    { ...common, type: 'image', original: { filename: 'photo.jpg', downloadUrl, size: { width: 20, height: 30 } } },
    { ...common, type: 'image', original: { filename: 'broken.png', downloadUrl } },
    { ...common, type: 'document', original: { filename: 'plan.pdf', downloadUrl } },
  ]);
  const photo = await fetch(files[0]?.original.downloadUrl ?? '');
  expect(Buffer.from(await photo.arrayBuffer()).equals(turnedPhoto)).toBe(true);

  const other = await create('Without files');
  // These files do exist, but they were uploaded for `dummyId`. Under the id of another document
  // their paths are not found.
  expect(await call('dummy-attachFileDummy', { dummyId: other, attachments: uploaded })).toMatchObject({ status: 404 });
});

test('an id can not lead to another document', async () => {
  // Put after `dummy/`, the id `a/inner/b` would give just this path. The slashes have to be
  // refused with the payload, before a document is looked up.
  service.documents.set('dummy/a/inner/b', { name: 'Inner' });
  expect(await call('dummy-deleteDummy', { id: 'a/inner/b' })).toMatchObject({ status: 400 });
  expect(service.documents.get('dummy/a/inner/b')).toBeDefined();
});

test('the version check answers the limits that are set', async () => {
  // Goes through `ann.call` itself, so no `requestId` is added to this payload.
  expect(await ann.call('versioncheck-getLimitVersion', { platform: 'android', version: '1.0.0' })).toEqual({
    status: 200,
    result: { versionLimitAndroid: '2.0.0' },
  });
});
