/** @jest-environment ./testing/clientEnvironment.js */
import {
  and,
  Bytes,
  type CollectionReference,
  collection,
  documentId,
  endAt,
  endBefore,
  FieldPath,
  getDocsFromCache,
  getDocsFromServer,
  limit,
  limitToLast,
  onSnapshot,
  or,
  orderBy,
  type Query,
  type QueryFilterConstraint,
  type QueryNonFilterConstraint,
  query,
  startAfter,
  startAt,
  where,
} from 'firebase/firestore';
import { openDatabase } from '../database';
import { createRandom } from '../random';
import { createDocumentStore } from './store';
import { startLiveService } from './testing/liveService';
import type { Fields, StoredDocument, Value } from './types';

/**
 * The test's name shows the seed, so that a failing run can be repeated with SEED.
 */
const seed = Number(process.env.SEED ?? Date.now() % 1_000_000);
const { between, chance, pick, several } = createRandom(seed);
const below = (end: number) => between(0, end - 1);

const scalars: readonly Value[] = [
  ...[null, false, true],
  ...[Number.NaN, Number.NEGATIVE_INFINITY, -2.5, -1, 0, 1, 1.5, 2 ** 60, Number.POSITIVE_INFINITY],
  ...[new Date(-1), new Date(0), new Date('2027-03-01T10:00:00.123Z')],
  ...['', '\0', 'a', 'a\0b', 'ab', 'b', 'é', '\uffee', '😀'],
  ...[[], [0], [0, 255], [97]].map((bytes) => new Uint8Array(bytes)),
];
const makeMap = (): Value =>
  Object.fromEntries(several(3, () => [pick(['x', 'x-y', 'a.b', '`', '\\', '1', 'é']), pick(scalars)]));
const makeId = () => pick(['', 'a', 'A', '-', '😀', '\uffee']) + below(1000);

function makeFields(): Fields {
  const all: Fields = {
    any: pick([() => pick(scalars), () => several(3, () => pick(scalars)), makeMap])(),
    few: below(4),
    text: pick(['a', 'b', 'c']),
    list: several(3, () => below(4)),
    map: makeMap(),
  };
  // Each field is missing from about every tenth document, so about 59 in 100 have all five.
  return Object.fromEntries(Object.entries(all).filter(() => chance(0.9)));
}

const names = ['any', 'few', 'text', 'list', 'map'];
const fields = [...names, ...['x', 'x-y', 'a.b', '`'].map((name) => new FieldPath('map', name)), documentId()];
const operators = ['==', '!=', 'in', 'not-in', 'array-contains', 'array-contains-any', '<', '<=', '>', '>='] as const;

/**
 * Draws from the same small sets as the documents, so that filters and cursors often hit
 * something.
 */
function makeValueFor(field: string | FieldPath): unknown {
  if (field === 'few' || field === 'list') return below(4);
  if (field === 'text') return pick(['a', 'b', 'c']);
  if (field instanceof FieldPath && field.isEqual(documentId())) return makeId();
  const value = pick([() => pick(scalars), makeMap])();
  return ArrayBuffer.isView(value) ? Bytes.fromUint8Array(value as Uint8Array) : value;
}

function makeFilter(depth = 0): QueryFilterConstraint {
  // Nests two levels at most, so one filter holds up to four conditions.
  if (depth < 2 && chance(0.25)) return pick([and, or])(makeFilter(depth + 1), makeFilter(depth + 1));
  const [field, operator] = [pick(fields), pick(operators)];
  const takesList = ['in', 'not-in', 'array-contains-any'].includes(operator);
  return where(field, operator, takesList ? [makeValueFor(field), makeValueFor(field)] : makeValueFor(field));
}

/** What the indexes can serve in one direction, and have to leave alone in mixed ones. */
const indexedOrders = [['any'], ['few', 'any'], ['few', 'text'], ['text', 'few', 'any'], [new FieldPath('map', 'x')]];

type Question = { readonly asked: Query; readonly isFromTheEnd: boolean };

