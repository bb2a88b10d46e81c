/** @jest-environment ./testing/clientEnvironment.js */
import {
  collection,
  type DocumentReference,
  type DocumentSnapshot,
  doc,
  type Firestore,
  type FirestoreError,
  limit,
  onSnapshot,
  orderBy,
  type Query,
  type QuerySnapshot,
  query,
  type SnapshotMetadata,
  setLogLevel,
  where,
} from 'firebase/firestore';
import { eventually } from '../../../testing/eventually';
import { startNetwork } from '../../../testing/network';
import { everythingReadable, startLiveService } from '../testing/liveService';
import type { ReadAccess } from '../types';

// The tests below cut connections and provoke refusals on purpose, which the client library would
// otherwise report in its log.
setLogLevel('silent');

type LiveService = Awaited<ReturnType<typeof startLiveService>>;
/**
 * Whatever a test opens goes in here, and `afterEach` closes it even when the test fails halfway.
 */
const open: { close(): unknown }[] = [];
afterEach(async () => {
  // `splice(0)` empties the list for the next test, and `reverse` closes the latest first, so
  // listeners stop before the network and the service they depend on. `close` is called apart from
  // its object, so one that needs `this` would fail here.
  for (const { close } of open.splice(0).reverse()) await close();
});

async function start(options?: Parameters<typeof startLiveService>[0]): Promise<LiveService> {
  const service = await startLiveService(options);
  open.push(service);
  return service;
}

/** All that a listener is shown and that the server has confirmed, as "id:n id:n". */
function watch(target: Query | DocumentReference) {
  // Grows by one text for each new confirmed state, so a test can check the whole sequence and not
  // just where it ends.
  const shown: string[] = [];
  const show = (documents: readonly DocumentSnapshot[], { fromCache }: SnapshotMetadata) => {
    const text = documents.map((document) => `${document.id}:${document.get('n')}`).join(' ');
    // A snapshot that differs in nothing but its metadata gives the same text again and is
    // dropped. An empty first result does count: '' differs from the undefined that `at(-1)` gives
    // on an empty list, so `shows('')` can succeed.
    if (!fromCache && text !== shown.at(-1)) shown.push(text);
  };
  // When the server confirms what came from the cache, `fromCache` may be all that changes.
  // Without this option the listener wouldn't be called for that, and `show` would miss the
  // confirmed state.
  const options = { includeMetadataChanges: true };
  const stop =
    target.type === 'document'
      ? onSnapshot(target as DocumentReference, options, (only: DocumentSnapshot) =>
          show(only.exists() ? [only] : [], only.metadata),
        )
      : onSnapshot(target as Query, options, ({ docs, metadata }: QuerySnapshot) => show(docs, metadata));
  open.push({ close: stop });
  // `shows` looks at the latest text alone, and passes over states in between; those stay in
  // `shown`.
  return { shown, shows: (text: string) => eventually(() => expect(shown.at(-1)).toBe(text)) };
}

// The same test runs over both transports, as the client library picks one by itself unless long
// polling is forced.
describe.each([
  { way: 'a stream', settings: {} },
  { way: 'long polling', settings: { experimentalForceLongPolling: true } },
])('over $way', ({ settings }) => {
  test('two clients are shown each change once', async () => {
    const { documents, createClient } = await start();
    documents.set('rooms/a', { n: 1, pool: 'p' });
    documents.set('rooms/b', { n: 2, pool: 'p' });
    const things = (client: Firestore) => query(collection(client, 'rooms'), where('pool', '==', 'p'), orderBy('n'));
    const views = ['ana', 'bob'].map((name) => watch(things(createClient(name, settings))));
    await Promise.all(views.map(({ shows }) => shows('a:1 b:2')));

    const showAll = (text: string) => Promise.all(views.map(({ shows }) => shows(text)));
    documents.set('rooms/c', { n: 0, pool: 'p' });
    await showAll('c:0 a:1 b:2');
    // This one is in the other pool, so no view may change because of it. The update after it
    // gives the views something to wait for, and the exact list at the end would reveal any extra
    // state.
    documents.set('rooms/d', { n: 0, pool: 'q' });
    documents.update('rooms/b', { n: 3 });
    await showAll('c:0 a:1 b:3');
    documents.update('rooms/a', { pool: 'q' });
    await showAll('c:0 b:3');
    documents.delete('rooms/c');
    await showAll('b:3');
    for (const { shown } of views) {
      expect(shown).toEqual(['a:1 b:2', 'c:0 a:1 b:2', 'c:0 a:1 b:3', 'c:0 b:3', 'b:3']);
    }
  });
});

