/*
 * Runs sessions against a store in memory and feeds their messages by hand to a model client, with
 * no network between them. Commits reach a history through `onCommit`, sessions are built on that
 * history, and the documents the client ends up with are compared with a direct search of the
 * store. The long tests draw their changes from a seed and replace the clock, so that a run can be
 * repeated. The others fix the order of messages, the times of answers and what a returning client
 * is told.
 */
import { openDatabase } from '../../database';
import { createRandom } from '../../random';
import { prepareQuery } from '../query';
import { createDocumentStore } from '../store';
import { everythingReadable } from '../testing/liveService';
import { createModelClient, type ServerMessage } from '../testing/modelClient';
import type { Query, ReadAccess, StoredDocument } from '../types';
import { encodeFields } from '../wireValue';
import { createHistory } from './history';
import { writeToken } from './request';
import { createSession, type Message } from './session';

const database = 'projects/p/databases/d';
const root = `${database}/documents`;

const field = (fieldPath: string) => ({ field: { fieldPath } });
/** The same queries as a client asks them and as the store does. */
const queries: readonly { readonly asked: object; readonly meant: Omit<Query, 'collection'> }[] = [
  { asked: {}, meant: {} },
  {
    asked: { where: { fieldFilter: { ...field('n'), op: 'GREATER_THAN', value: { integerValue: '5' } } } },
    meant: { where: { kind: 'field', field: ['n'], operator: '>', value: 5 } },
  },
  { asked: { orderBy: [field('n')], limit: 3 }, meant: { orderBy: [{ field: ['n'], descending: false }], limit: 3 } },
  {
    asked: {
      where: { fieldFilter: { ...field('kind'), op: 'EQUAL', value: { integerValue: '1' } } },
      orderBy: [{ ...field('n'), direction: 'DESCENDING' }],
      limit: 2,
    },
    meant: {
      where: { kind: 'field', field: ['kind'], operator: '==', value: 1 },
      orderBy: [{ field: ['n'], descending: true }],
      limit: 2,
    },
  },
];

/**
 * The seed stands in the title of the tests that use it. Setting SEED to that number repeats the
 * same choices.
 */
const seed = Number(process.env.SEED ?? Date.now() % 1_000_000);

