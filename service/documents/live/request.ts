/*
 * Turns the messages of a Firestore client, which arrive as unknown values, into requests and
 * prepared queries. Reading takes two steps: `readRequest` settles the number of the target and
 * leaves its content unread, and `readTarget` later reads that content with the `root` found in
 * the first step. The number is thus known before anything inside the target can fail. Single
 * documents and structured queries both end in `prepareQuery`, and names are cut down to paths
 * below `root` on the way. Input that these functions refuse makes them throw `InvalidInput`.
 */
import { InvalidInput } from '../invalidInput';
import { checkCollectionPath, checkDocumentPath, splitPath } from '../path';
import { type PreparedQuery, prepareQuery } from '../query';
import type { Cursor, FieldPath, Filter, Order, Value } from '../types';
import { decodeValue, recordOf } from '../wireValue';
import { checkHostedLimits } from './hostedLimits';

/**
 * `known` is undefined for a client that brings neither a token nor a time. One that brings
 * something unreadable still has a `known`, so the two cases stay apart.
 */
export type Target = { readonly query: PreparedQuery; readonly known: Known | undefined };

/** What a returning client holds: the documents as of a time (NaN if that can't be read), and how many they are. */
export type Known = { readonly time: number; readonly count: unknown };

/** A message of the client's: a target to listen to, still unread, or one to forget. */
export type Request =
  | { readonly kind: 'listen'; readonly targetId: number; readonly root: string; readonly target: unknown }
  | { readonly kind: 'forget'; readonly targetId: number };

export function readRequest(message: unknown): Request {
  const { database, addTarget: target, removeTarget } = recordOf(message);
  // If a message both adds and removes, the adding wins and `removeTarget` is ignored.
  const targetId = target === undefined ? removeTarget : recordOf(target).targetId;
  if (typeof targetId !== 'number') throw new InvalidInput('The target has no number');
  if (target === undefined) return { kind: 'forget', targetId };
  // Checked after the return above, since forgetting a target needs no database. For
  // `projects/p/databases/d` the root becomes `projects/p/databases/d/documents`.
  if (typeof database !== 'string' || !/^projects\/[^/]+\/databases\/[^/]+$/.test(database)) {
    throw new InvalidInput('The database is not named');
  }
  return { kind: 'listen', targetId, target, root: `${database}/documents` };
}

/** `root` is what the client writes before each path. */
export function readTarget(target: unknown, root: string): Target {
  const { documents, query, resumeToken, readTime, expectedCount: count } = recordOf(target);
  const isKnown = resumeToken !== undefined || readTime !== undefined;
  // The token takes precedence when a client sends both. Either way the result is in milliseconds.
  const time = resumeToken === undefined ? Date.parse(String(readTime)) : readToken(String(resumeToken));
  return {
    query: documents === undefined ? readQuery(recordOf(query), root) : readDocument(recordOf(documents), root),
    known: isKnown ? { time, count } : undefined,
  };
}

/**
 * The token is the decimal text of the time in base64, so 1000 becomes `MTAwMA==`. `readToken` has
 * to be changed along with it, or returning clients lose their place.
 */
export const writeToken = (time: number): string => Buffer.from(String(time)).toString('base64');
/**
 * A token without leading digits gives NaN instead of an error: '?' decodes to nothing at all, for
 * example.
 */
const readToken = (token: string) => Number.parseInt(Buffer.from(token, 'base64').toString(), 10);

/** A single document is a query like any other. */
function readDocument({ documents }: { readonly documents?: unknown }, root: string): PreparedQuery {
  if (!Array.isArray(documents) || documents.length !== 1) throw new InvalidInput('One document is expected');
  const path = readName(documents[0], root);
  checkDocumentPath(path);
  const { collection, id } = splitPath(path);
  return prepareQuery({ collection, where: { kind: 'field', field: 'id', operator: '==', value: id } });
}

function readQuery({ parent, structuredQuery }: { readonly [key: string]: unknown }, root: string): PreparedQuery {
  const { from, where, orderBy = [], startAt, endAt, limit } = recordOf(structuredQuery);
  const { collectionId, allDescendants } = recordOf(listOf(from)[0]);
  if (allDescendants) throw new InvalidInput('Groups of collections are not served');
  // A top-level collection has the root itself as its parent. Otherwise the parent is a document:
  // `rooms/a` below the root with the collection `notes` gives `rooms/a/notes`.
  const collection = parent === root ? String(collectionId) : `${readName(parent, root)}/${collectionId}`;
  checkCollectionPath(collection);
  // Read before the cursors, whose values get their fields from these orders by position.
  const orders = listOf(orderBy).map(readOrder);
  const names = { root, collection };
  const filter = where === undefined ? undefined : readFilter(where, names);
  checkHostedLimits(filter, orders);
  return prepareQuery({
    collection,
    where: filter,
    orderBy: orders,
    startAt: readCursor(startAt, orders, names),
    endAt: readCursor(endAt, orders, names),
    limit: limit as number | undefined,
  });
}

type Names = { readonly root: string; readonly collection: string };

function readName(name: unknown, root: string): string {
  // The slash belongs to the comparison, so a name that merely begins with the same letters as the
  // root doesn't pass.
  if (typeof name !== 'string' || !name.startsWith(`${root}/`))
    throw new InvalidInput('A name is not of this database');
  return name.slice(root.length + 1);
}

