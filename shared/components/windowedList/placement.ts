/** Rows from top to bottom, each with its key and its height in pixels. */
export type Placed<Row> = { readonly row: Row; readonly key: string; readonly top: number; readonly height: number };

export type Placement<Row> = {
  readonly rows: readonly Placed<Row>[];
  readonly byKey: ReadonlyMap<string, Placed<Row>>;
  readonly height: number;
};

export function placeRows<Row>(
  rows: readonly Row[],
  keyOf: (row: Row) => string,
  heightOf: (row: Row) => number,
): Placement<Row> {
  let bottom = 0;
  const placed = rows.map((row) => {
    const top = bottom;
    const height = heightOf(row);
    bottom += height;
    return { row, key: keyOf(row), top, height };
  });
  return { rows: placed, byKey: new Map(placed.map((one) => [one.key, one])), height: bottom };
}

type Span = { readonly from: number; readonly to: number };

/** The rows that reach into the span. */
export function findRows<Row>({ rows }: Placement<Row>, { from, to }: Span): readonly Placed<Row>[] {
  const start = findIndex(rows, ({ top, height }) => top + height > from);
  return rows.slice(
    start,
    findIndex(rows, ({ top }) => top >= to),
  );
}

/** By halves: the test fails for the rows above some row, and holds from there on. */
function findIndex<Row>(rows: readonly Placed<Row>[], test: (row: Placed<Row>) => boolean): number {
  let low = 0;
  let high = rows.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    const row = rows[middle];
    if (row && test(row)) high = middle;
    else low = middle + 1;
  }
  return low;
}

/**
 * How far to scroll for what is in view to stay there. Of the rows in view, one may have moved to the top of the list:
 * the distance that most of them have moved is the one to follow.
 */
export function findShift<Row>(before: Placement<Row>, after: Placement<Row>, view: Span): number {
  const counts = new Map<number, number>();
  for (const { key, top } of findRows(before, view)) {
    const moved = after.byKey.get(key);
    if (moved) counts.set(moved.top - top, (counts.get(moved.top - top) ?? 0) + 1);
  }
  const [[shift] = [0]] = [...counts].sort(([, one], [, other]) => other - one);
  return shift;
}
