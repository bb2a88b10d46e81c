import type { GestureResponderEvent } from 'react-native';

/**
 * What is closer than this to the tap before it comes from the same hasty movement, in milliseconds and pixels. Whatever
 * slides in takes as long to arrive, so no tap that is meant gets lost.
 */
const CLOSE_TIME = 250;
const CLOSE_DISTANCE = 24;
/** A screen has a longer way than a panel, and gets under the finger later. */
const SCREEN_CLOSE_TIME = 400;

type Tap = { readonly target: unknown; readonly x: number; readonly y: number; readonly at: number };

/** With what was last pressed in earnest. */
let latest: Tap | undefined;
/** Since the first tap of this movement, a menu, a panel, a question or a screen has begun to come over what was there. */
let hasBroughtSomething = false;
let closeTime = CLOSE_TIME;

export function noteArrival(what: 'panel' | 'screen' = 'panel'): void {
  hasBroughtSomething = true;
  closeTime = what === 'screen' ? SCREEN_CLOSE_TIME : CLOSE_TIME;
}

/**
 * A finger in a glove taps twice where it means once. Nobody can have read by the second tap what the first one has brought
 * under the finger: it neither presses that nor sends it away. What was pressed before may be pressed again.
 */
export function isHastyTap(event: GestureResponderEvent | undefined): boolean {
  // Screen readers and keyboards press without a place.
  if (!event?.nativeEvent?.pageX) return false;
  const { pageX: x, pageY: y, timestamp: at = event.timeStamp } = event.nativeEvent;
  const isSameMovement =
    latest !== undefined && at - latest.at < closeTime && Math.hypot(x - latest.x, y - latest.y) < CLOSE_DISTANCE;
  hasBroughtSomething &&= isSameMovement;
  const isHasty = hasBroughtSomething && event.currentTarget !== latest?.target;
  latest = { target: isHasty ? latest?.target : event.currentTarget, x, y, at };
  return isHasty;
}
