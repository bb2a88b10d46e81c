/*
 * Uploads through a real back end, reached by way of a network that the tests can cut and restore.
 * The setup runs in a fixed order: servers first, then the environment, then the app's modules,
 * then the sign-in as `ann`. The tests share that session and one small file.
 */
import 'fake-indexeddb/auto';
import { type BackEnd, startBackEnd } from '../../../testing/backEnd';
import { type Network, startNetwork } from '../../../testing/network';

let backEnd: BackEnd;
let network: Network;
let fileUpload: typeof import('.').fileUpload;
const file = { filename: 'Sketch.png', path: '' };

beforeAll(async () => {
  backEnd = await startBackEnd();
  network = await startNetwork(backEnd.url);
  // The network needs the back end's address to start, and the back end needs the network's
  // address afterwards, so that the upload addresses it gives out lead through the network and can
  // be cut off.
  await backEnd.restart({ publicUrl: network.url });
  await backEnd.createAccount({ userId: 'ann' });

  // Set before the modules are loaded with `require`. A static import would run ahead of this,
  // when the address is not known yet.
  process.env.EXPO_PUBLIC_BACK_END = network.url;
  const { identity }: typeof import('platform/identity') = require('platform/identity');
  const { files }: typeof import('platform/files') = require('platform/files');
  ({ fileUpload } = require('.'));
  await identity.signInWithCustomToken(await backEnd.customToken('ann'));
  file.path = `${files.documentsDirectory}sketch.png`;
  await files.writeText(file.path, 'picture');
}, 30_000);
afterAll(async () => {
  await network.stop();
  await backEnd.stop();
});

test("a file in the user's space is named by where it is stored", async () => {
  const reference = { filename: 'Sketch.png', storagePath: expect.stringMatching(/^users\/ann\/.+\/Sketch\.png$/) };
  expect(await fileUpload.uploadToUserSpace(file, 'ann')).toEqual(reference);
  // The session belongs to `ann`, so the back end refuses a place in the space of `bob`.
  await expect(fileUpload.uploadToUserSpace(file, 'bob')).rejects.toMatchObject({ name: 'HttpError', status: 403 });
});

test('a copy that is made anew goes on where the one before it broke off', async () => {
  const { files }: typeof import('platform/files') = require('platform/files');
  const { givesResult }: typeof import('../backend/api/answers') = require('../backend/api/answers');
  const createTarget = givesResult('createUserSpaceUploadPath');
  // Each call writes another file and asks for another target. Only `madeFrom` is the same, and it
  // is what ties the second upload to the first.
  async function send(name: string, onProgress: (share: number) => void) {
    const path = `${files.documentsDirectory}${name}`;
    await files.writeText(path, 'x'.repeat(5_000_000));
    const { uploadUrl } = await createTarget({ userId: 'ann', filename: 'Crack.jpg' });
    await files.upload(path, uploadUrl, { madeFrom: 'photo', onProgress });
  }
  await expect(send('first.jpg', (share) => share > 0 && network.cut())).rejects.toMatchObject({ kind: 'network' });
  network.restore();
  const shares: number[] = [];
  await send('second.jpg', (share) => shares.push(share));
  // One report, at about 0.84: some 4.2 million of the 5,000,000 bytes already count as sent when
  // the second upload first speaks.
  expect(shares).toEqual([expect.closeTo(0.84)]);
});

test('an upload fails as a call does, and does not tell the key to the file', async () => {
  const target = { storagePath: 'a.png', uploadUrl: `${network.url}/storage/a.png?signature=made-up` };
  await expect(fileUpload.upload({ file, ...target })).rejects.toMatchObject({ name: 'HttpError', status: 403 });
  network.cut();
  // The expected path has no query, so the signature must not show up in the error.
  const path = `${network.url}/storage/a.png`;
  await expect(fileUpload.upload({ file, ...target })).rejects.toMatchObject({ name: 'NetworkError', path });
});
