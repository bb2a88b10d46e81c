import type { GestureResponderEvent } from 'react-native';

/** What is closer than this to the tap before it comes from the same hasty movement, in milliseconds and pixels. */
const CLOSE_TIME = 300;
const CLOSE_DISTANCE = 24;

type Tap = { readonly element: string; readonly x: number; readonly y: number; readonly at: number };

let latest: Tap | undefined;

/**
 * A finger in a glove taps twice where it means once. The first tap may have brought a menu or a question under it, which
 * nobody can have read by the second: that one presses nothing. Elements that stay in place, such as a plus, count them all.
 */
export function isHastyTap(element: string, event: GestureResponderEvent | undefined): boolean {
  // Screen readers and keyboards press without a place.
  if (!event?.nativeEvent?.pageX) return false;
  const { pageX: x, pageY: y, timestamp = event.timeStamp } = event.nativeEvent;
  const before = latest;
  const isHasty =
    before !== undefined &&
    before.element !== element &&
    timestamp - before.at < CLOSE_TIME &&
    Math.hypot(x - before.x, y - before.y) < CLOSE_DISTANCE;
  latest = { element: isHasty ? before.element : element, x, y, at: timestamp };
  return isHasty;
}
