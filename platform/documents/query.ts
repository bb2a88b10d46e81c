/*
 * Turns a query in the terms of the contract into one of the Firestore library. Filters are
 * translated one by one, groups by recursion, and `buildQuery` puts them before the orders, the
 * bounds and the limit.
 */
import {
  and,
  collection,
  documentId as documentIdField,
  endBefore,
  type Firestore,
  FieldPath as FirestoreFieldPath,
  limit,
  or,
  orderBy,
  type Query,
  type QueryCompositeFilterConstraint,
  type QueryFieldFilterConstraint,
  query,
  startAfter,
  where,
} from 'firebase/firestore';
import {
  type DocumentQuery,
  type DocumentSnapshot,
  documentId,
  type FieldPath,
  type Filter,
  type Place,
} from './contract';
import { getSource } from './snapshots';

/**
 * The library splits a string at its dots, while each part of an array is one name: `['a.b', 'c']`
 * is the field `c` within `a.b`.
 */
const toField = (field: FieldPath) =>
  field === documentId ? documentIdField() : typeof field === 'string' ? field : new FirestoreFieldPath(...field);

type FieldFilter = Extract<Filter, { field: FieldPath }>;

const isFieldFilter = (filter: Filter): filter is FieldFilter => 'field' in filter;

const toFieldConstraint = ({ field, operator, value }: FieldFilter) => where(toField(field), operator, value);

/**
 * `{ any: [A, { all: [B, C] }] }` becomes `or(A, and(B, C))`.
 */
function toConstraint(filter: Filter): QueryFieldFilterConstraint | QueryCompositeFilterConstraint {
  if ('all' in filter) return and(...filter.all.map(toConstraint));
  if ('any' in filter) return or(...filter.any.map(toConstraint));
  return toFieldConstraint(filter);
}

const isPlace = (start: DocumentSnapshot | Place): start is Place => Array.isArray(start);
/**
 * A place holds one value for each order, matched by position. A snapshot is handed over as the
 * library's own, which takes the values from it.
 */
const toStart = (start: DocumentSnapshot | Place) =>
  isPlace(start) ? startAfter(...start) : startAfter(getSource(start));

export function buildQuery(firestore: Firestore, request: DocumentQuery): Query {
  const { filters = [], orders = [] } = request;
  // Orders come first, as the library refuses an `orderBy` after a bound.
  const rest = [
    ...orders.map(({ field, direction }) => orderBy(toField(field), direction === 'descending' ? 'desc' : 'asc')),
    ...(request.startAfter ? [toStart(request.startAfter)] : []),
    ...(request.endBefore ? [endBefore(...request.endBefore)] : []),
    ...(request.limit === undefined ? [] : [limit(request.limit)]),
  ];
  const whole = collection(firestore, request.collection);
  // Joined by `and`, these would be another query to the library than the one that it has kept: neither a later start
  // could go on from there, nor another tab share it.
  if (filters.every(isFieldFilter)) return query(whole, ...filters.map(toFieldConstraint), ...rest);
  // Reached when at least one filter is a group; without filters, `every` is true above. The
  // library takes a group only as the sole filter at the top, so all are joined into one.
  return query(whole, and(...filters.map(toConstraint)), ...rest);
}
