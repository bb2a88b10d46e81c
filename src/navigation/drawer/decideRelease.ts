/** In pixels a millisecond. */
const FLICK = 0.4;
const SHORTEST = 80;
const LONGEST = 250;

type Release = {
  /** How far the finger has pushed the drawer out, in pixels. */
  travel: number;
  /** What is still to be seen of it. */
  rest: number;
  width: number;
  /** Since the drag began, in milliseconds. */
  elapsed: number;
};

/** What a drawer does when the finger lets it go: a flick, or a good part of the way, takes it out. */
export function decideRelease({ travel, rest, width, elapsed }: Release): { closes: boolean; duration: number } {
  'worklet';
  const speed = travel / Math.max(elapsed, 1);
  const closes = speed > FLICK || rest < width * (2 / 3);
  const duration = closes ? rest / Math.max(speed, FLICK) : LONGEST - SHORTEST;
  return { closes, duration: Math.min(LONGEST, Math.max(SHORTEST, duration)) };
}
