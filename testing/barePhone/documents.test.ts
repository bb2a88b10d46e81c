/*
 * Checks what a phone keeps of its documents through restarts, lost network, sudden ends, damage
 * and lack of room. App processes run one at a time on one phone folder, against a real back end
 * behind a network that can be cut. Folder and collection carry over from test to test, so the
 * later ones compare with what the back end holds at that time.
 */
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { type BackEnd, startBackEnd } from '../backEnd';
import { eventually } from '../eventually';
import { type Network, startNetwork } from '../network';
import { createBarePhone } from '.';
import { openSqlite } from './sqlite';

let backEnd: BackEnd;
let network: Network;
let phone: ReturnType<typeof createBarePhone>;
type App = ReturnType<typeof phone.startApp>;

/**
 * Starting at 1000 gives each number four digits, so "Drill 1000" to "Drill 1199" sort as text in
 * the order of their numbers.
 */
const names = Array.from({ length: 200 }, (_, number) => `Drill ${1000 + number}`);
/**
 * Kind and price satisfy the filters of the app's watch. The name is also the document's id, which
 * lets listStored stand for the names that an app should see.
 */
const write = (name: string) =>
  backEnd.write(`dummy/${name}`, { name, kind: 'drill', price: 10, text: 'x'.repeat(500) });
const listStored = async () => (await backEnd.readAll('dummy')).map(({ id }) => id).sort();

beforeAll(async () => {
  backEnd = await startBackEnd();
  network = await startNetwork(backEnd.url);
  phone = createBarePhone(network.url);
  for (const userId of ['ann', 'ben']) await backEnd.createAccount({ userId });
  for (const name of names) await write(name);
});
afterAll(async () => {
  await phone.remove();
  await network.stop();
  await backEnd.stop();
});

const untilSeen = (app: App, names: readonly string[], isConfirmed: boolean) =>
  eventually(() => expect(app.seen).toEqual({ names, isConfirmed }), 20_000);

test('a phone shows without network what it knew, asks then for the changes alone, and forgets all with the sign-out', async () => {
  const first = phone.startApp();
  first.tell('signIn', await backEnd.customToken('ann'));
  first.tell('watch');
  await untilSeen(first, names, true);
  await first.end();

  network.cut();
  const second = phone.startApp();
  second.tell('watch');
  // Nobody signed in on this start: the sign-in and the names both come from what the first app
  // left on the phone.
  await untilSeen(second, names, false);

  // Test writes go to the back end directly, not through the cut network, so the second app can't
  // hear of them.
  await write('New');
  await backEnd.remove(`dummy/${names[0]}`);
  await second.end();
  const before = network.passedBytes;
  network.restore();
  const third = phone.startApp();
  third.tell('watch');
  await untilSeen(third, [...names.slice(1), 'New'], true);
  // The texts of 200 documents alone make 100,000 characters, so staying below 20,000 bytes rules
  // out that they were all sent again.
  expect(network.passedBytes - before).toBeLessThan(20_000);

  third.tell('signOut');
  // Read as latin1, each byte becomes one character, so text can be found within binary content.
  const readPhone = () => readdirSync(phone.folder).map((name) => readFileSync(join(phone.folder, name), 'latin1'));
  await eventually(() => expect(readPhone().some((content) => content.includes('Drill 1100'))).toBe(false));
  await third.end();
}, 60_000);

test('an app that ends while it stores something leaves what the next one can go on with', async () => {
  const app = phone.startApp();
  app.tell('signIn', await backEnd.customToken('ann'));
  app.tell('watch');
  await eventually(() => expect(app.seen?.isConfirmed).toBe(true), 20_000);
  await app.end();

  // From the opening of the file to the end of what there is to store.
  for (const statements of [45, 60, 65, 70, 75]) {
    const ending = phone.startApp(statements);
    ending.tell('watch');
    for (let number = 0; number < 20; number += 1) await write(`Late ${statements} ${number}`);
    // Nobody tells this app to end: it does so by itself, at a point that the number given to
    // startApp decides. The twenty writes give it something to store until then.
    await ending.ended;
  }
  const last = phone.startApp();
  last.tell('watch');
  const stored = await listStored();
  await eventually(() => expect([last.seen?.isConfirmed, last.seen?.names]).toEqual([true, stored]), 20_000);
  await last.end();
}, 90_000);

/** Spoils the file of the documents from there on. What was written last stands in a journal beside it, and stays. */
async function damageDocuments(from: number): Promise<void> {
  const name = readdirSync(phone.folder).find((file) => file.endsWith('.db')) ?? '';
  const path = join(phone.folder, name);
  // Takes in the journal of the app that has ended.
  openSqlite(path).closeSync();
  // Comes after the journal was taken in, so that the journal holds something newer than the file
  // when the damage is done.
  await seeAll();
  // Repeats the word from that byte to the end and keeps the length: from 300,000 the beginning
  // survives, from 0 nothing does.
  writeFileSync(path, readFileSync(path).fill('damage', from));
}

/** Starts the app for whoever uses the phone, or for somebody else, until they see what there is. */
async function seeAll({ userId, isConfirmed = true }: { userId?: string; isConfirmed?: boolean } = {}): Promise<void> {
  const stored = await listStored();
  const app = phone.startApp();
  // Without a userId the app goes on with the sign-in that the phone already has.
  if (userId) app.tell('signIn', await backEnd.customToken(userId));
  app.tell('watch');
  await untilSeen(app, stored, isConfirmed);
  await app.end();
}

test('a phone whose documents are damaged asks for them anew and keeps them again, whoever uses it', async () => {
  await seeAll({ userId: 'ann' });
  for (const [from, userId] of [[300_000], [0, 'ben']] as const) {
    await damageDocuments(from);
    await seeAll({ userId });
    await seeAll();
    network.cut();
    // With the network cut, the documents can come from the phone alone, which proves that they
    // were stored anew after the damage.
    await seeAll({ isConfirmed: false });
    network.restore();
  }
}, 60_000);

test('a full phone hears what is new, whoever uses it, and keeps it from the first start with room on', async () => {
  await seeAll({ userId: 'ann' });
  const kept = await listStored();
  const photos = join(phone.folder, 'photos');
  // The phone counts as full for as long as this file exists.
  writeFileSync(photos, '');
  const running = phone.startApp();
  running.tell('watch');
  for (const name of ['Last', 'Very last']) {
    await write(name);
    await untilSeen(running, await listStored(), true);
  }
  await running.end();

  network.cut();
  const restarted = phone.startApp();
  restarted.tell('watch');
  // Taken before the two late documents, `kept` lacks them: the running app showed them but had no
  // room to store them.
  await untilSeen(restarted, kept, false);
  network.restore();
  await untilSeen(restarted, await listStored(), true);
  await restarted.end();

  rmSync(photos);
  // With room again, one start online is enough to store the late documents, as the next start
  // without network shows.
  await seeAll();
  network.cut();
  await seeAll({ isConfirmed: false });
  network.restore();
  writeFileSync(photos, '');
  await seeAll({ userId: 'ben' });
}, 60_000);
