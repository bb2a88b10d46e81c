/** When the touch happened that is being told of, in milliseconds from some point. A phone tells of it at once. */
export function getTouchTime(): number {
  'worklet';
  return Date.now();
}
