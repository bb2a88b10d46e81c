import type { DrawCommand } from 'platform/pictureCanvas';
import { makeMutable, type SharedValue } from 'react-native-reanimated';
import { uuid } from 'shared/core/runtime/device';

type Point = { readonly x: number; readonly y: number };

/** One touch of the finger. It grows in place while the finger moves. */
export type Stroke = {
  readonly id: string;
  readonly points: Point[];
  /** The same line in the words of a path. */
  line: string;
  /** What the screen shows of it, which changes without a new display pass. Reading it would halt a phone's screen. */
  readonly path: SharedValue<string>;
};

export const STROKE_WIDTH = 3;

/** Where a finger only taps it leaves a dot, but a canvas draws nothing for a line without length. */
const DOT = 0.01;

export function startStroke({ x, y }: Point): Stroke {
  const line = `M${x} ${y}L${x + DOT} ${y}`;
  const points = [
    { x, y },
    { x: x + DOT, y },
  ];
  return { id: uuid(), points, line, path: makeMutable(line) };
}

export function extendStroke(stroke: Stroke, { x, y }: Point): void {
  stroke.points.push({ x, y });
  stroke.line += `L${x} ${y}`;
  stroke.path.set(stroke.line);
}

/** Draws the strokes, with so many pixels for each point of the screen. */
export function toDrawCommands(strokes: readonly Stroke[], scale: number): DrawCommand[] {
  const lines = strokes.flatMap(({ points }): DrawCommand[] => [
    ['beginPath'],
    ...points.map(({ x, y }): DrawCommand => ['lineTo', x, y]),
    ['stroke'],
  ]);
  return [
    ['scale', scale, scale],
    ['strokeStyle', 'black'],
    ['lineWidth', STROKE_WIDTH],
    ['lineCap', 'round'],
    ['lineJoin', 'round'],
    ...lines,
  ];
}