test(`a client holds what the queries find, through absences and changes of access (SEED=${seed})`, () => {
  const { between, chance, several } = createRandom(seed);
  // `between` includes both ends, so `below(12)` gives 0 to 11.
  const below = (end: number) => between(0, end - 1);
  // So slow that only one or two targets get their turn at once.
  let time = 0;
  // Time passes by how often the clock is read and not by the work done, so where a turn ends
  // doesn't depend on the speed of the machine.
  const clock = jest.spyOn(performance, 'now').mockImplementation(() => {
    time += 10;
    return time;
  });
  const connection = openDatabase(':memory:');
  // The database belongs to the connection, so a store opened anew finds the documents of the one
  // before it.
  const openStore = () => createDocumentStore(connection, { things: ['kind n'] });
  let documents = openStore();
  // No document has kind -1, so at first everything is readable. Later values come from
  // `below(4)`, where 3 hides nothing either, since kinds go from 0 to 2.
  let hiddenKind = -1;
  const isReadable = ({ fields }: StoredDocument) => fields.kind !== hiddenKind;
  const access: ReadAccess = {
    ...everythingReadable,
    mayRead: (_, document) => isReadable(document),
    whoseAccessChanged: ({ path }) => (path === 'rights/ana' ? ['ana'] : []),
  };

  const client = createModelClient();
  // A new history has been handed none of the earlier commits. `stop` ends the subscription, so
  // that a replaced history no longer hears of changes.
  const startServer = () => {
    const history = createHistory(documents, access);
    return { history, stop: documents.onCommit(history.add) };
  };
  let server = startServer();
  const connect = () => {
    const session = createSession({ documents, access, history: server.history }, { userId: 'ana' });
    client.reconnect();
    // What is asked last is still being read while the changes go on.
    const inOrder = [...queries.entries()];
    // Either order may come up, so the target that is asked last, and may still be unfinished when
    // the changes go on, is not the same one each time.
    for (const [targetId, { asked }] of chance(0.5) ? inOrder : inOrder.reverse()) {
      // Finishes reading the targets asked so far before the next one is asked. After the loop,
      // just the last can still be behind.
      while (session.isBehind) client.receive(session.update());
      const resumeToken = client.resumeTokenOf(targetId);
      // Without a token this is undefined, which spreads to nothing, and the target is asked as by
      // a new client.
      const resume = resumeToken && { resumeToken, expectedCount: client.sizeOf(targetId) };
      const query = { parent: root, structuredQuery: { from: [{ collectionId: 'things' }], ...asked } };
      client.receive(session.answer({ kind: 'listen', targetId, root, target: { targetId, query, ...resume } }));
    }
    client.receive(session.completeAnswers());
    return session;
  };
  let session = connect();

  for (let step = 0; step < 1500; step++) {
    // One transaction holds the changes of a step, so a change of access can arrive together with
    // changes to the documents it concerns.
    connection.transaction(() => {
      several(3, () => {
        const path = `things/${below(12)}`;
        if (chance(0.25)) documents.delete(path);
        else documents.set(path, { n: below(10), kind: below(3) });
      });
      if (chance(0.05)) {
        // Set before the write to `rights/ana` that announces it, so that `mayRead` already
        // answers by the new rule when the commit is heard of.
        hiddenKind = below(4);
        documents.set('rights/ana', {});
      }
    });
    // A restart replaces store, history and session, while a mere reconnection replaces the
    // session. In about a quarter of the steps (0.98 × 0.9 × 0.3 ≈ 0.26) nothing is sent, so
    // several commits pile up before the next update.
    if (chance(0.02)) {
      server.stop();
      documents = openStore();
      server = startServer();
      session = connect();
    } else if (chance(0.1)) session = connect();
    else if (chance(0.7)) client.receive(session.update());
    else continue;
    // The database is being asked anew, while the changes go on.
    if (session.isBehind) continue;

    queries.forEach(({ meant }, targetId) => {
      const found = documents.search(prepareQuery({ collection: 'things', ...meant }), isReadable);
      const expected = Object.fromEntries(found.map(({ path, fields }) => [`${root}/${path}`, encodeFields(fields)]));
      // Step and target are on both sides so that a failure names them.
      expect({ step, targetId, held: client.shows(targetId) }).toEqual({ step, targetId, held: expected });
    });
  }
  clock.mockRestore();
});

test('a list of thousands comes in parts, and counts as complete with the last', () => {
  const documents = createDocumentStore(openDatabase(':memory:'), {});
  for (let n = 0; n < 1200; n++) documents.set(`things/${n}`, { n });
  const history = createHistory(documents, everythingReadable);
  const session = createSession({ documents, access: everythingReadable, history }, { userId: 'ana' });
  const query = { parent: root, structuredQuery: { from: [{ collectionId: 'things' }] } };
  let time = 0;
  const clock = jest.spyOn(performance, 'now').mockImplementation(() => {
    time += 10;
    return time;
  });
  const parts = [session.answer({ kind: 'listen', targetId: 1, root, target: { targetId: 1, query } })];
  // Completion and confirmation are asked for in every turn, also while the list is unfinished, to
  // show that neither declares it complete too early.
  while (session.isBehind) parts.push([...session.completeAnswers(), ...session.confirm(), ...session.update()]);
  // Whoever leaves such a list on a slow network hears of other things before the rest of it.
  session.answer({ kind: 'listen', targetId: 2, root, target: { targetId: 2, query } });
  const forgetting = { kind: 'forget', targetId: 2 } as const;
  // The entries are evaluated in order: the session is ready to forget while the list is still
  // being read, answers with a single message, and afterwards has nothing left to read.
  expect([session.isReadyFor(forgetting), session.answer(forgetting).length, session.isBehind]).toEqual([
    true,
    1,
    false,
  ]);
  clock.mockRestore();
  const told = (parts as ServerMessage[][]).map((part) => [
    part.filter(({ documentChange }) => documentChange).length,
    ...part.flatMap(({ targetChange }) => targetChange?.targetChangeType ?? []),
  ]);
  // Each part gives its number of documents, then the kinds of its target changes. The 1200
  // documents come as 500, 500 and 200, and CURRENT follows in a part of its own.
  expect(told).toEqual([[500, 'ADD'], [500], [200], [0, 'CURRENT', 'NO_CHANGE']]);
});

