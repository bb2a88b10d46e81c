const VELOCITY_THRESHOLD_TO_DISMISS = 300;

/** Whether a finger that lets go at this speed, in pixels a second, throws the pages out. Only how fast it is counts. */
export function isDismissed({ x, y }: { x: number; y: number }): boolean {
  'worklet';
  return y > VELOCITY_THRESHOLD_TO_DISMISS && y > Math.abs(x);
}
