/*
 * Tries the store against real databases: in memory, or in a file where a closed database or a
 * killed process has to leave its data behind. Elsewhere a restart is played by creating another
 * store over the same open database, which makes it compare the indexes it finds with those it's
 * asked for. Clocks are mocked where times or turns must come out exactly, and rows are counted
 * where the cost of a search matters.
 */
import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Database, openDatabase } from '../database';
import { InvalidInput } from './invalidInput';
import { createDocumentStore } from './store';
import type { Change, DocumentStore, Fields, Filter } from './types';

const folder = mkdtempSync(join(tmpdir(), 'documents-'));
afterAll(() => rmSync(folder, { recursive: true }));
let files = 0;
/**
 * A new name at each call, so no test opens the file of another.
 */
const createFile = () => join(folder, `${++files}.db`);

const fieldEquals = (name: string, value: number | string): Filter => ({
  kind: 'field',
  field: [name],
  operator: '==',
  value,
});

test('a document comes back as it was written', () => {
  const documents = createDocumentStore(openDatabase(':memory:'));
  // Plain JSON has no form for NaN, infinity, dates or bytes. The computed `__proto__` key makes
  // an ordinary property, where the plain spelling would set the prototype.
  const fields: Fields = {
    nothing: null,
    numbers: [0.1, -5, 2 ** 60, Number.NaN, Number.NEGATIVE_INFINITY],
    when: new Date('2027-01-01T10:00:00.123Z'),
    bytes: Buffer.from([0, 255]),
    'odd names': { 'a.b': [{ é: '\0😀' }], ['__proto__']: 1 },
  };
  documents.set('rooms/a', fields);
  const stored = documents.update('rooms/a', { nothing: undefined, more: 'text' });
  const { nothing, ...rest } = fields;
  expect(documents.get('rooms/a')).toEqual(stored);
  expect(stored.fields).toEqual({ ...rest, more: 'text' });
});

test('listeners learn of what was committed, in order, and of nothing else', () => {
  const database = openDatabase(':memory:');
  const documents = createDocumentStore(database);
  const heard: string[] = [];
  const describeChange = ({ path, before, after }: Change) => `${path} ${before?.fields.n} ${after?.fields.n}`;
  documents.onCommit((changes) => {
    heard.push(changes.map(describeChange).join(', '));
    // Its own change is announced after this one, to everybody.
    if (documents.get('a/1') && !documents.get('b/1')) documents.set('b/1', { n: 0 });
  });
  documents.onCommit((changes) => heard.push(`then ${changes.map(describeChange).join(', ')}`));

  // The error undoes the transaction, so nothing is heard of it, and the next write of a/1 again
  // has no document before it.
  expect(() =>
    database.transaction(() => {
      documents.set('a/1', { n: 1 });
      throw new Error('undone');
    }),
  ).toThrow('undone');
  // Three calls make one announcement with two changes: deleting what isn't there returns before
  // it adds a change.
  database.transaction(() => {
    documents.set('a/1', { n: 1 });
    documents.update('a/1', { n: 2 });
    documents.delete('a/missing');
  });
  documents.delete('a/1');
  expect(heard).toEqual([
    'a/1 undefined 1, a/1 1 2',
    'then a/1 undefined 1, a/1 1 2',
    'b/1 undefined 0',
    'then b/1 undefined 0',
    'a/1 2 undefined',
    'then a/1 2 undefined',
  ]);
});

test.each(['rooms', 'rooms/', 'rooms/..', 'rooms/a/b', '/a', 'rooms/__a__', 'rooms/a\0b'])(
  '%j names no document',
  (path) => {
    const documents = createDocumentStore(openDatabase(':memory:'));
    expect(() => documents.set(path, {})).toThrow(InvalidInput);
  },
);

test('a date that is none is refused, and the document stays as it was', () => {
  const documents = createDocumentStore(openDatabase(':memory:'));
  documents.set('rooms/a', { n: 1 });
  // `new Date('soon')` doesn't throw; it gives a Date whose time is NaN.
  expect(() => documents.update('rooms/a', { at: new Date('soon') })).toThrow(InvalidInput);
  expect(documents.get('rooms/a')?.fields).toEqual({ n: 1 });
});

test('time goes on when the clock goes back, over a restart too', () => {
  const file = createFile();
  const clock = jest.spyOn(Date, 'now');
  const times = [5000, 4000, 4000, 3000, 9000].map((now) => {
    // Set before the store is created, because the store reads the clock when it starts as well.
    clock.mockReturnValue(now);
    const database = openDatabase(file);
    const documents = createDocumentStore(database);
    const { updateTime } = documents.set('rooms/a', {});
    documents.delete('rooms/a');
    database.close();
    return updateTime.getTime();
  });
  clock.mockRestore();
  // A start takes at least one step beyond the stored time, and so does each commit. The first
  // store starts at 5001, sets at 5002 and deletes at 5003; the second starts at 5004 and sets at
  // 5005. At 9000 the clock is ahead again: start at 9000, set at 9001.
  expect(times).toEqual([5002, 5005, 5008, 5011, 9001]);
});

