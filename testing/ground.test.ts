/*
 * Lets ann create and rename entries without a network, then breaks off the sending midway and
 * restarts her app. Ben's phone serves as the witness: what it shows tells how far the sending has
 * come and when to interfere. At the end both phones and the back end must hold each entry once,
 * in the order of its making.
 */
import { join } from 'node:path';
import type { RawDummy, Stored } from 'shared/core/backend/raw';
import { type BackEnd, startBackEnd } from './backEnd';
import { eventually } from './eventually';
import { startNetwork } from './network';
import { bundleApp, createPhone, type Phone } from './phone';

type App = typeof import('./groundApp');

let backEnd: BackEnd;
let anns: Phone<App>;
let bens: Phone<App>;

beforeAll(async () => {
  backEnd = await startBackEnd();
  const app = bundleApp(join(__dirname, 'groundApp.ts'));
  const openPhone = async (userId: string) => {
    await backEnd.createAccount({ userId });
    const phone = await createPhone<App>(app, await startNetwork(backEnd.url), `phone of ${userId}`);
    await phone.app.signIn(await backEnd.customToken(userId));
    phone.app.follow();
    return phone;
  };
  anns = await openPhone('ann');
  bens = await openPhone('ben');
}, 60_000);
afterAll(async () => {
  for (const phone of [anns, bens]) {
    phone.end();
    await phone.network.stop();
  }
  await backEnd.stop();
});

/** On a busy machine all of it takes its time. */
const untilShown = (phone: Phone<App>, check: (names: readonly string[]) => void) =>
  eventually(() => check(phone.app.getNames()), 30_000);

test('edits made in a dead zone arrive once and in order, though the app ended halfway through sending them', async () => {
  // The padding matters because `getNames` sorts by text: 'Door 10' would otherwise come before
  // 'Door 2'.
  const names = Array.from({ length: 20 }, (_, number) => `Door ${String(number).padStart(2, '0')}`);
  anns.network.cut();
  for (const name of names) {
    // What is still unknown to the back end is renamed by the id that only this phone knows.
    anns.app.rename(anns.app.create('New door'), name);
  }
  expect(anns.app.getNames()).toEqual(names);

  // Slow enough to meddle with the next call before it's made.
  anns.network.delay(100);
  anns.network.restore();
  // Some entries have arrived by now while others still wait, so the break falls in the middle.
  await untilShown(bens, (shown) => expect(shown).toContain('Door 05'));
  anns.network.loseNextAnswer('createDummy');
  // A door under its first name has been created but not yet renamed, which is the moment to break
  // off.
  await untilShown(bens, (shown) => expect(shown).toContain('New door'));
  anns.network.cut();
  // Neither `restore` nor a restart resets the delay, so it has to be done here.
  anns.network.delay(0);

  await anns.restartApp();
  anns.app.follow();
  // Comparing whole lists also rules out an entry that was created twice.
  for (const phone of [anns, bens]) await untilShown(phone, (shown) => expect(shown).toEqual(names));
  const stored = (await backEnd.readAll('dummy')) as unknown as Stored<RawDummy>[];
  // The phones' lists are sorted by name and can't show the order of arrival, so the times of the
  // last change have to.
  stored.sort((one, other) => Number(one.updatedAt) - Number(other.updatedAt));
  expect(stored.map(({ name }) => name)).toEqual(names);
}, 90_000);
