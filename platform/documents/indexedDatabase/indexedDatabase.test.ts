/*
 * Compares the database over SQLite with fake-indexeddb by giving both the same random steps,
 * transaction by transaction, and comparing the answers as text. `makeStep` draws a step, `ask`
 * puts it to one of the databases, and `take` gathers the answers of a transaction. Everything is
 * drawn from one seeded generator, whose seed is in the name of the test. A second test lets the
 * disk fill up in the middle of a transaction.
 */
import * as reference from 'fake-indexeddb';
import { createRandom } from '../../../service/random';
import { openSqlite } from '../../../testing/barePhone/sqlite';
import { createIndexedDatabase, KeyRange } from '.';

/** SEED=… repeats the steps of that run. */
const seed = Number(process.env.SEED ?? Math.floor(Math.random() * 2 ** 31));
/**
 * Shared by all that is drawn, so one more or one fewer draw anywhere changes the steps that a
 * seed stands for.
 */
const random = createRandom(seed);
const TRANSACTIONS = 300;
const MOST_STEPS = 40;

/**
 * Must be called right after the request is made, before it can answer.
 */
const outcomeOf = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

function openDatabase(factory: Pick<IDBFactory, 'open'>): Promise<IDBDatabase> {
  // Without this beginning of the name, `createIndexedDatabase` refuses to open it.
  const request = factory.open('firestore/any', 18);
  request.onupgradeneeded = () => {
    const store = request.result.createObjectStore('entries', { keyPath: ['name', 'place'] });
    // An entry without a number has no key here, so it is in the store but not in the index.
    store.createIndex('byNumber', ['number', 'place']);
  };
  return outcomeOf(request);
}

const texts = ['', 'a', 'ab', 'a\u0001\u0001b', 'a\u0000', 'b', 'é', 'Z', 'zz', '\u0002', 'a\u0001'];
const makePlace = () => [random.pick(texts), random.between(0, 2)];
const makeKey = () => [random.chance(0.3) ? random.pick(texts) : random.between(-5, 60), makePlace()];

/** A part of the store or of its index, often the same. */
function makeRange(
  isOfIndex: boolean,
): [lower: IDBValidKey, upper: IDBValidKey, lowerOpen: boolean, upperOpen: boolean] {
  // An entry with the number 50 lies outside: its key in the index, [50, place], is longer than
  // [50] and so sorts after it.
  if (random.chance(0.3)) return [[0], [50], false, false];
  const keys = isOfIndex ? [[random.between(0, 20)], [random.between(20, 50)]] : [makeKey(), makeKey()];
  // A range whose lower end is above its upper one is refused, hence the sorting.
  const [lower = '', upper = ''] = keys.sort((one, other) => reference.indexedDB.cmp(one, other));
  // Equal ends must both be closed, or the range is refused as well.
  const isOpen = () => reference.indexedDB.cmp(lower, upper) !== 0 && random.chance(0.5);
  return [lower, upper, isOpen(), isOpen()];
}

function makeStep() {
  const isOfIndex = random.chance(0.5);
  const [name, place] = makeKey();
  return {
    kind: random.pick(['put', 'put', 'put', 'delete', 'get', 'getAll', 'getAll', 'follow', 'follow'] as const),
    value: { name, place, number: random.chance(0.8) ? random.between(0, 50) : undefined, text: random.pick(texts) },
    key: makeKey(),
    isOfIndex,
    range: makeRange(isOfIndex),
    limit: random.chance(0.7) ? undefined : random.between(1, 9),
    direction: random.pick(['next', 'next', 'prev'] as const),
    move: random.pick(['continue', 'skip', 'delete'] as const),
  };
}
type Step = ReturnType<typeof makeStep>;

