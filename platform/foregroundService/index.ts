import {
  AndroidImportance,
  dismissNotificationAsync,
  scheduleNotificationAsync,
  setNotificationChannelAsync,
} from 'expo-notifications';
import type { ForegroundService, ForegroundServiceOptions } from './contract';

export type * from './contract';

const identifier = 'foreground-service';
/** A channel of its own, since this notification changes all the time and must not make a sound. */
const channelId = 'background-work';

let shown: ForegroundServiceOptions | undefined;
let lastChange = Promise.resolve();

/** In turn: a late update would bring back what has been taken away. The work doesn't depend on being shown. */
function changeTray(change: () => Promise<unknown>): Promise<void> {
  lastChange = lastChange.then(async () => {
    await change().catch((error) => console.error('The notification of the background work failed', error));
  });
  return lastChange;
}

/** The text has to tell how far the work is: the phone's library draws no progress bar. */
const show = ({ taskTitle, taskDesc, color, linkingURI }: ForegroundServiceOptions) =>
  changeTray(() =>
    scheduleNotificationAsync({
      identifier,
      content: {
        title: taskTitle,
        body: taskDesc,
        color,
        autoDismiss: false,
        // A click names a place in the app, without the app's own scheme.
        data: { link: linkingURI?.replace(/^[^:]+:\/\//, '') },
      },
      trigger: { channelId },
    }),
  );

/**
 * Runs the task in the app's own process and shows what it does. The system may still put that process to sleep a while
 * after the app has left the screen; the task then goes on when the app comes back.
 */
export const foregroundService: ForegroundService = {
  async start(task, options) {
    shown = options;
    void changeTray(() =>
      setNotificationChannelAsync(channelId, { name: options.taskName, importance: AndroidImportance.LOW }),
    );
    void show(options);
    task().catch(console.error);
  },
  async stop() {
    shown = undefined;
    await changeTray(() => dismissNotificationAsync(identifier));
  },
  isRunning: () => shown !== undefined,
  async updateNotification(update) {
    if (!shown) return;
    shown = { ...shown, ...update };
    await show(shown);
  },
};
