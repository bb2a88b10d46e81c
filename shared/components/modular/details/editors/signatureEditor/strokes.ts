import type { DrawCommand } from 'platform/pictureCanvas';
import { makeMutable, type SharedValue } from 'react-native-reanimated';
import { uuid } from 'shared/core/runtime/device';

type Point = { readonly x: number; readonly y: number };

/** One touch of the finger. It grows in place while the finger moves. */
export type Stroke = {
  readonly id: string;
  readonly points: Point[];
  /** The same line as the screen draws it, without a new display pass for each of its points. */
  readonly path: SharedValue<string>;
};

export const STROKE_WIDTH = 3;

/** Where a finger only taps it leaves a dot, but a canvas draws nothing for a line without length. */
const DOT = 0.01;

export const startStroke = ({ x, y }: Point): Stroke => ({
  id: uuid(),
  points: [
    { x, y },
    { x: x + DOT, y },
  ],
  path: makeMutable(`M${x} ${y}L${x + DOT} ${y}`),
});

export function extendStroke({ points, path }: Stroke, { x, y }: Point): void {
  points.push({ x, y });
  path.set(`${path.get()}L${x} ${y}`);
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
