import type { PagePosition } from 'shared/components/pagePosition';

/** Where something is that is pointed at, in points of the screen. */
export type Hole = { width: number; height: number; centerX: number; centerY: number };

/** How much is left free around it on each side. */
const HOLE_ADDITIONAL_RADIUS = 20;

export const toHole = ({ width, height, pageX, pageY }: PagePosition): Hole => ({
  width,
  height,
  centerX: pageX + width / 2,
  centerY: pageY + height / 2,
});

export function getHoleRect({ width, height, centerX, centerY }: Hole) {
  const size = { width: width + 2 * HOLE_ADDITIONAL_RADIUS, height: height + 2 * HOLE_ADDITIONAL_RADIUS };
  return {
    ...size,
    left: centerX - size.width / 2,
    top: centerY - size.height / 2,
    borderRadius: Math.min(size.width, size.height) / 2,
  };
}

type Size = { width: number; height: number };

/** Nobody can press what lies beside the screen. */
export const isHoleOutOfBounds = ({ centerX, centerY }: Hole, { width, height }: Size): boolean =>
  centerX <= 0 || centerY <= 0 || centerX >= width || centerY >= height;
