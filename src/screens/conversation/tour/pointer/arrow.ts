import type { Hole } from './hole';

/** The side of the hole on which the arrow stands. */
export type ArrowPlacement = 'top-left' | 'bottom-left';

export const ARROW_SIZE = 64;
const DISTANCE = 20;
const MOTION = 12;

type Position = { x: number; y: number };

/** Off the hole's rounded corner. */
export function getBaseArrowPosition({ width, height, centerX, centerY }: Hole, placement: ArrowPlacement): Position {
  const side = Math.min(width, height);
  const corner = (side * Math.SQRT2 - side) / 2;
  return {
    x: centerX - width / 2 - ARROW_SIZE + corner - DISTANCE,
    y:
      placement === 'top-left'
        ? centerY - height / 2 - ARROW_SIZE + corner - DISTANCE
        : centerY + height / 2 - corner + DISTANCE,
  };
}

/** Nearer to the hole. */
export const getFinalArrowPosition = ({ x, y }: Position, placement: ArrowPlacement): Position => ({
  x: x + MOTION,
  y: placement === 'top-left' ? y + MOTION : y - MOTION,
});

/** Turns an arrow that points to the right. */
export const getArrowAngle = (placement: ArrowPlacement): number => (placement === 'top-left' ? 45 : -45);
