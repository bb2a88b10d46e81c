export type Key = number | string | readonly Key[];

/** Where an entry has its key: a field, or several that make a list. */
export type KeyPath = string | readonly string[];

const isMissing = (key: unknown) => key === undefined || key === null;

/** Nothing where a part of the key is missing. */
export function keyOf(value: unknown, path: KeyPath): Key | undefined {
  const fields = value as Record<string, Key | undefined>;
  if (typeof path === 'string') return isMissing(fields[path]) ? undefined : fields[path];
  const parts = path.map((name) => fields[name]);
  return parts.some(isMissing) ? undefined : (parts as Key[]);
}

// Whatever follows a text or a list is higher than its end, and nothing inside a text is as low.
const end = '\u0001';
const escapeLow = (text: string) =>
  text.replaceAll('\u0002', '\u0002\u0005').replaceAll(end, '\u0002\u0004').replaceAll('\u0000', '\u0002\u0003');

const toDigits = (value: number) => String(value).padStart(16, '0');

function encodeNumber(value: number): string {
  if (value === Infinity) return '3';
  if (value === -Infinity) return '0';
  if (!Number.isSafeInteger(value)) throw new Error(`${value} can't be a key.`);
  return value < 0 ? `1${toDigits(Number.MAX_SAFE_INTEGER + value)}` : `2${toDigits(value)}`;
}

/** Keys as texts that sort as the keys do: numbers, then texts, then lists. */
export function encodeKey(key: Key): string {
  if (typeof key === 'number') return `n${encodeNumber(key)}`;
  if (typeof key === 'string') return `t${escapeLow(key)}${end}`;
  return `v${key.map(encodeKey).join('')}${end}`;
}

/** Its ends are encoded. */
export class KeyRange {
  constructor(
    readonly lower?: string,
    readonly upper?: string,
    readonly lowerOpen = false,
    readonly upperOpen = false,
  ) {}

  static only(key: Key) {
    const encoded = encodeKey(key);
    return new KeyRange(encoded, encoded);
  }
  static lowerBound = (key: Key, isOpen = false) => new KeyRange(encodeKey(key), undefined, isOpen);
  static upperBound = (key: Key, isOpen = false) => new KeyRange(undefined, encodeKey(key), false, isOpen);
  static bound = (lower: Key, upper: Key, lowerOpen = false, upperOpen = false) =>
    new KeyRange(encodeKey(lower), encodeKey(upper), lowerOpen, upperOpen);

  includes(key: string): boolean {
    const { lower, upper } = this;
    return (
      (lower === undefined || key > lower || (key === lower && !this.lowerOpen)) &&
      (upper === undefined || key < upper || (key === upper && !this.upperOpen))
    );
  }
}
