import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type BackEnd, startBackEnd } from '../backEnd';
import { eventually } from '../eventually';
import { type Network, startNetwork } from '../network';
import { createBarePhone } from '.';

let backEnd: BackEnd;
let network: Network;
let phone: ReturnType<typeof createBarePhone>;
type App = ReturnType<typeof phone.startApp>;

const names = Array.from({ length: 200 }, (_, number) => `Drill ${1000 + number}`);
const write = (name: string) =>
  backEnd.write(`dummy/${name}`, { name, kind: 'drill', price: 10, text: 'x'.repeat(500) });

beforeAll(async () => {
  backEnd = await startBackEnd();
  network = await startNetwork(backEnd.url);
  phone = createBarePhone(network.url);
  await backEnd.createAccount({ userId: 'ann' });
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
  await untilSeen(second, names, false);

  await write('New');
  await backEnd.remove(`dummy/${names[0]}`);
  await second.end();
  const before = network.passedBytes;
  network.restore();
  const third = phone.startApp();
  third.tell('watch');
  await untilSeen(third, [...names.slice(1), 'New'], true);
  expect(network.passedBytes - before).toBeLessThan(20_000);

  third.tell('signOut');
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
    await ending.ended;
  }
  const last = phone.startApp();
  last.tell('watch');
  const stored = (await backEnd.readAll('dummy')).map(({ id }) => id).sort();
  await eventually(() => expect([last.seen?.isConfirmed, last.seen?.names]).toEqual([true, stored]), 20_000);
}, 90_000);
