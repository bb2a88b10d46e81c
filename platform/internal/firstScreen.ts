import type { firstScreen as browserFirstScreen } from './firstScreen.web';

/** A phone has a thread of its own for what it draws. */
export const firstScreen: typeof browserFirstScreen = {
  untilDrawn: async () => {},
  noteUncovered() {},
  stopWaiting() {},
};
