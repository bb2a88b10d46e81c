import { types } from 'node:util';
import type { Value } from './types';

/**
 * The order of stored values, across types and within them. The client sorts and filters its own copy by the same rules,
 * so a difference here shows as rows that jump when the server's answer arrives.
 */
const ranks = { null: 0x10, boolean: 0x18, number: 0x20, date: 0x28, text: 0x30, bytes: 0x38, list: 0x40, map: 0x48 };

type Kind = keyof typeof ranks;

export function kindOf(value: Value): Kind {
  switch (typeof value) {
    case 'string':
      return 'text';
    case 'number':
    case 'boolean':
      return typeof value as 'number' | 'boolean';
    default:
      if (value === null) return 'null';
      if (Array.isArray(value)) return 'list';
      if (types.isDate(value)) return 'date';
      return ArrayBuffer.isView(value) ? 'bytes' : 'map';
  }
}

export const isMap = (value: Value | undefined): value is { readonly [key: string]: Value } =>
  value !== undefined && kindOf(value) === 'map';

export function compareValues(left: Value, right: Value): number {
  const kind = kindOf(left);
  const rightKind = kindOf(right);
  if (kind !== rightKind) return ranks[kind] - ranks[rightKind];
  switch (kind) {
    case 'null':
      return 0;
    case 'boolean':
    case 'date':
      return Number(left) - Number(right);
    case 'number':
      return compareNumbers(left as number, right as number);
    case 'text':
      return compareTexts(left as string, right as string);
    default:
      return compareKeys(toKey(left), toKey(right));
  }
}

/** Not a number comes before all numbers. */
function compareNumbers(left: number, right: number): number {
  if (left === right) return 0;
  if (Number.isNaN(left)) return Number.isNaN(right) ? 0 : -1;
  return left < right ? -1 : 1;
}

const isSurrogate = (unit: number) => (unit & 0xf800) === 0xd800;

/** As UTF-8 sorts. JavaScript's own order differs where a character takes two units. */
function compareTexts(left: string, right: string): number {
  if (left === right) return 0;
  const length = Math.min(left.length, right.length);
  for (let at = 0; at < length; at++) {
    const [a, b] = [left.charCodeAt(at), right.charCodeAt(at)];
    if (a === b) continue;
    return isSurrogate(a) === isSurrogate(b) ? a - b : isSurrogate(a) ? 1 : -1;
  }
  return left.length - right.length;
}

/** Bytes that sort as the values do, one in each character. Joined keys sort by their first value, then by the next. */
export type Key = string;

export const compareKeys = (left: Key, right: Key): number => (left < right ? -1 : left > right ? 1 : 0);

/** Sorts before every value. */
export const absentKey: Key = '\x08';
/** Sorts after whatever is joined to this key, and before the keys of greater values. */
export const afterKey = (key: Key): Key => `${key}\xff`;

/** Between these lie the keys of all values of the same type. */
export function rangeOfKind(value: Value): readonly [from: Key, to: Key] {
  const rank = ranks[kindOf(value)];
  return [String.fromCharCode(rank), String.fromCharCode(rank + 1)];
}

const endOfItems = '\0';

export function toKey(value: Value): Key {
  const kind = kindOf(value);
  const rank = String.fromCharCode(ranks[kind]);
  switch (kind) {
    case 'null':
      return rank;
    case 'boolean':
      return rank + (value ? '\x01' : '\0');
    case 'number':
    case 'date':
      return rank + numberToBytes(Number(value));
    case 'text':
      return rank + terminate(textToBytes(value as string));
    case 'bytes':
      return rank + terminate(Buffer.from(value as Uint8Array).toString('latin1'));
    case 'list':
      return rank + (value as readonly Value[]).map(toKey).join('') + endOfItems;
    case 'map': {
      const map = value as { readonly [key: string]: Value };
      const items = Object.keys(map).sort();
      return rank + items.map((name) => toKey(name) + toKey(map[name] as Value)).join('') + endOfItems;
    }
  }
}

/** The end of a text sorts before any further character of it, a zero byte included. */
const terminate = (bytes: string) => `${bytes.includes('\0') ? bytes.replaceAll('\0', '\0\xff') : bytes}\0`;

/** Characters that UTF-8 writes as they are. */
const isPlain = (text: string) => /^[\0-\x7f]*$/.test(text);
const textToBytes = (text: string) => (isPlain(text) ? text : Buffer.from(text).toString('latin1'));

const scratch = Buffer.alloc(8);

function numberToBytes(value: number): string {
  if (Number.isNaN(value)) return '\0'.repeat(8);
  scratch.writeDoubleBE(value === 0 ? 0 : value);
  const isNegative = value < 0;
  for (let at = 0; at < 8; at++) scratch[at] = (scratch[at] as number) ^ (isNegative ? 0xff : at === 0 ? 0x80 : 0);
  return scratch.toString('latin1');
}
