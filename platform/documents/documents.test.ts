/*
 * Runs the platform's document database against a back end started for these tests, with an
 * IndexedDB in memory. The setup signs Ana in and writes four documents, and later tests add
 * others to the same collection, so the order counts: the first test expects those four alone, and
 * the last two end Ana's session and begin another. Several tests spy on the object stores to see
 * how the library saves what it receives, and so depend on its store names.
 */
import 'fake-indexeddb/auto';
import { type BackEnd, startBackEnd } from '../../testing/backEnd';
import { eventually } from '../../testing/eventually';
import { type DocumentQuery, documentId } from './contract';

// By these, tabs agree on whose documents they keep. Here there is only one.
Object.defineProperty(navigator, 'locks', {
  value: {
    // The callback is the last argument, with or without options before it. It runs at once and
    // gets no lock, so code that asks for one only if it's available takes it as refused.
    request: async (_name: string, ...options: unknown[]) => (options.at(-1) as () => unknown)(),
    // Without `held` and `pending`, both lists count as empty: no other tab has the cache open.
    query: async () => ({}),
  },
});

let backEnd: BackEnd;
let platform: typeof import('../identity') & typeof import('.');
let copies: typeof import('./copies').copies;

beforeAll(async () => {
  backEnd = await startBackEnd();
  process.env.EXPO_PUBLIC_BACK_END = backEnd.url;
  // Loaded only now, because some things are settled while modules load: whether documents can be
  // kept depends on `navigator.locks`, which is defined above. The address of the back end is set
  // by then too.
  platform = { ...require('../identity'), ...require('.') };
  copies = require('./copies').copies;

  const { userId } = await backEnd.createAccount({ email: 'ana@example.com' });
  await platform.identity.signInWithCustomToken(await backEnd.customToken(userId));
  const drills = {
    a: { price: 10, tags: ['loud', 'red'], 'stock.by-site': { 'north/1': { count: 1 } } },
    b: { price: 30, tags: ['red'] },
    c: { price: 20, tags: ['small'], 'stock.by-site': { 'north/1': { count: 4 } } },
    d: { price: 30, tags: [] },
  };
  for (const [id, fields] of Object.entries(drills)) await backEnd.write(`dummy/${id}`, fields);
});
afterAll(() => backEnd.stop());

/**
 * Joins the ids in the order of the result, so that one short text shows both what was found and
 * how it was sorted: "ca" is c before a.
 */
const read = async (query: Omit<DocumentQuery, 'collection'>) => {
  const { docs } = await platform.documentDatabase.readQuery({ collection: 'dummy', ...query });
  return docs.map(({ id }) => id).join('');
};

test('queries find what their filters, orders and limits say', async () => {
  expect(await read({})).toBe('abcd');
  // The result is sorted by id and not as the values are listed, and x, which does not exist, is
  // left out.
  expect(await read({ filters: [{ field: documentId, operator: 'in', value: ['c', 'a', 'x'] }] })).toBe('ac');
  // As a list of segments, the path may hold a dot and a slash within a name. An empty map sorts
  // before all other maps, so this finds whatever has a map there: a and c.
  expect(await read({ filters: [{ field: ['stock.by-site', 'north/1'], operator: '>=', value: {} }] })).toBe('ac');
  // The price leaves b, c and d. Of these, c passes by its tag and d by its price and id together,
  // while b passes neither branch.
  expect(
    await read({
      filters: [
        { field: 'price', operator: '>=', value: 20 },
        {
          any: [
            { field: 'tags', operator: 'array-contains', value: 'small' },
            {
              all: [
                { field: 'price', operator: '==', value: 30 },
                { field: documentId, operator: '==', value: 'd' },
              ],
            },
          ],
        },
      ],
    }),
  ).toBe('cd');
  // The full order is d, b, c, a: b and d both cost 30, and the id decides between them.
  const orders = [
    { field: 'price', direction: 'descending' },
    { field: documentId, direction: 'descending' },
  ] as const;
  const { docs } = await platform.documentDatabase.readQuery({ collection: 'dummy', orders, limit: 2 });
  expect(docs.map(({ id }) => id)).toEqual(['d', 'b']);
  // The second document, b, marks the place, so that the next page begins with c.
  expect(await read({ orders, startAfter: docs[1] })).toBe('ca');
});

test('documents of one collection are told apart without spelling its name', () => {
  const { FieldPath }: typeof import('firebase/firestore') = require('firebase/firestore');
  const [one, other] = [new FieldPath('records', 'a'), new FieldPath('records', 'b')];
  const spell = jest.spyOn(String.prototype, 'charAt');
  const isSame = one.isEqual(other);
  // Counted before `expect` runs, which may call `charAt` itself.
  const letters = spell.mock.calls.length;
  spell.mockRestore();
  // One letter each of "a" and "b" is read. Were "records" compared by letters, its seven would
  // count as well.
  expect([isSame, letters]).toEqual([false, 2]);
});

test('of a list, no document is stored twice or looked for in vain, and all are kept', async () => {
  const filters = [{ field: 'kind', operator: '==', value: 'nail' }] as const;
  const query: DocumentQuery = { collection: 'dummy', filters };
  // Written before anybody watches, so that they can arrive as one list.
  for (let size = 0; size < 20; size += 1) await backEnd.write(`dummy/nail-${size}`, { kind: 'nail', size });
  const steps = (['get', 'put', 'openCursor'] as const).map((name) => jest.spyOn(IDBObjectStore.prototype, name));
  const end = platform.documentDatabase.watchQuery(query, { next() {} });
  await eventually(async () => expect((await platform.documentDatabase.readQuery(query, 'cache')).size).toBe(20));
  // The context of each call is the store that it was made on, which gives one name for each step.
  const stores = steps.flatMap(({ mock }) => mock.contexts.map((store) => (store as IDBObjectStore).name));
  for (const step of steps) step.mockRestore();
  end();
  // Each has its place in the list, the time of its last use, and what it says.
  const count = (name: string) => stores.filter((store) => store === name).length;
  const names = ['targetDocuments', 'remoteDocumentsV14', 'documentOverlays', 'documentMutations'];
  // Calls for each document, rounded down, so that a few made for the query as a whole don't
  // matter: 45 give 2, but 60 would give 3.
  expect(names.map((name) => Math.floor(count(name) / 20))).toEqual([2, 1, 0, 0]);
});

