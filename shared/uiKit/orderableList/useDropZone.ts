import { type RefObject, useEffect, useMemo } from 'react';
import type { View } from 'react-native';
import { useLatest } from '../hooks';
import { type Drag, dragging, type HoveredRow } from './dragging';
import { getPlacementFromTargetAndDraggedSourcePosition } from './reorder';

/** The types of rows that a list takes: its own, then the others. The same list for as long as both stay the same. */
export const useDroppableAcceptTypes = (
  sourceType: string,
  targetType?: string | readonly string[],
): readonly string[] =>
  useMemo(
    () => (targetType === undefined ? [sourceType] : [sourceType, ...[targetType].flat()]),
    [sourceType, targetType],
  );

type DropZone = {
  identifier: string;
  list: RefObject<View | null>;
  acceptedTypes: readonly string[];
  rows: readonly { readonly key: string; readonly computedIndex: number }[];
  /** Of each row while none is held: those that make room keep their places for whoever looks for them. */
  heights: ReadonlyMap<string, number>;
  paddingTop: number;
  rowGap: number;
  onDrop: (drag: Drag) => void;
};

/** The row at a height below the list's top. Between two rows and beyond the last one it's the one above. */
function findRow({ rows, heights, paddingTop, rowGap }: DropZone, y: number): HoveredRow | undefined {
  let found: HoveredRow | undefined;
  let top = paddingTop;
  for (const { key, computedIndex } of rows) {
    if (found && y < top) break;
    const bottom = top + (heights.get(key) ?? 0);
    found = {
      index: computedIndex,
      key,
      placement: getPlacementFromTargetAndDraggedSourcePosition({ top, bottom }, y),
    };
    top = bottom + rowGap;
  }
  return found;
}

/** Lets rows be put down on the list. */
export function useDropZone(zone: DropZone): void {
  const latest = useLatest(zone);
  const { identifier } = zone;
  useEffect(
    () =>
      dragging.addZone({
        identifier,
        accepts: (itemType) => latest.current.acceptedTypes.includes(itemType),
        locate({ x, y }) {
          const box = latest.current.list.current?.getBoundingClientRect();
          const isInside = box && box.left <= x && x <= box.right && box.top <= y && y <= box.bottom;
          return isInside ? { identifier, row: findRow(latest.current, y - box.top) } : undefined;
        },
        drop: (drag) => latest.current.onDrop(drag),
      }),
    [identifier, latest],
  );
}