function readOrder(order: unknown): Order {
  const { field, direction } = recordOf(order);
  // A missing or unknown direction counts as ascending.
  return { field: readField(field), descending: direction === 'DESCENDING' };
}

function readCursor(cursor: unknown, orders: readonly Order[], names: Names): Cursor | undefined {
  if (cursor === undefined) return undefined;
  const { values = [], before } = recordOf(cursor);
  // The values follow the orders by position, and one beyond them belongs to the id. With one
  // order on `n`, the second value is read as the name of a document.
  return {
    before: before === true,
    values: listOf(values).map((value, at) => readValue(orders[at]?.field ?? 'id', value, names)),
  };
}

/** A document's id travels as the full name of the document. */
function readValue(field: FieldPath, value: unknown, names: Names): Value {
  if (field !== 'id') return decodeValue(value);
  const { referenceValue, arrayValue } = recordOf(value);
  // Operators such as IN bring a list of names, each of which is read like a single one.
  if (arrayValue !== undefined) return listOf(recordOf(arrayValue).values).map((item) => readValue(field, item, names));
  const { collection, id } = splitPath(readName(referenceValue, names.root));
  // Just the id is returned, so without this check a document of another collection would match
  // one here that has the same id.
  if (collection !== names.collection) throw new InvalidInput('A document is of another collection');
  return id;
}

const fieldOperators: { readonly [name: string]: Extract<Filter, { kind: 'field' }>['operator'] } = {
  EQUAL: '==',
  NOT_EQUAL: '!=',
  IN: 'in',
  NOT_IN: 'not-in',
  ARRAY_CONTAINS: 'array-contains',
  ARRAY_CONTAINS_ANY: 'array-contains-any',
  LESS_THAN: '<',
  LESS_THAN_OR_EQUAL: '<=',
  GREATER_THAN: '>',
  GREATER_THAN_OR_EQUAL: '>=',
};

/**
 * These filters bring no value on the wire, so the entry supplies it along with the operator.
 */
const unaryOperators: { readonly [name: string]: Pick<Extract<Filter, { kind: 'field' }>, 'operator' | 'value'> } = {
  IS_NULL: { operator: '==', value: null },
  IS_NOT_NULL: { operator: '!=', value: null },
  IS_NAN: { operator: '==', value: Number.NaN },
  IS_NOT_NAN: { operator: '!=', value: Number.NaN },
};

const maximumDepth = 20;

function readFilter(filter: unknown, names: Names, depth = 0): Filter {
  // The outermost filter has depth 0, so 21 levels are read and the next one throws. `listOf`
  // limits the width of a level but not the depth of this recursion.
  if (depth > maximumDepth) throw new InvalidInput('The filters are nested too deeply');
  const { compositeFilter, fieldFilter, unaryFilter } = recordOf(filter);
  if (compositeFilter !== undefined) {
    const { op, filters } = recordOf(compositeFilter);
    if (op !== 'AND' && op !== 'OR') throw new InvalidInput(`Unknown operator ${op}`);
    return {
      kind: op === 'AND' ? 'all' : 'any',
      filters: listOf(filters).map((part) => readFilter(part, names, depth + 1)),
    };
  }
  const { field: reference, op, value } = recordOf(fieldFilter ?? unaryFilter);
  const field = readField(reference);
  // Tried first, because an entry found here is complete and `value` need not be read.
  const unary = lookUp(unaryOperators, op);
  if (unary) return { kind: 'field', field, ...unary };
  const operator = lookUp(fieldOperators, op);
  if (!operator) throw new InvalidInput(`Unknown operator ${op}`);
  return { kind: 'field', field, operator, value: readValue(field, value, names) };
}

/**
 * `hasOwn` matters because the name comes from the client: `toString` would otherwise find what
 * every object inherits.
 */
const lookUp = <Entry>(table: { readonly [name: string]: Entry }, name: unknown): Entry | undefined =>
  typeof name === 'string' && Object.hasOwn(table, name) ? table[name] : undefined;

/** Of orders and of filters: each is a question about every document. */
const longestList = 100;

function listOf(value: unknown): readonly unknown[] {
  if (!Array.isArray(value) || value.length > longestList) throw new InvalidInput('A list is missing, or too long');
  return value;
}

/** Names with dots between them. Odd ones stand in back-ticks, with a back-slash before a back-tick or a back-slash. */
function readField(reference: unknown): FieldPath {
  const { fieldPath } = recordOf(reference);
  // The id is a plain string, while other fields are lists of names, so a field that is really
  // called `id` becomes ['id'] and stays distinct.
  if (fieldPath === '__name__') return 'id';
  // Sticky, so each match has to begin where the last one ended and nothing is skipped. A dot
  // counts only if something follows it, which refuses `a.`. The path a.`b.c` gives ['a', 'b.c'].
  const segment = /(?:`((?:[^`\\]|\\[`\\])+)`|([^`.\\]+))(\.(?!$)|$)/y;
  const segments: string[] = [];
  const text = String(fieldPath);
  // The second condition sends an empty text through the loop once, where it matches nothing and
  // is refused.
  while (segment.lastIndex < text.length || segments.length === 0) {
    const [, quoted, plain] = segment.exec(text) ?? [];
    const name = quoted?.replace(/\\(.)/g, '$1') ?? plain;
    if (name === undefined) throw new InvalidInput('A field has no valid name');
    segments.push(name);
  }
  return segments;
}
