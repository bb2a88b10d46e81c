/** What a finger does with the pages: turns them, or drags them down to close them all. */
export type Drag = 'paging' | 'dismissal';

const MINIMUM_DOWN = 10;
const MAXIMUM_ASIDE = 5;

/** Decides by the way of a touch from where it went down. Undefined until it's far enough. */
export function decideDrag({ x, y }: { x: number; y: number }): Drag | 'neither' | undefined {
  'worklet';
  const aside = Math.abs(x);
  // A browser may tell of the first move only after many pixels, so that it's the direction that counts.
  const isUpright = aside * MINIMUM_DOWN <= Math.abs(y) * MAXIMUM_ASIDE;
  if (aside > MAXIMUM_ASIDE && !isUpright) return 'paging';
  if (Math.abs(y) < MINIMUM_DOWN) return undefined;
  return y > 0 ? 'dismissal' : 'neither';
}

/** In pixels a second. */
type Velocity = { x: number; y: number };

const VELOCITY_THRESHOLD_TO_DISMISS = 300;

/** Whether a finger that lets go throws the pages out. Only how fast it is counts. */
export function isDismissed({ x, y }: Velocity): boolean {
  'worklet';
  return y > VELOCITY_THRESHOLD_TO_DISMISS && y > Math.abs(x);
}

const VELOCITY_THRESHOLD_TO_TURN = 250;

type Turn = {
  /** In pages, as they lie. */
  position: number;
  /** How far the finger has taken them, in pages too. */
  moved: number;
  /** The page on which they rested, or would have. */
  from: number;
  last: number;
  velocity: number;
  width: number;
};

/** The page on which the pages come to rest, and how long they take: as fast as the finger was, but never long. */
export function decidePage({ position, moved, from, last, velocity, width }: Turn): { page: number; duration: number } {
  'worklet';
  const isFlick = Math.abs(velocity) > VELOCITY_THRESHOLD_TO_TURN;
  const direction = -Math.sign(velocity);
  // However hard the flick, it turns one page. One against the drag only takes that back.
  const flickedTo = direction === Math.sign(moved) ? from + direction : from;
  const wanted = isFlick ? flickedTo : Math.min(from + 1, Math.max(from - 1, Math.round(position)));
  const page = Math.min(last, Math.max(0, wanted));
  // The curve begins three times as fast as it is on average.
  const duration = isFlick ? (3000 * Math.abs(page - position) * width) / Math.abs(velocity) : 300;
  return { page, duration: Math.min(350, Math.max(180, duration)) };
}
