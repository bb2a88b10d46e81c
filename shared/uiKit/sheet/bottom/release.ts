import {
  BOTTOM_SHEET_ANIMATION_DURATION,
  CLOSE_VELOCITY_Y_THRESHOLD,
  CLOSE_Y_THRESHOLD,
  RETURN_DURATION,
} from './constants';

/** Where the finger was, at a time in milliseconds. */
export type FingerSample = { readonly at: number; readonly y: number };

const VELOCITY_WINDOW = 100;
/** A finger that has rested this long isn't flicking. */
const REST = 60;

/** The samples that still tell how fast the finger is, the latest last. */
export function addSample(samples: readonly FingerSample[], sample: FingerSample): readonly FingerSample[] {
  'worklet';
  return [...samples.filter(({ at }) => sample.at - at <= VELOCITY_WINDOW), sample];
}

/**
 * Pixels a second, positive downwards. The recogniser's own measure needs more samples than a browser gives of a quick
 * flick, and forgets that a finger may rest before it lets go.
 */
export function getVelocity(samples: readonly FingerSample[], now: number): number {
  'worklet';
  const first = samples[0];
  const last = samples[samples.length - 1];
  if (!first || !last || last.at === first.at || now - last.at > REST) return 0;
  return ((last.y - first.y) / (last.at - first.at)) * 1000;
}

type Release = { offset: number; height: number; velocity: number };

/** What a sheet does when the finger lets it go: a flick takes it out at its own speed. */
export function decideRelease({ offset, height, velocity }: Release): { closes: boolean; duration: number } {
  'worklet';
  if (velocity > CLOSE_VELOCITY_Y_THRESHOLD) return { closes: true, duration: ((height - offset) / velocity) * 1000 };
  if (offset > height * CLOSE_Y_THRESHOLD) return { closes: true, duration: BOTTOM_SHEET_ANIMATION_DURATION };
  return { closes: false, duration: RETURN_DURATION };
}

/** How much faster than the finger a sheet is until it has made up for the touch's unnoticed start. */
const CATCH_UP = 4 / 3;

/**
 * How far a sheet has followed a finger that went `travel` since its touch, after the first `slop` pixels made it known
 * for a drag. It soon hangs on the very point that was touched.
 */
export function followFinger(travel: number, slop: number): number {
  'worklet';
  const followed = travel - slop;
  if (slop <= 0 || followed * CATCH_UP >= travel) return travel;
  return followed > 0 ? followed * CATCH_UP : followed;
}