test(`what moves, goes or is taken from the reader while a long list is read is right at its end (SEED=${seed})`, () => {
  const { between, chance, several } = createRandom(seed);
  const database = openDatabase(':memory:');
  const documents = createDocumentStore(database, { things: ['kind n'] });
  // Above every `n`, which ends at 9999, so at first nothing is hidden.
  let hiddenFrom = 10_000;
  const isReadable = ({ fields }: StoredDocument) => (fields.n as number) < hiddenFrom;
  const access: ReadAccess = {
    ...everythingReadable,
    mayRead: (_, document) => isReadable(document),
    whoseAccessChanged: ({ path }) => (path === 'rights/ana' ? ['ana'] : []),
  };
  database.transaction(() => {
    for (let id = 0; id < 2500; id++) documents.set(`things/${id}`, { kind: between(0, 1), n: between(0, 9999) });
  });
  const history = createHistory(documents, access);
  documents.onCommit(history.add);
  const client = createModelClient();
  const where = { fieldFilter: { ...field('kind'), op: 'EQUAL', value: { integerValue: '1' } } };
  const query = { parent: root, structuredQuery: { from: [{ collectionId: 'things' }], where } };
  let time = 0;
  const clock = jest.spyOn(performance, 'now').mockImplementation(() => {
    time += 10;
    return time;
  });
  // First it's new, then it comes back.
  for (let visit = 0; visit < 4; visit++) {
    // The history and the client outlive the session, so from the second visit on the client comes
    // back with its documents and its token.
    const session = createSession({ documents, access, history }, { userId: 'ana' });
    client.reconnect();
    const heldBefore = client.sizeOf(1);
    // On the first visit this is false, which spreads to nothing.
    const known = visit > 0 && { resumeToken: client.resumeTokenOf(1), expectedCount: heldBefore };
    client.receive(session.answer({ kind: 'listen', targetId: 1, root, target: { targetId: 1, query, ...known } }));
    for (let turn = 0; session.isBehind; turn++) {
      // The changes stop after eight turns, so that the reading can catch up and the loop ends.
      if (turn < 8) {
        several(40, () => {
          const path = `things/${between(0, 2499)}`;
          if (chance(0.2)) documents.delete(path);
          else documents.set(path, { kind: between(0, 1), n: between(0, 9999) });
        });
        if (chance(0.05)) {
          hiddenFrom = between(5000, 10_000);
          documents.set('rights/ana', {});
        }
      }
      client.receive(session.confirm());
      // A part must not pass for all.
      expect(client.sizeOf(1)).toBe(heldBefore);
      client.receive(session.update());
    }
    const equal = { kind: 'field', field: ['kind'], operator: '==', value: 1 } as const;
    const found = documents.search(prepareQuery({ collection: 'things', where: equal }), isReadable);
    expect(client.shows(1)).toEqual(
      Object.fromEntries(found.map(({ path, fields }) => [`${root}/${path}`, encodeFields(fields)])),
    );
  }
  clock.mockRestore();
});

