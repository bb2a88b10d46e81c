/*
 * Walks through the rows of a table in the order of their keys, one entry per request. `step` sets
 * the current entry from the rows that `takeRow` hands out, which come in pages from the table. A
 * page read before the table changed is thrown away, and reading goes on after the last entry.
 * `continue` and `delete` leave their work to `ask`.
 */
import { encodeKey, type Key, KeyRange, keyOf } from './keys';
import type { Row } from './rememberedRanges';
import type { Ask, Request } from './request';
import type { Place, Table } from './table';

/**
 * A page of 16 rows is followed by one of 128 and then of 1000, since 1024 is cut. A change of the
 * table starts again at 16.
 */
const FIRST_PAGE = 16;
const LARGEST_PAGE = 1000;

/** Goes through a store by its keys or those of an index. It reads ahead, more each time. */
export class Cursor {
  key: Key = '';
  primaryKey: Key = '';
  value: unknown;
  private rows: readonly Row[] = [];
  private next = 0;
  private pageSize = FIRST_PAGE;
  private changes = 0;
  /**
   * Needs both keys, as entries of an index can share the first.
   */
  private place: Place | undefined;

  constructor(
    private readonly table: Table,
    private readonly index: number | undefined,
    private range: KeyRange | undefined,
    private readonly isDescending: boolean,
    private readonly ask: Ask,
    private readonly request: Request<Cursor | null>,
  ) {}

  /** The next entry, or in ascending order the next one from this key on. */
  step(from?: string): Cursor | null {
    for (;;) {
      const row = this.takeRow(from);
      if (!row) return null;
      [this.primaryKey, this.value] = row;
      const path = this.index === undefined ? undefined : this.table.shape.indexes[this.index]?.path;
      this.key = (path && keyOf(this.value, path)) ?? this.primaryKey;
      const key = encodeKey(this.key);
      this.place = { key, primaryKey: encodeKey(this.primaryKey) };
      if (from === undefined || key >= from) return this;
    }
  }

  private takeRow(from?: string): Row | undefined {
    const isOutdated = this.changes !== this.table.changes;
    if (this.next === this.rows.length || isOutdated) {
      // A page shorter than its limit was the last, unless the table has changed since.
      const isAtEnd = this.rows.length > 0 && this.rows.length < this.pageSize;
      if (isAtEnd && !isOutdated) return undefined;
      // Moves the lower end up, so that skipped rows aren't read.
      if (from) this.range = new KeyRange(from, this.range?.upper, false, this.range?.upperOpen);
      this.pageSize = isOutdated ? FIRST_PAGE : Math.min(8 * this.pageSize, LARGEST_PAGE);
      const { index, range, isDescending, place } = this;
      this.rows = this.table.read({ index, range, isDescending, limit: this.pageSize, after: place });
      this.changes = this.table.changes;
      this.next = 0;
    }
    return this.rows[this.next++];
  }

  continue = (key?: Key): void => {
    this.ask(() => this.step(key === undefined ? undefined : encodeKey(key)), this.request);
  };

  delete = () => {
    // Taken now, because a later step overwrites the field.
    const { primaryKey } = this;
    return this.ask(() => {
      const isCurrent = this.changes === this.table.changes;
      this.table.delete(primaryKey);
      // The rows that were read ahead are still as they were.
      if (isCurrent) this.changes = this.table.changes;
    });
  };
}
