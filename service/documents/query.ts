/*
 * Turns the description of a query into functions that judge and order documents in memory.
 * `prepareQuery` checks limit and cursors, completes the orders and builds the filter's tests
 * once, so that asking about many documents doesn't walk the description again. A document's
 * position is the list of its values in the ordered fields. Cursors and `sortDocuments` go by the
 * same comparison of positions, so they agree on what comes first.
 */
import { InvalidInput } from './invalidInput';
import { compareValues, isMap, kindOf } from './order';
import { splitPath } from './path';
import type { Cursor, FieldPath, Filter, Order, Query, StoredDocument, Value } from './types';

export type FieldFilter = Extract<Filter, { kind: 'field' }>;

/** A query made ready to be asked about many documents. */
export interface PreparedQuery {
  readonly collection: string;
  readonly limit: number | undefined;
  /** Every document of the answer passes each of these, and perhaps more. */
  readonly required: readonly FieldFilter[];
  /** Ends with the document's id, so that no two documents are equal. */
  readonly orders: readonly Order[];
  /**
   * `before` puts a cursor in front of the documents equal to it: a start then takes them in, an
   * end leaves them out.
   */
  readonly startAt: Cursor | undefined;
  readonly endAt: Cursor | undefined;
  /** Whether the document belongs to the answer, the limit aside. */
  matches(document: StoredDocument): boolean;
  /** What `compare` needs of a document. */
  positionOf(document: StoredDocument): Position;
  compare(left: Position, right: Position): number;
}
export type Position = readonly Value[];

type Test<Subject> = (subject: Subject) => boolean;

export function prepareQuery(query: Query): PreparedQuery {
  const { collection, where, orderBy = [], startAt, endAt, limit } = query;
  // A search counts matches down to exactly zero, which a fraction would step over.
  if (limit !== undefined && !(Number.isInteger(limit) && limit > 0))
    throw new InvalidInput('A limit is a whole number above zero');
  // The id follows the direction of the last order: `at` descending becomes `at` descending, id
  // descending. Without orders it's id ascending.
  const orders = orderBy.some(({ field }) => isId(field))
    ? orderBy
    : [...orderBy, { field: 'id' as const, descending: orderBy.at(-1)?.descending ?? false }];
  // Fewer values are fine: `compare` stops at the shorter list, so a cursor with one value may
  // equal many documents.
  for (const cursor of [startAt, endAt]) {
    if (cursor && cursor.values.length > orders.length) throw new InvalidInput('A cursor has more values than orders');
  }

  // Despite the cast, a missing field leaves undefined here. `isWithin` looks for that, so compare
  // positions only of documents that matched.
  const positionOf = (document: StoredDocument) => orders.map(({ field }) => valueAt(document, field) as Value);
  const compare = (left: Position, right: Position) => {
    const length = Math.min(left.length, right.length);
    for (let at = 0; at < length; at++) {
      const difference = compareValues(left[at] as Value, right[at] as Value);
      // With `at` descending, 5 against 3 comes out negative, so 5 goes first.
      if (difference !== 0) return orders[at]?.descending ? -difference : difference;
    }
    return 0;
  };

  const passes = where ? prepareFilter(where) : () => true;
  const isWithin = (document: StoredDocument) => {
    const position = positionOf(document);
    // A document without one of the ordered fields isn't in the answer, even when there is no
    // cursor. A stored null does count as a value.
    if (position.includes(undefined as never)) return false;
    // Without a cursor, 1 and -1 stand for well inside. With a start at 1000, descending and
    // `before` false, 1000 gives 0 and is out, while 997 gives more than 0 and is in.
    const fromStart = startAt ? compare(position, startAt.values) : 1;
    const fromEnd = endAt ? compare(position, endAt.values) : -1;
    return (
      (fromStart > 0 || (fromStart === 0 && startAt?.before === true)) &&
      (fromEnd < 0 || (fromEnd === 0 && endAt?.before === false))
    );
  };

  return {
    collection,
    limit,
    required: where ? requiredOf(where) : [],
    orders,
    startAt,
    endAt,
    matches: (document) => passes(document) && isWithin(document),
    positionOf,
    compare,
  };
}

