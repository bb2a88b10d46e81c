import { useSyncExternalStore } from 'react';
import type { Placement } from './reorder';

export const ORDERABLE_LIST_DRAG_ITEM_TYPE = 'OrderableListDragItem';

/** A row that is held, with what other lists may want to know of it. */
export type OrderableListDragItem = {
  readonly type: typeof ORDERABLE_LIST_DRAG_ITEM_TYPE;
  readonly sourceKey: string;
  readonly sourceIndex: number;
  readonly listIdentifier: string;
  readonly placeholderSize: { readonly height: number; readonly width: number };
  readonly data: object;
};

export const isOrderableListDragItem = (item: unknown): item is OrderableListDragItem =>
  typeof item === 'object' && item !== null && 'type' in item && item.type === ORDERABLE_LIST_DRAG_ITEM_TYPE;

/** In the window. */
type Point = { readonly x: number; readonly y: number };
export type HoveredRow = { readonly index: number; readonly key: string; readonly placement: Placement };

/** The list under the finger, with the row there. An empty one has none. */
type Target = { readonly identifier: string; readonly row?: HoveredRow };

export type Drag = {
  /** The list's, by which others tell whether they take its rows. */
  readonly itemType: string;
  readonly item: OrderableListDragItem;
  /** Where the row was picked up. */
  readonly origin: Point;
  readonly target?: Target;
};

/** A list, for whatever is held over it. */
type DropZone = {
  readonly identifier: string;
  accepts(itemType: string): boolean;
  /** Nothing for a point outside the list. */
  locate(point: Point): Target | undefined;
  drop(drag: Drag): void;
};

const zones = new Set<DropZone>();
const listeners = new Set<() => void>();
let current: Drag | undefined;
let finger: Point = { x: 0, y: 0 };

function setCurrent(drag: Drag | undefined): void {
  current = drag;
  for (const listener of listeners) listener();
}

function findTarget(itemType: string): Target | undefined {
  for (const zone of zones) {
    const target = zone.accepts(itemType) ? zone.locate(finger) : undefined;
    if (target) return target;
  }
}

const isSameTarget = (one?: Target, other?: Target) =>
  one?.identifier === other?.identifier &&
  one?.row?.key === other?.row?.key &&
  one?.row?.placement === other?.row?.placement;

/** The one drag that may be going on: a row can leave its list for another one. */
export const dragging = {
  start: setCurrent,
  getFinger: () => finger,
  moveTo(point: Point): void {
    finger = point;
    if (!current) return;
    const target = findTarget(current.itemType);
    if (!isSameTarget(target, current.target)) setCurrent({ ...current, target });
  },
  drop(): void {
    const drag = current;
    const zone = [...zones].find(({ identifier }) => identifier === drag?.target?.identifier);
    // With the new order, in one drawing: the rows must not go back to their old places in between.
    setCurrent(undefined);
    if (drag) zone?.drop(drag);
  },
  cancel: () => setCurrent(undefined),
  addZone(zone: DropZone): () => void {
    zones.add(zone);
    return () => void zones.delete(zone);
  },
};

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
const getCurrent = () => current;

export const useDrag = (): Drag | undefined => useSyncExternalStore(subscribe, getCurrent, getCurrent);

/** Whether anything is being dragged, from whichever list. */
export const useDraggingState = (): boolean => useDrag() !== undefined;
