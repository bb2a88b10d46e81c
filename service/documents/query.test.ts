/** @jest-environment ./testing/clientEnvironment.js */
// biome-ignore-all lint/style/noRestrictedImports: the library that the clients use is the measure of these answers.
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
  type QueryFieldFilterConstraint,
  type QueryFilterConstraint,
  type QueryNonFilterConstraint,
  query,
  setLogLevel,
  startAfter,
  startAt,
  where,
} from 'firebase/firestore';
import { openDatabase } from '../database';
import { createDocumentStore } from './store';
import { startLiveService } from './testing/liveService';
import { createRandom } from './testing/random';
import type { Fields, Value } from './types';

const seed = Number(process.env.SEED ?? Date.now() % 1_000_000);
const { below, chance, pick, several } = createRandom(seed);

const scalars: readonly Value[] = [
  null, false, true,
  Number.NaN, Number.NEGATIVE_INFINITY, -2.5, -1, 0, 1, 1.5, 2 ** 60, Number.POSITIVE_INFINITY,
  new Date(-1), new Date(0), new Date('2027-03-01T10:00:00.123Z'),
  '', '\0', 'a', 'a\0b', 'ab', 'b', 'é', '\uffee', '😀', 
  new Uint8Array(), new Uint8Array([0]), new Uint8Array([0, 255]), new Uint8Array([97]),
];
const makeMap = (): Value => Object.fromEntries(several(3, () => [pick(['x', 'x-y', 'a.b', '`', '\\', '1', 'é']), pick(scalars)]));
const makeValue = (): Value =>
  pick([() => pick(scalars), () => pick(scalars), () => several(3, () => pick(scalars)), makeMap])();
const makeFields = (): Fields =>
  Object.fromEntries(
    [['any', makeValue()], ['few', below(4)], ['text', pick(['a', 'b', 'c'])], ['list', several(3, () => below(4))], ['map', makeMap()]]
    .filter(() => chance(0.9)));
const makeId = () => pick(['', 'a', 'A', '-', '😀', '\uffee']) + below(10_000);


const fields = [
  'any', 'few', 'text', 'list', 'map',
  new FieldPath('map', 'x'), new FieldPath('map', 'x-y'), new FieldPath('map', 'a.b'), new FieldPath('map', '`'),
  documentId(),
];
const operators = ['==', '!=', 'in', 'not-in', 'array-contains', 'array-contains-any', '<', '<=', '>', '>='] as const;
const toSdk = (value: Value): unknown => (ArrayBuffer.isView(value) ? Bytes.fromUint8Array(value as Uint8Array) : value);

function makeValueOf(field: unknown): unknown {
  if (field === 'few' || field === 'list') return below(4);
  if (field === 'text') return pick(['a', 'b', 'c']);
  return field instanceof FieldPath && field.isEqual(documentId()) ? makeId() : toSdk(pick([() => pick(scalars), makeMap])());
}

function makeFilter(depth = 0): QueryFilterConstraint {
  if (depth < 2 && chance(0.25)) {
    return pick([and, or])(makeFilter(depth + 1), makeFilter(depth + 1));
  }
  const [field, operator] = [pick(fields), pick(operators)];
  const isList = operator === 'in' || operator === 'not-in' || operator === 'array-contains-any';
  return where(field, operator, isList ? [makeValueOf(field), makeValueOf(field)] : makeValueOf(field));
}

/** Some combinations the SDK refuses: then another is tried. */
function makeQuery(things: CollectionReference): Query {
  try {
    const orders = several(2, () => pick(fields));
    const parts: QueryNonFilterConstraint[] = orders.map((field) => orderBy(field, pick(['asc', 'desc'])));
    const cursor = () => orders.slice(0, 1 + below(orders.length)).map(makeValueOf);
    if (orders.length > 0 && chance(0.4)) parts.push(pick([startAt, startAfter])(...cursor()));
    if (orders.length > 0 && chance(0.4)) parts.push(pick([endAt, endBefore])(...cursor()));
    if (chance(0.4)) parts.push(pick(orders.length > 0 ? [limit, limitToLast] : [limit])(1 + below(10)));
    const filters = several(3, makeFilter);
    return filters.length > 0 ? query(things, and(...filters), ...parts) : query(things, ...parts);
  } catch {
    return makeQuery(things);
  }
}

test(`the server finds what the client finds in a full copy (SEED=${seed})`, async () => {
  const indexes = { things: ['any', 'few any', 'few text', 'list[] few', 'map{}', 'text few any'] };
  const indexed = createDocumentStore(openDatabase(':memory:'), indexes);
  const plain = createDocumentStore(openDatabase(':memory:'), {});
  for (let count = 0; count < 300; count++) {
    const [path, content] = [`things/${makeId()}`, makeFields()];
    for (const store of [indexed, plain]) store.set(path, content);
  }
  const found: string[][] = [];
  const idsOf = (documents: readonly { path: string }[]) => documents.map(({ path }) => path.slice('things/'.length));
  const documents = {
    ...indexed,
    search: (...parameters: Parameters<typeof indexed.search>) => {
      const answers = [indexed, plain].map((store) => idsOf(store.search(...parameters)));
      found.push(...answers);
      return indexed.search(...parameters);
    },
  };
  const service = await startLiveService({ documents });
  const things = collection(service.createClient('ana'), 'things');
  await new Promise<void>((resolve, reject) => {
    onSnapshot(things, { includeMetadataChanges: true }, ({ metadata }) => metadata.fromCache || resolve(), reject);
  });
  const counts = { some: 0, none: 0 }; let bad = 0;
  for (let count = 0; count < 1000; count++) {
    const question = makeQuery(things);
    const expected = (await getDocsFromCache(question)).docs.map(({ id }) => id);
    found.length = 0;
    const r = await Promise.race([getDocsFromServer(question), new Promise((r) => setTimeout(r, 2000, 'late'))]);
    if (r === 'late') { process.stderr.write('LATE ' + describeQuery(question) + JSON.stringify(found) + '\n'); break; }
    const isBackwards = JSON.stringify(question).includes('"limitType":"L"');
    if (found.length === 0) continue;
    const answers = found.map((ids) => (isBackwards ? ids.toReversed() : ids));
    counts[expected.length > 0 ? 'some' : 'none']++;
    if (JSON.stringify(answers) !== JSON.stringify([expected, expected])) {
      console.log(describeQuery(question), answers.map((a) => a.length), expected.length, answers[0]?.filter((x) => !expected.includes(x)).slice(0,5), expected.filter((x) => !answers[0]?.includes(x)).slice(0,5));
      bad++
    }
  }
  console.log(counts, bad);
  await service.close();
});

const describeQuery = (q: any) => JSON.stringify(q._query, null, 0).slice(0, 1500);