/** Everything that a cursor comes by. */
const follow = (request: IDBRequest<IDBCursorWithValue | null>, { move, direction }: Step) =>
  new Promise((resolve, reject) => {
    const found: unknown[] = [];
    request.onerror = () => reject(request.error);
    request.onsuccess = () => {
      const cursor = request.result;
      if (!cursor) return resolve(found);
      const { key, primaryKey, value } = cursor;
      // Noted before the cursor moves on, as the same cursor may come back with other contents.
      found.push([key, primaryKey, value]);
      const first = (key as IDBValidKey[])[0];
      if (move === 'delete' && found.length % 3 === 0) cursor.delete();
      // A key to continue at must lie ahead in the direction of the cursor. When the third entry
      // found begins with 7, it goes on at [11], which is 7 + 1 + 3.
      const mustSkip = move === 'skip' && direction === 'next' && typeof first === 'number';
      cursor.continue(mustSkip ? [first + 1 + (found.length % 9)] : undefined);
    };
  });

function ask(store: IDBObjectStore, Range: typeof IDBKeyRange, step: Step): Promise<unknown> {
  const source = step.isOfIndex ? store.index('byNumber') : store;
  const range = Range.bound(...step.range);
  // Functions, so that only the chosen request is made.
  const questions: Record<Step['kind'], () => Promise<unknown>> = {
    put: () => outcomeOf(store.put(step.value)),
    // A range drawn for the index doesn't fit the keys of the store, so a single key is deleted
    // then.
    delete: () => outcomeOf(store.delete(step.isOfIndex ? step.key : range)),
    get: () => outcomeOf(store.get(step.key)),
    getAll: () => outcomeOf(source.getAll(range, step.limit)),
    follow: () => follow(source.openCursor(range, step.direction), step),
  };
  return questions[step.kind]();
}

async function take(database: IDBDatabase, Range: typeof IDBKeyRange, steps: readonly Step[]): Promise<string> {
  const transaction = database.transaction(['entries'], 'readwrite');
  // Listens before the first request, so that the end of the transaction can't be missed.
  const done = new Promise<void>((resolve) => {
    transaction.oncomplete = () => resolve();
  });
  const store = transaction.objectStore('entries');
  // All steps are asked without waiting in between, which keeps them in one transaction and in
  // order.
  const answers = await Promise.all(steps.map((step) => ask(store, Range, step)));
  await done;
  // As text, a field that is undefined equals one that is absent, and an undefined answer reads
  // null.
  return JSON.stringify(answers);
}

test(`it answers as a browser's database does (SEED=${seed})`, async () => {
  const factory = createIndexedDatabase({ open: () => openSqlite(':memory:'), remove() {} }) as unknown as IDBFactory;
  const ours = await openDatabase(factory);
  const theirs = await openDatabase(new reference.IDBFactory());
  // Both databases keep their entries from one round to the next, so a difference can stem from an
  // earlier transaction.
  for (let count = 0; count < TRANSACTIONS; count += 1) {
    const steps = random.several(MOST_STEPS, makeStep);
    const expected = await take(theirs, reference.IDBKeyRange, steps);
    expect(await take(ours, KeyRange as unknown as typeof IDBKeyRange, steps)).toBe(expected);
  }
});

test('on a full phone a transaction fails, and none of its requests: from that alone the library recovers', async () => {
  let isFull = false;
  const beforeStatement = () => {
    // The wording matters: `isFull` in the database file looks for "disk is full" in it.
    if (isFull) throw new Error('database or disk is full');
  };
  const open = () => openSqlite(':memory:', beforeStatement);
  const database = await openDatabase(createIndexedDatabase({ open, remove() {} }) as unknown as IDBFactory);
  const transaction = database.transaction('entries', 'readwrite');
  const store = transaction.objectStore('entries');
  const onerror = jest.fn();
  // The first put that succeeds fills the disk, while others of the thousand are still to come.
  const onsuccess = () => {
    isFull = true;
  };
  for (let name = 0; name < 1000; name += 1) Object.assign(store.put({ name, place: 0 }), { onsuccess, onerror });
  // Waits for the abort alone. If the transaction completed instead, the test would run out of
  // time.
  await new Promise((resolve) => Object.assign(transaction, { onabort: resolve }));
  expect(transaction.error).toEqual(new Error('database or disk is full'));
  expect(onerror).not.toHaveBeenCalled();
});