/** Counts the rows that come out of the database. */
function countRows(database: Database) {
  const counter = { rows: 0 };
  const counting: Database = {
    ...database,
    prepare<Row>(sql: string) {
      const statement = database.prepare<Row>(sql);
      // Searches read their pages through `all`, so those rows count; single lookups through `get`
      // don't.
      const all = (...parameters: Parameters<typeof statement.all>) => {
        const rows = statement.all(...parameters);
        counter.rows += rows.length;
        return rows;
      };
      return { ...statement, all };
    },
  };
  return { counter, counting };
}

test('a page of a large collection costs a page, once its index is there', () => {
  const database = openDatabase(':memory:');
  const { counter, counting } = countRows(database);
  // Filled without indexes, so that a later store has to build its index from documents already
  // there.
  const fill = createDocumentStore(database, {});
  database.transaction(() => {
    for (let n = 0; n < 3000; n++) fill.set(`messages/${n}`, { roomId: `r${n % 3}`, at: new Date(n) });
  });
  const findPage = (documents: DocumentStore) => {
    // The store was created before this call, so the rows read for building an index aren't
    // counted.
    counter.rows = 0;
    const page = documents.find({
      collection: 'messages',
      where: fieldEquals('roomId', 'r1'),
      orderBy: [{ field: ['at'], descending: true }],
      startAt: { values: [new Date(1000)], before: false },
      limit: 3,
    });
    return { ids: page.map(({ path }) => path), rows: counter.rows };
  };
  // Message 1000 is in r1 as well, but the cursor leaves out its equals; every third number below
  // it follows.
  const ids = ['messages/997', 'messages/994', 'messages/991'];
  expect(findPage(createDocumentStore(counting, {}))).toEqual({ ids, rows: 3000 });
  // The range begins at the cursor and the first page is as large as the limit, so three rows are
  // enough.
  expect(findPage(createDocumentStore(counting, { messages: ['roomId at'] }))).toEqual({ ids, rows: 3 });
  // A store that doesn't name the index drops it, and the whole collection is read again.
  expect(findPage(createDocumentStore(counting, {}))).toEqual({ ids, rows: 3000 });
});

test('words lead to the messages of a file that is older than their index, while people go on writing', () => {
  const database = openDatabase(':memory:');
  let documents = createDocumentStore(database);
  const write = (id: string, roomId: string, content: string) =>
    documents.set(`messages-projection-2n/${id}`, { type: 'text', roomId, text: [{ type: 'text', content }] });
  write('a', 'site', 'The wall');
  write('b', 'other', 'A wall');
  write('c', 'site', 'Walls and doors');
  write('d', 'site', 'The wall again');
  // Without this table the next store takes the file for one whose words were never indexed.
  database.exec('DROP TABLE document_words');
  documents = createDocumentStore(database);
  const find = (word: string) => [...documents.searchWords('site', [word])].map(({ path }) => path.split('/')[1]);
  // So that each turn has time for one document alone.
  let time = 0;
  // The end of a turn is set at 20 and the next look at the clock gives 20, so the loop stops
  // after one document.
  const clock = jest.spyOn(performance, 'now').mockImplementation(() => (time += 10));
  expect(documents.indexMoreWords()).toBe(true);
  // Indexing goes from the newest document back, so d comes first; `all` is found inside `wall`.
  expect(find('all')).toEqual(['d']);
  // These writes hit documents still waiting (a, c), one already indexed (d) and a new one (e).
  write('a', 'site', 'The wall is dry');
  write('c', 'site', 'Doors');
  documents.delete('messages-projection-2n/d');
  write('e', 'site', 'One more wall');
  // The new store must go on from the stored mark, not start over.
  documents = createDocumentStore(database);
  while (documents.indexMoreWords());
  clock.mockRestore();
  // b is in another room, c has lost its walls and d is gone.
  expect([find('all'), find('dry'), find('door')]).toEqual([['e', 'a'], ['a'], ['c']]);
});

test('a killed process leaves every write that it had finished, and the way to find it', async () => {
  const file = createFile();
  const script = join(__dirname, 'testing', 'writer.ts');
  const writer = spawn(process.execPath, ['--import', 'tsx', script, file], { stdio: ['ignore', 'pipe', 'inherit'] });
  let finished = '';
  for await (const part of writer.stdout) {
    finished += part;
    // SIGKILL can't be handled, so the writer gets no chance to close its database.
    if (finished.length > 1000) writer.kill('SIGKILL');
  }
  const documents = createDocumentStore(openDatabase(file), { things: ['n'] });
  // What follows the last line break may be half a number, so it's left out.
  const numbers = finished.split('\n').slice(0, -1).map(Number);
  // Without this, a writer that printed nothing would let the loop below pass.
  expect(numbers.length).toBeGreaterThan(200);
  for (const n of numbers) {
    // The lists must be equally long, so a document found twice fails too.
    expect(documents.find({ collection: 'things', where: fieldEquals('n', n) })).toMatchObject([
      { path: `things/${n}` },
    ]);
  }
});
