/*
 * Translates between stored values and the tagged JSON of the Firestore protocol. Encoding picks
 * the tag by the kind of value and recurses through lists and maps. Decoding starts from unknown
 * input, checks the content against its tag and throws InvalidInput for what doesn't fit.
 */
import { InvalidInput } from './invalidInput';
import { kindOf } from './order';
import type { Fields, Value } from './types';

/** A value as the client's SDK writes it in JSON. Documents are stored in this form too. */
export type WireValue =
  | { nullValue: 'NULL_VALUE' }
  | { booleanValue: boolean }
  | { integerValue: string }
  | { doubleValue: number | string }
  | { timestampValue: string }
  | { stringValue: string }
  | { bytesValue: string }
  | { arrayValue: { values?: WireValue[] } }
  | { mapValue: { fields?: WireFields } };
export type WireFields = { [key: string]: WireValue };

export function encodeFields(fields: { readonly [key: string]: Value | undefined }): WireFields {
  // Undefined fields are left out, whereas null is kept as a value of its own.
  const present = Object.entries(fields).filter((entry): entry is [string, Value] => entry[1] !== undefined);
  return Object.fromEntries(present.map(([key, value]) => [key, encodeValue(value)]));
}

function encodeValue(value: Value): WireValue {
  switch (kindOf(value)) {
    case 'null':
      return { nullValue: 'NULL_VALUE' };
    case 'boolean':
      return { booleanValue: value as boolean };
    case 'number':
      return encodeNumber(value as number);
    case 'date':
      return { timestampValue: encodeDate(value as Date) };
    case 'text':
      return { stringValue: value as string };
    case 'bytes':
      return { bytesValue: Buffer.from(value as Uint8Array).toString('base64') };
    case 'list':
      return { arrayValue: { values: (value as readonly Value[]).map(encodeValue) } };
    case 'map':
      return { mapValue: { fields: encodeFields(value as Fields) } };
  }
}

/**
 * Integers travel as strings, other numbers as doubles: 5 becomes integerValue "5" and 0.5 becomes
 * doubleValue 0.5. JSON has no NaN or infinities, so these go as text.
 */
function encodeNumber(value: number): WireValue {
  if (Number.isSafeInteger(value)) return { integerValue: String(value) };
  return { doubleValue: Number.isFinite(value) ? value : String(value) };
}

/** The SDK reads years of four digits only. */
function encodeDate(date: Date): string {
  // The check for NaN comes first because toISOString throws a RangeError on an invalid date. The
  // year 10000 is written "+010000-" and fails the pattern.
  const text = Number.isNaN(date.getTime()) ? '' : date.toISOString();
  if (!/^\d{4}-/.test(text)) throw new InvalidInput('A date is invalid or out of range');
  return text;
}

/** Deeper than any document, yet far from what would exhaust the stack. */
const maximumDepth = 100;

export function decodeFields(fields: unknown, depth = 0): Fields {
  return Object.fromEntries(Object.entries(recordOf(fields)).map(([key, value]) => [key, decodeValue(value, depth)]));
}

export function decodeValue(wire: unknown, depth = 0): Value {
  // Fields of a document start at depth 0 and each list or map adds one, so depth 100 still passes
  // and 101 is refused.
  if (depth > maximumDepth) throw new InvalidInput('A value is nested too deeply');
  // Only the first key counts. An empty record leaves the kind undefined and ends at the final
  // throw, as does every case that breaks.
  const [kind, content] = Object.entries(recordOf(wire))[0] ?? [];
  switch (kind) {
    case 'nullValue':
      return null;
    case 'booleanValue':
    case 'stringValue':
      if (typeof content === (kind === 'stringValue' ? 'string' : 'boolean')) return content as string | boolean;
      break;
    case 'integerValue':
    case 'doubleValue': {
      // Number turns blank text into 0, so that is ruled out beforehand. The text "NaN" is the one
      // case in which NaN is a valid result.
      const isNumber = typeof content === 'number' || (typeof content === 'string' && content.trim() !== '');
      const number = isNumber ? Number(content) : Number.NaN;
      if (!Number.isNaN(number) || content === 'NaN') return number;
      break;
    }
    case 'timestampValue': {
      const date = new Date(typeof content === 'string' ? content : Number.NaN);
      if (!Number.isNaN(date.getTime())) return date;
      break;
    }
    case 'bytesValue':
      if (typeof content === 'string') return Buffer.from(content, 'base64');
      break;
    case 'arrayValue': {
      // A list without values is an empty one, not an error.
      const values = recordOf(content).values ?? [];
      if (Array.isArray(values)) return values.map((value) => decodeValue(value, depth + 1));
      break;
    }
    case 'mapValue':
      return decodeFields(recordOf(content).fields ?? {}, depth + 1);
  }
  throw new InvalidInput(`A value is not one of the database's: ${String(kind).slice(0, 40)}`);
}

export function recordOf(value: unknown): { readonly [key: string]: unknown } {
  if (typeof value !== 'object' || value === null || Array.isArray(value))
    throw new InvalidInput('A record is missing');
  return value as { readonly [key: string]: unknown };
}
