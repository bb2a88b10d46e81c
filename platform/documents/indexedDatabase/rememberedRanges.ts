import { encodeKey, type Key, type KeyRange } from './keys';

export type Row = readonly [key: Key, value: unknown];

/** Of documents, some 20 megabytes. */
const MOST_ROWS = 10_000;

const toName = ({ lower, upper, lowerOpen, upperOpen }: KeyRange) => [lower, upper, lowerOpen, upperOpen].join();

/** The place of the key, or the one that it would take. */
function findPlace(rows: readonly Row[], key: string): { at: number; isTaken: boolean } {
  let at = 0;
  for (let after = rows.length; at < after; ) {
    const middle = (at + after) >> 1;
    const [found] = rows[middle] as Row;
    const encoded = encodeKey(found);
    if (encoded === key) return { at: middle, isTaken: true };
    if (encoded < key) at = middle + 1;
    else after = middle;
  }
  return { at, isTaken: false };
}

/**
 * For each query that it hasn't asked before, the library reads a whole collection. Those that were read last are
 * remembered, and follow what is written.
 */
export class RememberedRanges {
  private readonly ranges = new Map<string, { range: KeyRange; rows: Row[] }>();

  find = (range: KeyRange): readonly Row[] | undefined => this.ranges.get(toName(range))?.rows;

  add(range: KeyRange, rows: Row[]): void {
    this.ranges.set(toName(range), { range, rows });
    let size = 0;
    for (const [name, remembered] of [...this.ranges].reverse()) {
      size += remembered.rows.length;
      if (size > MOST_ROWS && remembered.rows !== rows) this.ranges.delete(name);
    }
  }

  /** Without a row the key is gone. */
  change(key: string, row?: Row): void {
    for (const { range, rows } of this.ranges.values()) {
      if (!range.includes(key)) continue;
      const { at, isTaken } = findPlace(rows, key);
      rows.splice(at, isTaken ? 1 : 0, ...(row ? [row] : []));
    }
  }

  clear = () => this.ranges.clear();
}