/** The SDK refuses some combinations: then another is tried. */
function makeQuestion(things: CollectionReference): Question {
  const orders = chance(0.5) ? pick(indexedOrders) : several(2, () => pick(fields));
  // A cursor names at least one value, and may name fewer than there are orders.
  const makeCursor = () => orders.slice(0, 1 + below(orders.length)).map(makeValueFor);
  const isFromTheEnd = orders.length > 0 && chance(0.2);
  try {
    const rest: QueryNonFilterConstraint[] = orders.map((field) => orderBy(field, pick(['asc', 'desc'])));
    if (orders.length > 0 && chance(0.4)) rest.push(pick([startAt, startAfter])(...makeCursor()));
    if (orders.length > 0 && chance(0.4)) rest.push(pick([endAt, endBefore])(...makeCursor()));
    if (isFromTheEnd) rest.push(limitToLast(1 + below(10)));
    else if (chance(0.4)) rest.push(limit(1 + below(10)));
    const filters = several(3, makeFilter);
    const asked = filters.length > 0 ? query(things, and(...filters), ...rest) : query(things, ...rest);
    return { asked, isFromTheEnd };
  } catch {
    return makeQuestion(things);
  }
}

test(`the server finds what the client finds in a copy of everything, indexes or not (SEED=${seed})`, async () => {
  const indexes = { things: ['any', 'few any', 'few text', 'list[] few', 'map{:}', 'text few any'] };
  // The same documents with and without indexed fields: both stores have to answer alike,
  // whichever plan they choose.
  const stores = [indexes, {}].map((fields) => createDocumentStore(openDatabase(':memory:'), fields));
  for (let count = 0; count < 150; count++) {
    const [path, content] = [`things/${makeId()}`, makeFields()];
    for (const store of stores) store.set(path, content);
  }
  const [documents] = stores as [(typeof stores)[number]];
  let answers: StoredDocument[][] = [];
  // The service works on the first store, but each of its searches is put to both. `answers` keeps
  // only the latest, so the questions below have to be asked one at a time.
  const search: typeof documents.search = (...question) => {
    answers = stores.map((store) => store.search(...question));
    return documents.search(...question);
  };

  const scan: typeof documents.scan = (...question) => {
    search(...question);
    // The order is that of the search, and each path that the scan found too is crossed off. What
    // the scan lacks drops out of the answer; what it has in excess empties `answers`, which then
    // can't equal the two lists expected below.
    const scanned = stores.map((store) => new Set([...store.scan(...question)].flat().map(({ path }) => path)));
    // What is read in parts comes in any order, but has to be the same.
    answers = answers.map((answer, at) => answer.filter(({ path }) => scanned[at]?.delete(path)));
    if (scanned.some(({ size }) => size > 0)) answers = [];
    return documents.scan(...question);
  };

  const service = await startLiveService({ documents: { ...documents, search, scan } });
  const things = collection(service.createClient('ana'), 'things');
  // Waits until the client holds everything, as its cache is the measure for all that follows. The
  // listener stays open, and its limit of 1000 cuts off none of the 150 documents. Without
  // metadata changes, the step from cached to confirmed could pass without a call.
  await new Promise<void>((resolve, reject) => {
    const everything = query(things, limit(1000));
    onSnapshot(everything, { includeMetadataChanges: true }, ({ metadata }) => metadata.fromCache || resolve(), reject);
  });
  for (let count = 0; count < 150; count++) {
    const { asked, isFromTheEnd } = makeQuestion(things);
    const expected = (await getDocsFromCache(asked)).docs.map(({ ref }) => ref.path);
    // For `limitToLast` the SDK asks the server in the opposite order with a plain limit, and
    // turns the result round itself. The stores see only that reversed question.
    if (isFromTheEnd) expected.reverse();
    try {
      await getDocsFromServer(asked);
    } catch (error) {
      // A question that is refused as invalid is skipped, while any other error fails the test.
      expect(error).toMatchObject({ code: 'invalid-argument' });
      continue;
    }
    const found = answers.map((answer) => answer.map(({ path }) => path));
    // The order of the paths counts too, and `count` tells which question failed.
    expect({ count, found }).toEqual({ count, found: [expected, expected] });
  }
  await service.close();
}, 30_000);