/**
 * Positions are worked out once per document, not at each comparison, and the caller's list keeps
 * its order.
 */
export function sortDocuments(query: PreparedQuery, documents: readonly StoredDocument[]): StoredDocument[] {
  return documents
    .map((document) => ({ document, position: query.positionOf(document) }))
    .sort((left, right) => query.compare(left.position, right.position))
    .map(({ document }) => document);
}

/**
 * The bare string is the document's id; a stored field of that name is the path ['id'].
 */
export const isId = (field: FieldPath): field is 'id' => field === 'id';

export const isSameField = (left: FieldPath, right: FieldPath): boolean =>
  isId(left) || isId(right)
    ? left === right
    : left.length === right.length && left.every((segment, at) => segment === right[at]);

export function valueAt(document: StoredDocument, field: FieldPath): Value | undefined {
  if (isId(field)) return splitPath(document.path).id;
  let value: Value | undefined = document.fields;
  for (const segment of field) {
    // Asking for own properties keeps a name like `constructor` from finding what objects inherit.
    if (!isMap(value) || !Object.hasOwn(value, segment)) return undefined;
    value = value[segment];
  }
  return value;
}

/**
 * For all(a, any(b, c)) this gives a alone, since a document may pass without b or without c. An
 * `any` of one filter is as strict as that filter.
 */
function requiredOf(filter: Filter): readonly FieldFilter[] {
  if (filter.kind === 'field') return [filter];
  return filter.kind === 'all' || filter.filters.length === 1 ? filter.filters.flatMap(requiredOf) : [];
}

function prepareFilter(filter: Filter): Test<StoredDocument> {
  if (filter.kind === 'field') {
    const { field, operator, value } = filter;
    const test = tests[operator](value);
    return (document) => {
      const stored = valueAt(document, field);
      // A missing field fails every operator, `!=` and `not-in` too.
      return stored !== undefined && test(stored);
    };
  }
  const parts = filter.filters.map(prepareFilter);
  // With no parts, `all` lets everything pass and `any` nothing.
  return filter.kind === 'all'
    ? (document) => parts.every((passes) => passes(document))
    : (document) => parts.some((passes) => passes(document));
}

const equals =
  (value: Value): Test<Value> =>
  (stored) =>
    compareValues(stored, value) === 0;
const isIn = (value: Value): Test<Value> => {
  const options = listOf(value).map(equals);
  return (stored) => options.some((isEqual) => isEqual(stored));
};
/** Ranges hold values of one type only. */
const isBeyond =
  (passes: (difference: number) => boolean) =>
  (value: Value): Test<Value> =>
  (stored) =>
    kindOf(stored) === kindOf(value) && passes(compareValues(stored, value));

const tests: { readonly [Operator in FieldFilter['operator']]: (value: Value) => Test<Value> } = {
  '==': equals,
  '!=': (value) => (stored) => stored !== null && compareValues(stored, value) !== 0,
  in: isIn,
  'not-in': (value) => {
    const isListed = isIn(value);
    // A null in the list makes the second condition false for whatever is stored, so nothing
    // passes.
    return (stored) => stored !== null && !isListed(null) && !isListed(stored);
  },
  'array-contains': (value) => (stored) => Array.isArray(stored) && stored.some(equals(value)),
  'array-contains-any': (value) => (stored) => Array.isArray(stored) && stored.some(isIn(value)),
  '<': isBeyond((difference) => difference < 0),
  '<=': isBeyond((difference) => difference <= 0),
  '>': isBeyond((difference) => difference > 0),
  '>=': isBeyond((difference) => difference >= 0),
  'is-null': () => equals(null),
  'is-nan': () => equals(Number.NaN),
};

/** The hosted database takes no more either. */
const mostOptions = 30;

/**
 * 30 values pass and 31 are refused. An empty list is accepted: `in` then finds nothing.
 */
export function listOf(value: Value): readonly Value[] {
  if (!Array.isArray(value) || value.length > mostOptions) {
    throw new InvalidInput(`This operator takes a list of up to ${mostOptions} values`);
  }
  return value;
}
