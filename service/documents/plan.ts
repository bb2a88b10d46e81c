/*
 * Turns documents into sorted string keys, and queries into ranges of such keys. Both sides have
 * to build a key alike: the prefix of the index, then each part in turn, the id last. For a query,
 * the leading parts of an index are fixed by equality, the first open part is bounded, and the
 * plan of greatest worth wins. A range may hold more than the answer, so its reader still has to
 * match and, unless it is sorted, to sort.
 */
import { absentKey, afterKey, compareKeys, isMap, type Key, rangeOfKind, toKey } from './order';
import { splitPath } from './path';
import { type FieldFilter, isId, isSameField, listOf, type PreparedQuery, valueAt } from './query';
import type { FieldPath, StoredDocument, Value } from './types';

type Part = { field: FieldPath; spread?: 'items' | 'entries' };

/** Sorted keys, each of which leads to a document: its indexed values, then its id. */
export type Index = { readonly prefix: Key; readonly parts: readonly Part[] };

const idPart: Part = { field: 'id' };

/** Holds every document of the collection. */
export const idIndex = (collection: string): Index => ({ prefix: `\0\0${toKey(collection)}`, parts: [idPart] });

export function idKeyOf(path: string): Key {
  const { collection, id } = splitPath(path);
  return idIndex(collection).prefix + toKey(id);
}

