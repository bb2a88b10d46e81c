import type { DrawCommand } from 'platform/pictureCanvas';
import type { Point, RenderDetails } from '../engine';

/** Draws a line with round ends through points that lie relative to the element's place. */
export function drawLine(
  canvas: DrawCommand[],
  points: readonly Point[],
  { color, strokeWidth, position, scale }: RenderDetails & { position: Point; scale: number },
): void {
  canvas.push(
    ['beginPath'],
    ...points.map(({ x, y }): DrawCommand => ['lineTo', (position.x + x) * scale, (position.y + y) * scale]),
    ['strokeStyle', color],
    ['lineWidth', strokeWidth * scale],
    ['lineCap', 'round'],
    ['lineJoin', 'round'],
    ['stroke'],
  );
}
