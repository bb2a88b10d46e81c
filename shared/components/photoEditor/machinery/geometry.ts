import type { Point } from '../engine';

/** The corners, in order around it. */
export type Quadrilateral = readonly [Point, Point, Point, Point];

/** The line from a to b made longer at both ends and as wide as twice the padding across it. */
export function getRectangleFromLine(a: Point, b: Point, paddingAlong: number, paddingAcross: number): Quadrilateral {
  const angle = Math.atan2(b.y - a.y, b.x - a.x);
  const [along, across] = [
    { x: Math.cos(angle) * paddingAlong, y: Math.sin(angle) * paddingAlong },
    { x: -Math.sin(angle) * paddingAcross, y: Math.cos(angle) * paddingAcross },
  ];
  return [
    { x: a.x - along.x + across.x, y: a.y - along.y + across.y },
    { x: b.x + along.x + across.x, y: b.y + along.y + across.y },
    { x: b.x + along.x - across.x, y: b.y + along.y - across.y },
    { x: a.x - along.x - across.x, y: a.y - along.y - across.y },
  ];
}

/** Inside, the point has all sides on the same hand. */
export function isPointInPaddedLine(corners: Quadrilateral, { x, y }: Point): boolean {
  const turns = corners.map((from, index) => {
    const to = corners[(index + 1) % corners.length] ?? from;
    return (to.x - from.x) * (y - from.y) - (to.y - from.y) * (x - from.x);
  });
  return turns.every((turn) => turn >= 0) || turns.every((turn) => turn <= 0);
}