test('a limited view is always full', async () => {
  const { documents, createClient } = await start();
  for (const n of [1, 2, 3, 4, 5]) documents.set(`rooms/r${n}`, { n });
  const latest = watch(query(collection(createClient('ana'), 'rooms'), orderBy('n', 'desc'), limit(2)));
  await latest.shows('r5:5 r4:4');
  documents.set('rooms/r6', { n: 6 });
  await latest.shows('r6:6 r5:5');
  // The place that r5 leaves goes to r4, which has not changed itself, so the service has to find
  // it among the documents outside the view.
  documents.delete('rooms/r5');
  await latest.shows('r6:6 r4:4');
  // r6 still exists, but with 0 it falls behind r3, which has to come in as the second.
  documents.update('rooms/r6', { n: 0 });
  await latest.shows('r4:4 r3:3');
  // With 4.5, r3 passes r4 at 4. With 1.5, r1 stays outside the best two, so its change must not
  // show.
  documents.update('rooms/r3', { n: 4.5 });
  documents.update('rooms/r1', { n: 1.5 });
  await latest.shows('r3:4.5 r4:4');
  expect(latest.shown).toEqual(['r5:5 r4:4', 'r6:6 r5:5', 'r6:6 r4:4', 'r4:4 r3:3', 'r3:4.5 r4:4']);
});

test('after an absence a client is shown the present', async () => {
  const first = await start();
  // The client is given the address of this network instead of the service's own, so the test can
  // interrupt the connection and later lead it to another service.
  const network = await startNetwork(first.url);
  open.push({ close: network.stop });
  const { documents } = first;
  for (const n of [1, 2, 3, 4]) documents.set(`rooms/r${n}`, { n });
  const rooms = collection(first.createClient('ana', {}, network.url), 'rooms');
  const [all, latest] = [watch(query(rooms, where('n', '>', 0))), watch(query(rooms, orderBy('n', 'desc'), limit(2)))];
  await all.shows('r1:1 r2:2 r3:3 r4:4');
  await latest.shows('r4:4 r3:3');

  network.cut();
  network.restore();
  documents.update('rooms/r1', { n: 1.5 });
  await all.shows('r1:1.5 r2:2 r3:3 r4:4');

  network.cut();
  // The changes made while the connection is cut touch the two views differently. r3 at -3 leaves
  // the first through its filter, while in the second it merely sinks below r2. r4 is gone from
  // both, and r5 enters both.
  documents.delete('rooms/r4');
  documents.update('rooms/r3', { n: -3 });
  documents.set('rooms/r5', { n: 5 });
  network.restore();
  await all.shows('r1:1.5 r2:2 r5:5');
  await latest.shows('r5:5 r2:2');

  // Another process knows nothing of the channels, nor of what was told over them.
  const second = await start({ documents });
  network.leadTo(second.url);
  documents.delete('rooms/r5');
  await all.shows('r1:1.5 r2:2');
  await latest.shows('r2:2 r1:1.5');
});

describe('access', () => {
  const members = new Set<string>();
  /** Members read everything but the secrets, and others nothing. */
  const access: ReadAccess = {
    ...everythingReadable,
    mayListen: (name) => name !== 'secrets',
    mayListenToAll: (name) => name !== 'people',
    mayRead: ({ userId }) => members.has(userId),
    // A write to `members/ana` gives ['ana'], and a write to a room gives an empty list.
    whoseAccessChanged: ({ path }) => (path.startsWith('members/') ? [path.slice('members/'.length)] : []),
  };

  test('what somebody may read appears and goes', async () => {
    const { documents, createClient } = await start({ access });
    const setMember = (name: string, isMember: boolean) => {
      // The set changes before the write, because the write is what announces the change: whoever
      // is asked again by then must already get the new answer from `mayRead`.
      members[isMember ? 'add' : 'delete'](name);
      documents.set(`members/${name}`, {});
    };
    documents.set('rooms/a', { n: 1 });
    documents.set('rooms/b', { n: 2 });
    const rooms = collection(createClient('ana'), 'rooms');
    const [all, first] = [watch(rooms), watch(doc(rooms, 'a'))];
    // Somebody who may listen but read nothing gets an empty result and no error.
    await all.shows('');
    await first.shows('');
    setMember('ana', true);
    await all.shows('a:1 b:2');
    await first.shows('a:1');
    documents.update('rooms/a', { n: 3 });
    await first.shows('a:3');
    setMember('ana', false);
    await all.shows('');
    setMember('ana', true);
    await all.shows('a:3 b:2');
    await first.shows('a:3');
  });

  test.each([
    { who: 'nobody signed in', name: undefined, path: 'rooms', code: 'unauthenticated' },
    { who: 'a forged token', name: 'forged', path: 'rooms', code: 'unauthenticated' },
    { who: 'a collection that is not open to clients', name: 'ana', path: 'secrets', code: 'permission-denied' },
    { who: 'everything where each reads a part', name: 'ana', path: 'people', code: 'permission-denied' },
  ])('$who: $code', async ({ name, path, code }) => {
    const { createClient, signedOut } = await start({ access });
    signedOut.add('forged');
    // Settles only through the error callback, so a listen that is wrongly accepted makes the test
    // time out.
    const error = await new Promise<FirestoreError>((resolve) => {
      onSnapshot(collection(createClient(name), path), () => {}, resolve);
    });
    expect(error.code).toBe(code);
  });

  test('a client whose token has expired goes on with its next one', async () => {
    const { documents, createClient, signedOut } = await start();
    const rooms = watch(collection(createClient('ana'), 'rooms'));
    await rooms.shows('');
    // No `await` stands between these three lines, so only what the service does during the write
    // itself can find ana's token refused. Anything later finds it accepted again.
    signedOut.add('ana');
    documents.set('rooms/a', { n: 1 });
    signedOut.delete('ana');
    await rooms.shows('a:1');
  });
});