/** `definition` is a line of the table of indexed fields, `number` its place in the file. */
export function fieldIndex(number: number, definition: string): Index {
  const parts = definition.split(' ').map((name): Part => {
    const [, path = '', mark] = /^([^[{]+)(\[\]|\{:\})?$/.exec(name) ?? [];
    return { field: path.split('.'), spread: mark === '[]' ? 'items' : mark === '{:}' ? 'entries' : undefined };
  });
  // Two characters, the high byte first: 258 becomes \x01\x02. Number 0 would begin like the keys
  // of `idIndex`, and from 65536 on the first character no longer fits a byte.
  return { prefix: String.fromCharCode(number >> 8, number & 0xff), parts: [...parts, idPart] };
}

export function keysOf({ prefix, parts }: Index, document: StoredDocument): readonly Key[] {
  // Continues every key so far with every key of the next part: under `list[] few`, list [1, 2]
  // with few 3 gives two keys. An empty list gives none, so the document isn't in that index.
  const keys = parts.reduce(
    (starts, part) => {
      const ends = partKeysOf(part, valueAt(document, part.field));
      return starts.flatMap((start) => ends.map((end) => start + end));
    },
    [prefix],
  );
  return keys.length > 1 ? [...new Set(keys)] : keys;
}

function partKeysOf({ spread }: Part, value: Value | undefined): readonly Key[] {
  if (spread === 'items') return Array.isArray(value) ? value.map(toKey) : [];
  if (spread === 'entries') {
    return isMap(value) ? Object.entries(value).map(([name, item]) => toKey(name) + toKey(item)) : [];
  }
  return [value === undefined ? absentKey : toKey(value)];
}

export type Range = { readonly from: Key; readonly to: Key };
/** Where to read. What is found there still has to match the query. */
export type Plan = {
  readonly ranges: readonly Range[];
  /** Each range holds its documents in the query's order, or in the opposite one. */
  readonly isSorted: boolean;
  readonly isDescending: boolean;
  /** Only a part of the collection is read, however large that is. */
  readonly isNarrow: boolean;
};

export function choosePlan(query: PreparedQuery, indexes: readonly Index[]): Plan {
  const plans = indexes.flatMap((index) => planFor(query, index) ?? []);
  // Needs at least one usable index, as `reduce` throws on an empty list. `idIndex` has no spread
  // part, so it yields a plan for any query. On a tie the earlier index stays.
  return plans.reduce((best, plan) => (plan.worth > best.worth ? plan : best));
}

const maximumRanges = 200;

/** For a query that names an entry of the map, its value comes next. */
function partsFor({ required }: PreparedQuery, { parts }: Index): readonly Part[] {
  return parts.flatMap((part) => {
    const name = part.spread === 'entries' && nameInside(part.field, required);
    // The key of an entry is that of its name, then that of its value. So `map{:}` can be read as
    // two parts, the second of them like a plain field map.x.
    return name && !isId(part.field) ? [part, { field: [...part.field, name] }] : part;
  });
}

function planFor(query: PreparedQuery, index: Index): (Plan & { worth: number }) | undefined {
  const { prefix } = index;
  const parts = partsFor(query, index);
  let starts: readonly Key[] = [prefix];
  let fixed = 0;
  for (const part of parts) {
    const keys = fixedKeysOf(part, query.required);
    // Ends at the first part that isn't fixed, since keys are grouped by what comes earlier. 20
    // values times 10 still make 200 ranges; times 11, the second part stays open instead.
    if (!keys || keys.length * starts.length > maximumRanges) break;
    starts = starts.flatMap((start) => keys.map((key) => start + key));
    fixed++;
  }
  const rest = parts.slice(fixed);
  // An open spread part would show a document once for each item, and not at all for an empty
  // list.
  if (rest.some(({ spread }) => spread)) return undefined;

  // Within one range a fixed plain field has a single value, so ordering by it changes nothing. A
  // fixed item doesn't settle the whole list.
  const isFixed = (field: FieldPath) =>
    parts.slice(0, fixed).some((part) => !part.spread && isSameField(part.field, field));
  const orders = query.orders.filter(({ field }) => !isFixed(field));
  const isDescending = orders[0]?.descending ?? false;
  const isSorted =
    orders.length === rest.length &&
    orders.every(
      ({ field, descending }, at) => isSameField(field, rest[at]?.field ?? []) && descending === isDescending,
    );

  const bounds = [...rangesOn(rest[0], query.required)];
  // Cursor values line up with the query's orders from the first on. Once a fixed order is
  // dropped, their joined key no longer fits what follows a start.
  if (isSorted && orders.length === query.orders.length) bounds.push(...rangesOfCursors(query, isDescending));
  const from =
    bounds
      .map((bound) => bound.from)
      .sort(compareKeys)
      .at(-1) ?? '';
  const to = bounds.map((bound) => bound.to).sort(compareKeys)[0] ?? afterKey('');
  // A fixed part counts more than order and bounds together. For few == 1 ordered by any, `few
  // any` is worth 4 + 2 = 6, but `few text` only 4.
  return {
    ranges: starts.map((start) => ({ from: start + from, to: start + to })),
    isSorted,
    isDescending,
    isNarrow: fixed > 0,
    worth: rest.length === 0 ? Number.POSITIVE_INFINITY : fixed * 4 + (isSorted ? 2 : 0) + (bounds.length > 0 ? 1 : 0),
  };
}

/** The entry of a map that the query asks about. */
function nameInside(map: FieldPath, required: readonly FieldFilter[]): string | undefined {
  if (isId(map)) return undefined;
  const inside = required.find(
    ({ field }) => !isId(field) && isSameField(field.slice(0, map.length), map) && field.length > map.length,
  );
  return inside?.field[map.length];
}

/** The few keys that the part can have in any answer, if the query says so. */
function fixedKeysOf({ field, spread }: Part, required: readonly FieldFilter[]): readonly Key[] | undefined {
  if (spread === 'entries') {
    const name = nameInside(field, required);
    return name === undefined ? undefined : [toKey(name)];
  }
  const [one, several] = spread ? ['array-contains', 'array-contains-any'] : ['==', 'in'];
  for (const filter of required) {
    if (!isSameField(filter.field, field)) continue;
    if (filter.operator === one) return [toKey(filter.value)];
    if (filter.operator === several) return [...new Set(listOf(filter.value).map(toKey))];
  }
  return undefined;
}

function rangesOn(part: Part | undefined, required: readonly FieldFilter[]): Range[] {
  return required.flatMap(({ field, operator, value }) => {
    if (!part || !/^[<>]/.test(operator) || !isSameField(field, part.field)) return [];
    const key = toKey(value);
    const [from, to] = rangeOfKind(value);
    // In a key the value is followed by more, at least the id. `afterKey` skips all of that for >
    // and takes it in for <=.
    return {
      from: operator === '>' ? afterKey(key) : operator === '>=' ? key : from,
      to: operator === '<' ? key : operator === '<=' ? afterKey(key) : to,
    };
  });
}

function rangesOfCursors({ startAt, endAt }: PreparedQuery, isDescending: boolean): Range[] {
  return [startAt, endAt].flatMap((cursor, at) => {
    if (!cursor) return [];
    const key = cursor.values.map(toKey).join('');
    // Descending queries are mirrored: a start before 3 becomes the upper end, and lies after all
    // keys that begin with 3, so that these are read.
    const place = cursor.before === isDescending ? afterKey(key) : key;
    const isLower = (at === 0) !== isDescending;
    return isLower ? { from: place, to: afterKey('') } : { from: '', to: place };
  });
}