test('a long list is stored in parts, between which others are served', async () => {
  const filters = [{ field: 'kind', operator: '==', value: 'screw' }] as const;
  const query: DocumentQuery = { collection: 'dummy', filters };
  for (let size = 0; size < 120; size += 1) await backEnd.write(`dummy/screw-${size}`, { kind: 'screw', size });
  const { put } = IDBObjectStore.prototype;
  let atOnce = 0;
  let mostAtOnce = 0;
  const storing = jest.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (
    this: IDBObjectStore,
    ...entry
  ) {
    // The first call of a run has the count set back as soon as the running code is through. Two
    // calls in one run and three in the next give a maximum of 3.
    if (atOnce === 0) queueMicrotask(() => (atOnce = 0));
    atOnce += 1;
    mostAtOnce = Math.max(mostAtOnce, atOnce);
    return put.apply(this, entry);
  });
  const end = platform.documentDatabase.watchQuery(query, { next() {} });
  await eventually(async () => expect((await platform.documentDatabase.readQuery(query, 'cache')).size).toBe(120));
  storing.mockRestore();
  end();
  // Storing the whole list in a single run would take at least one call for each of the 120
  // documents.
  expect(mostAtOnce).toBeLessThan(120);
});

test('what has not changed comes as the very object that it was', async () => {
  // Holds the data objects themselves for each snapshot, since the test is about identity and not
  // about equal content.
  const seen: unknown[][] = [];
  const end = platform.documentDatabase.watchQuery(
    { collection: 'dummy', filters: [{ field: 'kind', operator: '==', value: 'saw' }] },
    { next: ({ docs }) => void seen.push(docs.flatMap((document) => document.data() ?? [])) },
  );
  await backEnd.write('dummy/saw-1', { kind: 'saw', price: 1 });
  await backEnd.write('dummy/saw-2', { kind: 'saw', price: 1 });
  await eventually(() => expect(seen.at(-1)).toHaveLength(2));
  const [first] = seen.at(-1) ?? [];
  await backEnd.write('dummy/saw-2', { kind: 'saw', price: 2 });
  await eventually(() => expect(seen.at(-1)?.[1]).toMatchObject({ price: 2 }));
  // Only the second document was written again, so the first must still be the same object in the
  // later snapshot.
  expect(seen.at(-1)?.[0]).toBe(first);
  end();
});

test('a query that cannot be asked fails where answers are awaited, not where it is asked', async () => {
  const query = { collection: 'dummy', filters: [{ field: 'price', operator: '==', value: undefined }] } as const;
  await expect(platform.documentDatabase.readQuery(query)).rejects.toThrow('undefined');
  const error = await new Promise((resolve) => {
    // Both ways resolve, so that a wrong answer through `next` fails the check below instead of
    // leaving the test waiting. If the call itself threw, the promise would be rejected.
    platform.documentDatabase.watchQuery(query, { next: resolve, error: resolve });
  });
  expect(error).toBeInstanceOf(Error);
});

test('with the sign-out, documents leave the device, and so do the copies for the first screen', async () => {
  const begin = new Date(2026, 4, 1);
  await backEnd.write('dummy/first', { begin });
  await new Promise((next) => {
    platform.documentDatabase.watchDocument('dummy/first', { next, isForFirstScreen: true });
  });
  const copy = copies.read<{ data: { begin: { toDate(): Date } } }>('dummy/first');
  // Copies are stored as JSON. That `toDate` works shows that the time was turned back into a
  // timestamp on reading.
  expect(copy?.data.begin.toDate()).toEqual(begin);

  const countKept = async () =>
    (await indexedDB.databases()).filter(({ name }) => name?.startsWith('firestore/')).length;
  expect(await countKept()).toBe(1);
  await platform.identity.signOut();
  // The database is emptied in the background after the sign-out, so its end has to be awaited.
  await eventually(async () => expect(await countKept()).toBe(0));
  expect(copies.read('dummy/first')).toBeUndefined();
});

test('a page that ends while its database opens is known to be gone', async () => {
  const { put } = IDBObjectStore.prototype;
  const leaderIds: string[] = [];
  const spy = jest.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (
    this: IDBObjectStore,
    ...values
  ) {
    // The first entry in this store names the client that takes the lead. The page ends right
    // before it is written, while the database is still being opened.
    if (this.name === 'owner' && leaderIds.length === 0) {
      leaderIds.push(values[0].ownerId);
      window.dispatchEvent(new Event('pagehide'));
    }
    return put.apply(this, values);
  });
  const { userId } = await backEnd.createAccount({ email: 'ben@example.com' });
  await platform.identity.signInWithCustomToken(await backEnd.customToken(userId));
  platform.documentDatabase.watchDocument('dummy/a', { next() {} });
  await eventually(() => expect(leaderIds).toHaveLength(1));
  spy.mockRestore();
  const goneIds = Object.keys(localStorage).filter((key) => key.startsWith('firestore_zombie_'));
  // Exactly one client is noted as gone, and its key holds the id of the one that took the lead.
  expect(goneIds).toEqual([expect.stringContaining(leaderIds[0] ?? '')]);
});