test('every answer comes after those before it, also after a restart, and before the next change', () => {
  const database = openDatabase(':memory:');
  const start = () => {
    const documents = createDocumentStore(database, {});
    return { documents, history: createHistory(documents, everythingReadable) };
  };
  // With the clock standing still, the times can differ only by what the store and the history do
  // to keep them apart.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  const before = start();
  const times = [before.documents.set('things/a', {}).updateTime.toISOString()];
  times.push(before.history.nextAnswerTime(), before.history.nextAnswerTime());
  // A second store and history on the same database stand for the restart. They share nothing else
  // with the first.
  const after = start();
  times.push(after.history.nextAnswerTime());
  // The next change may come within the same millisecond.
  times.push(after.documents.set('things/a', {}).updateTime.toISOString());
  clock.mockRestore();
  // Fractions may differ in length, and Z sorts after the digits: `.123Z` would come after
  // `.123001Z`, though it is earlier. Without the Z the shorter one comes first.
  const order = times.map((time) => time.replace('Z', ''));
  // The set drops duplicates, so two equal times fail the test just as a wrong order does.
  expect(order).toEqual([...new Set(order)].sort());
});

describe('a client that comes back', () => {
  const toldIn = (messages: readonly Message[]) =>
    (messages as ServerMessage[]).map(({ targetChange, documentChange, documentDelete }) => {
      if (targetChange) return targetChange.targetChangeType;
      // The ids here are single letters, so the last character of the name is enough. A change
      // without target ids means that the document still exists but has left the target.
      const name = documentChange?.document.name ?? documentDelete?.document;
      return `${documentDelete ? 'deleted' : documentChange?.targetIds.length ? 'in' : 'out'} ${name?.slice(-1)}`;
    });
  // What matches at the end: b is deleted and c has fallen to -1, so a, d and e remain.
  const everything = ['ADD', 'RESET', 'in a', 'in d', 'in e', 'CURRENT', 'NO_CHANGE'];

  test.each([
    {
      title: 'is told only what changed',
      known: {},
      told: ['ADD', 'in a', 'in e', 'deleted b', 'out c', 'CURRENT', 'NO_CHANGE'],
    },
    { title: 'starts anew if it holds another number of documents', known: { expectedCount: 5 }, told: everything },
    { title: 'starts anew if it was away for too long', known: { resumeToken: writeToken(1000) }, told: everything },
    { title: 'starts anew if its time is yet to come', known: { resumeToken: writeToken(4e12) }, told: everything },
    { title: 'starts anew if its token is unreadable', known: { resumeToken: '?' }, told: everything },
  ])('$title', ({ known, told }) => {
    const documents = createDocumentStore(openDatabase(':memory:'), {});
    const access = everythingReadable;
    const history = createHistory(documents, access);
    documents.onCommit(history.add);
    for (const id of ['a', 'b', 'c', 'd']) documents.set(`things/${id}`, { n: 1 });
    // Taken once the four documents are written, so the client counts as holding a to d, and the
    // four changes after this are what it missed. As d doesn't change, it is absent from the short
    // answer.
    const resumeToken = writeToken(documents.changedAt);
    documents.update('things/a', { more: true });
    documents.delete('things/b');
    documents.update('things/c', { n: -1 });
    documents.set('things/e', { n: 1 });

    const where = { fieldFilter: { ...field('n'), op: 'GREATER_THAN', value: { integerValue: '0' } } };
    const query = { parent: root, structuredQuery: { from: [{ collectionId: 'things' }], where } };
    // `known` comes last so that a case can replace the fitting token or the count of 4.
    const target = { targetId: 1, query, resumeToken, expectedCount: 4, ...known };
    const session = createSession({ documents, access, history }, { userId: 'ana' });
    const answer = session.answer({ kind: 'listen', targetId: 1, root, target });
    expect(toldIn([...answer, ...session.completeAnswers()])).toEqual(told);
  });
});
