type Timestamp = { toDate(): Date };

/** The form of a timestamp that travelled as JSON. */
type LegacyTimestamp = { _seconds: number; _nanoseconds: number };

type Decoded<Value> = Value extends Date | Timestamp
  ? Date
  : Value extends readonly (infer Item)[]
    ? Decoded<Item>[]
    : Value extends object
      ? { [Key in keyof Value]: Decoded<Value[Key]> }
      : Value;

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;

export const isFirestoreTimestamp = (value: unknown): value is Timestamp =>
  isRecord(value) && typeof value.toDate === 'function';

export const isLegacyFirestoreTimestamp = (value: unknown): value is LegacyTimestamp =>
  isRecord(value) && Number.isInteger(value._seconds) && Number.isInteger(value._nanoseconds);

/** Reads a time in any form in which the back end gives it. What is no time becomes the epoch. */
export function parseDate(value: unknown): Date {
  if (value instanceof Date) return value;
  if (typeof value === 'string') {
    const date = new Date(value);
    if (!Number.isNaN(date.getTime())) return date;
  }
  if (isFirestoreTimestamp(value)) return value.toDate();
  if (isLegacyFirestoreTimestamp(value)) return new Date(value._seconds * 1000 + value._nanoseconds / 1e6);
  return new Date(0);
}

/** Turns the timestamps of a whole document into dates, however deep they lie. */
export function decodeFirebaseTimestamps<Value>(value: Value): Decoded<Value>;
export function decodeFirebaseTimestamps(value: unknown): unknown {
  if (value instanceof Date) return value;
  if (isFirestoreTimestamp(value)) return value.toDate();
  if (Array.isArray(value)) return value.map((item) => decodeFirebaseTimestamps(item));
  if (!isRecord(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, decodeFirebaseTimestamps(member)]));
}
