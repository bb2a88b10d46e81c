/** Something may keep it from coming. */
const LONGEST_WAIT_MS = 1000;
/** For browsers that don't tell when they have nothing to do. */
const DRAWING_MS = 100;

let announce = () => {};
const drawn = new Promise<void>((resolve) => {
  announce = resolve;
  if (document.getElementById('splash')) setTimeout(resolve, LONGEST_WAIT_MS);
  else resolve();
});

/** A page has one thread for everything. What the first screen can do without waits until it's there. */
export const firstScreen = {
  untilDrawn: (): Promise<void> => drawn,

  /** The splash screen gives way, and what it has covered is being drawn. */
  noteUncovered(): void {
    if ('requestIdleCallback' in globalThis) requestIdleCallback(announce, { timeout: LONGEST_WAIT_MS });
    else setTimeout(announce, DRAWING_MS);
  },

  /** The first screen needs what has been waiting. */
  stopWaiting: (): void => announce(),
};
