import { useMemo } from 'react';
import { useLatest } from 'shared/uiKit/hooks';
import type { Point } from '../engine';
import { type Hitbox, HitboxPriority } from './captures';
import { getRectangleFromLine, isPointInPaddedLine, type Quadrilateral } from './geometry';
import { addPoints, type Transform } from './transform';

/** How far beside a line a finger may touch it. */
export const HITBOX_PADDING = 16;

/** Of a handle: half the side of its square. */
const HANDLE_REACH = 16;

type Area = { name: string; priority: Hitbox['priority']; getParts: () => readonly Quadrilateral[] };

/**
 * A hitbox that is the same for the whole life of the element's display, so that it keeps its place among the others. It
 * looks at the element as it is when a finger comes.
 */
export function useHitbox(id: number, { name, priority, getParts }: Area): Hitbox {
  const latest = useLatest(getParts);
  return useMemo(
    () => ({
      id,
      name,
      priority,
      check: (point) => latest.current().some((part) => isPointInPaddedLine(part, point)),
      explain: () => latest.current(),
    }),
    [id, name, priority, latest],
  );
}

/** Of a line through points that lie relative to the element's place. */
export const usePathHitbox = (
  id: number,
  transform: Transform,
  points: readonly Point[],
  paddingAlong: number,
  paddingAcross: number,
): Hitbox =>
  useHitbox(id, {
    name: 'PATH',
    priority: HitboxPriority.medium,
    getParts: () =>
      points.slice(1).map((point, index) => {
        const [from, to] = [points[index] ?? point, point].map((end) => addPoints(transform.position, end));
        return getRectangleFromLine(from as Point, to as Point, paddingAlong, paddingAcross);
      }),
  });

type Bounds = Point & { readonly width: number; readonly height: number };

/** Of a rectangle's outline alone: what it frames can still be drawn on. */
export function useRectangleHitbox(
  id: number,
  transform: Transform,
  { x, y, width, height }: Bounds,
  paddingAlong: number,
  paddingAcross: number,
): Hitbox {
  const [right, bottom] = [x + width, y + height];
  const outline = [
    { x, y },
    { x: right, y },
    { x: right, y: bottom },
    { x, y: bottom },
    { x, y },
  ];
  return usePathHitbox(id, transform, outline, paddingAlong, paddingAcross);
}

export const useHandleHitbox = (id: number, transform: Transform, offset: Point): Hitbox =>
  useHitbox(id, {
    name: 'HANDLE',
    priority: HitboxPriority.high,
    getParts: () => {
      const middle = addPoints(transform.position, offset);
      return [getRectangleFromLine(middle, middle, HANDLE_REACH, HANDLE_REACH)];
    },
  });
