import type { Point } from '../engine';

/** In pixels of the canvas: corners between such short pieces can't be seen, on a large photo neither. */
const PIECE_LENGTH = 2;

const middleOf = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });

/** From start to end, bending towards the corner between them. */
function* bend(start: Point, corner: Point, end: Point): Generator<Point> {
  const length = Math.hypot(corner.x - start.x, corner.y - start.y) + Math.hypot(end.x - corner.x, end.y - corner.y);
  const pieces = Math.ceil(length / PIECE_LENGTH);
  for (let piece = 1; piece <= pieces; piece += 1) {
    const share = piece / pieces;
    const [toStart, toCorner, toEnd] = [(1 - share) ** 2, 2 * share * (1 - share), share ** 2];
    yield {
      x: start.x * toStart + corner.x * toCorner + end.x * toEnd,
      y: start.y * toStart + corner.y * toCorner + end.y * toEnd,
    };
  }
}

/**
 * A finger is reported now and then, which gives a line with corners. This rounds them: the new line goes through the
 * middle between two reports, and keeps both ends.
 */
export function smoothLine(points: readonly Point[]): readonly Point[] {
  const [first, last] = [points[0], points.at(-1)];
  if (!first || !last || points.length < 3) return points;
  const line = [first];
  for (let index = 1; index < points.length - 1; index += 1) {
    const [corner, next] = [points[index] ?? last, points[index + 1] ?? last];
    const isLast = index === points.length - 2;
    line.push(...bend(line.at(-1) ?? first, corner, isLast ? last : middleOf(corner, next)));
  }
  return line;
}
