/** Where a row goes: beside which other one. */
export type Placement = 'before' | 'after';

/** Rows by their keys. Their indexes are distinct, but may leave numbers out. */
export type OrderableRows<Row extends { readonly index: number } = { readonly index: number }> = Readonly<
  Record<string, Row>
>;

type OrderedRow<Row> = { readonly key: string; readonly computedIndex: number; readonly data: Row };

/** The rows by their index, each with its position among them. */
export const orderList = <Row extends { readonly index: number }>(rows: OrderableRows<Row>): OrderedRow<Row>[] =>
  Object.entries(rows)
    .sort(([, one], [, other]) => one.index - other.index)
    .map(([key, data], computedIndex) => ({ key, computedIndex, data }));

/** The index that a row takes when it goes beside the one with the target index. */
export function getNewSourceIndex(placement: Placement, sourceIndex: number, targetIndex: number): number {
  if (sourceIndex === targetIndex) return sourceIndex;
  if (sourceIndex < targetIndex) return placement === 'after' ? targetIndex : targetIndex - 1;
  return placement === 'before' ? targetIndex : targetIndex + 1;
}

/**
 * What putting a row beside another one means for an ordered collection: the row that it then follows, none at the top,
 * and the rows that get a new index.
 */
export function getReorderDetails(rows: OrderableRows, sourceKey: string, placement: Placement, targetKey: string) {
  const source = rows[sourceKey];
  const target = rows[targetKey];
  if (!source) throw new Error('getReorderDetails : source is missing');
  if (!target) throw new Error('getReorderDetails : target is missing');
  const newIndex = getNewSourceIndex(placement, source.index, target.index);

  let afterId: string | undefined;
  const reorderedIds: Record<string, number> = { [sourceKey]: newIndex };
  for (const { key, data } of orderList(rows)) {
    if (key === sourceKey) continue;
    if (data.index < target.index || (key === targetKey && placement === 'after')) afterId = key;
    if (source.index < data.index && data.index <= newIndex) reorderedIds[key] = data.index - 1;
    if (newIndex <= data.index && data.index < source.index) reorderedIds[key] = data.index + 1;
  }
  return { afterId, reorderedIds };
}

/**
 * Which way a row makes room while something is held over the list. All are positions among the rows; the dragged one
 * counts only where it is a row of this list.
 */
export function getDirectionFromIndexes(
  rowIndex: number,
  draggedIndex: number | undefined,
  hoveredIndex: number | undefined,
  placement: Placement | undefined,
  lastIndex: number,
  isExternal: boolean,
): 'up' | 'down' | undefined {
  if (hoveredIndex === undefined) return undefined;
  const comesAfter = placement === 'before' ? rowIndex >= hoveredIndex : rowIndex > hoveredIndex;
  if (!isExternal && draggedIndex !== undefined && rowIndex >= draggedIndex) {
    return rowIndex === draggedIndex || comesAfter ? undefined : 'up';
  }
  // Behind the last row the room is made above them all.
  if (isExternal && placement === 'after' && hoveredIndex === lastIndex) return 'up';
  return comesAfter ? 'down' : undefined;
}

type Extent = { readonly top: number; readonly bottom: number };

/** On which half of a row the finger is. */
export const getPlacementFromTargetAndDraggedSourcePosition = ({ top, bottom }: Extent, y: number): Placement =>
  y - top < (bottom - top) / 2 ? 'before' : 'after';
