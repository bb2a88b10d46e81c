/*
 * Checks how soon, and from what, the home list fills when the app starts. Each test gets its own
 * back end and network from `beforeEach`, then calls `prepare`, which writes the documents and
 * creates the phone. That order matters, since the phone needs the running network, and
 * `afterEach` needs a phone to end.
 */
import { join } from 'node:path';
import { type BackEnd, startBackEnd } from '../backEnd';
import { callAs } from '../caller';
import { eventually } from '../eventually';
import { type Make, makeDocuments } from '../makeDocuments';
import { type Network, startNetwork } from '../network';
import { bundleApp, createPhone, type Phone } from '../phone';

let backEnd: BackEnd;
let network: Network;
let phone: Phone<typeof import('./homeApp')>;

/**
 * Bundled once for both tests; only the phones that run it are new.
 */
const app = bundleApp(join(__dirname, 'homeApp.ts'));

/**
 * The pool and ann are made before the test's own documents, which refer to both by id.
 */
async function prepare(make: Make): Promise<void> {
  await makeDocuments(backEnd, (makers, documents) => {
    makers.makePool({ id: 'bridge' });
    makers.makeUser({ id: 'ann', pools: { bridge: 'standard' } });
    make(makers, documents);
  });
  await backEnd.createAccount({ userId: 'ann' });
  phone = await createPhone(app, network, 'home of ann', { keepsDocuments: true });
}

beforeEach(async () => {
  backEnd = await startBackEnd();
  network = await startNetwork(backEnd.url);
});
afterEach(async () => {
  phone.end();
  await network.stop();
  await backEnd.stop();
});

const untilListed = (pinnedIds: readonly string[], otherIds: readonly string[]) =>
  eventually(() => expect([phone.app.getPinnedIds(), phone.app.getOtherIds()]).toEqual([pinnedIds, otherIds]), 30_000);

test('on a slow network the first rooms of a large workspace wait neither for all its members nor for all its forms', async () => {
  await prepare(({ makeUser, makeSchema, makeRoom }) => {
    for (let count = 0; count < 300; count += 1) makeUser({ id: `member-${count}`, pools: { bridge: 'standard' } });
    for (let count = 0; count < 50; count += 1) makeSchema({ id: `form-${count}`, poolId: 'bridge' });
    makeRoom({ id: 'site', poolId: 'bridge', memberIds: ['ann'] });
  });
  // Set before signing in, so that the slow network applies to everything the first start loads.
  network.limitSpeed(100_000);
  await phone.app.signIn(await backEnd.customToken('ann'));
  await untilListed([], ['site']);
  // Read as soon as the room is listed, so it tells how much had to pass before that, not how much
  // the app loads in the end.
  expect(network.passedBytes).toBeLessThan(50_000);
}, 60_000);

test('a room that was just pinned is there after a restart without network', async () => {
  await prepare(({ makeRoom }) => {
    for (const id of ['one', 'two', 'three']) makeRoom({ id, poolId: 'bridge', memberIds: ['ann'] });
  });
  await phone.app.signIn(await backEnd.customToken('ann'));
  await untilListed([], ['three', 'two', 'one']);
  phone.app.pin('two');
  // Waits until the phone's own pin is stored before the next one is made elsewhere. That gives
  // `one` the later pin, which is why it's expected ahead of `two`.
  await eventually(async () => expect(await backEnd.read('roomCard-1n/two@ann')).toMatchObject({ pinned: true }));
  // Once the phone has heard of a later change, it has heard of its own.
  await callAs(backEnd, 'ann', 'pinRoom', { roomId: 'one', poolId: 'bridge' });
  await untilListed(['one', 'two'], ['three']);

  await phone.restartApp();
  network.cut();
  // Opens home without signing in again and with the network already cut, so the subscriptions
  // have to be served from what the phone kept.
  await phone.app.openHome();
  await untilListed(['one', 'two'], ['three']);
}, 60_000);
