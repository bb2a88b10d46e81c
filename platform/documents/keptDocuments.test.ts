/*
 * Starts the app three times over one in-memory database, to see what is shown without network and
 * to whom. The app reaches a back end through a network that the test can cut. Each start loads
 * the modules anew, so what one start knows of an earlier one comes from outside them.
 */
import type Libsql from 'libsql';
import { type BackEnd, startBackEnd } from '../../testing/backEnd';
import { type Network, startNetwork } from '../../testing/network';

/** The phone's database, as far as documents are kept in it. It outlives the app. */
let mockDatabase: InstanceType<typeof Libsql>;
jest.mock('expo-sqlite', () => ({
  async openDatabaseAsync() {
    // Values come one by one or as a single array; flattening makes one list of both.
    const run = async (sql: string, ...values: unknown[]) => mockDatabase.prepare(sql).run(values.flat());
    return {
      execAsync: async (sql: string) => mockDatabase.exec(sql),
      runAsync: run,
      getAllAsync: async (sql: string) => mockDatabase.prepare(sql).all(),
      // Runs the work directly and opens no transaction, so a failure halfway would leave the
      // earlier statements in place.
      withExclusiveTransactionAsync: (work: (transaction: object) => Promise<void>) => work({ runAsync: run }),
    };
  },
}));
// Tests run with the browser's form of the platform.
jest.mock('./cache', () => jest.requireActual('./cache.ts'));

// The library knows bytes by their class, which in a test is another one than the encoder's.
globalThis.TextEncoder = class extends TextEncoder {
  override encode(text?: string) {
    return new Uint8Array(super.encode(text));
  }
};

let backEnd: BackEnd;
let network: Network;

// The app gets the address of the network, not of the back end behind it, or `cut` would separate
// nothing.
beforeAll(async () => {
  mockDatabase = new (jest.requireActual('libsql'))(':memory:');
  backEnd = await startBackEnd();
  network = await startNetwork(backEnd.url);
  process.env.EXPO_PUBLIC_BACK_END = network.url;
});
afterAll(async () => {
  await network.stop();
  await backEnd.stop();
});

/**
 * Emptying the module registry loses all module state, as ending the app would. Hence the modules
 * are required here: an import at the top would keep the first instance. An earlier instance isn't
 * stopped, and its timers go on.
 */
function startApp() {
  jest.resetModules();
  const { identity }: typeof import('../identity') = require('../identity');
  const { documentDatabase }: typeof import('.') = require('.');
  const watch = () =>
    new Promise<unknown[]>((resolve) => {
      documentDatabase.watchQuery(
        { collection: 'dummy', filters: [{ field: 'price', operator: '>', value: 5 }] },
        { next: ({ docs }) => resolve(docs.map((document) => ({ id: document.id, ...document.data() }))) },
      );
    });
  return { identity, watch };
}

test('a phone that starts without network shows what it knew, and only to whom it showed it before', async () => {
  const fields = { price: 10.5, name: 'Étage 2', tags: ['red', null], nested: { isOpen: true } };
  await backEnd.write('dummy/a', { ...fields, at: new Date(1500) });
  await backEnd.write('dummy/b', { price: 1 });
  for (const userId of ['ann', 'bob']) await backEnd.createAccount({ userId });

  const first = startApp();
  await first.identity.signInWithCustomToken(await backEnd.customToken('ann'));
  await first.watch();
  // Changes are gathered for 1000 ms before they are stored, which leaves about half a second for
  // the writing.
  await new Promise((resolve) => setTimeout(resolve, 1500));

  network.cut();
  // Nobody signs in here, so the start must still know ann. `b` is missing because its price of 1
  // isn't above 5. The date of 1500 ms comes back as 1 second and 500,000,000 nanoseconds.
  expect(await startApp().watch()).toEqual([
    { id: 'a', ...fields, at: expect.objectContaining({ seconds: 1, nanoseconds: 500_000_000 }) },
  ]);

  network.restore();
  const third = startApp();
  await third.identity.signInWithCustomToken(await backEnd.customToken('bob'));
  // Cut before bob's first question, so `a` could only come from what was kept for ann.
  network.cut();
  expect(await third.watch()).toEqual([]);
});
