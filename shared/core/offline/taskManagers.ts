import { identity } from 'platform/identity';
import { storage } from 'platform/storage';
import { tabs } from 'platform/tabs';
import { trackEvent } from '../runtime/analytics';
import { appStart } from '../runtime/appStart';
import { handleTaskError } from './errorStrategy';
import { network } from './network';
import { TaskManagerUtils } from './taskManagerUtils';

/**
 * A queue that halted although the network was there has no report to wait for. Often a single answer got lost, and what
 * it was about stands on the screen twice until it's asked for again: soon at first, then less and less often.
 */
const FIRST_RETRY_PAUSE_MS = 1000;
const LONGEST_RETRY_PAUSE_MS = 30_000;

/** The first screen comes before what has waited: hundreds of calls in a row would hold it up. */
const START_PAUSE_MS = 3000;

let markRestored = () => {};
const restored = new Promise<void>((resolve) => {
  markRestored = resolve;
});

/** Every feature module creates its queue here. */
export const taskManagerUtils = new TaskManagerUtils(storage, handleTaskError, {
  restored,
  getId: () => identity.currentIdentity()?.uid,
});

let startTimer: ReturnType<typeof setTimeout> | undefined;

function executeAll(): void {
  const pauseMs = appStart.applicationStarted + START_PAUSE_MS - Date.now();
  clearTimeout(startTimer);
  // It's longer where the phone's clock has been set back since.
  if (pauseMs > 0 && pauseMs <= START_PAUSE_MS) {
    startTimer = setTimeout(executeAll, pauseMs);
    return;
  }
  for (const taskManager of taskManagerUtils.getCreatedTaskManagers()) {
    taskManager.execute().catch((error) => console.error('Cannot run the queue', taskManager.name, error));
  }
}

identity.onIdentityChange((user) => {
  markRestored();
  if (user) executeAll();
});

network.onStateChange.register(({ isInternetReachable, networkType }) => {
  if (!isInternetReachable) return;
  const data = { isInternetReachable, networkType };
  trackEvent({ eventName: 'Offline', level: 'info', log: 'Network state change', data });
  console.log('Retrying on network state change', isInternetReachable, networkType);
  executeAll();
});

async function retryWhereReachable(): Promise<void> {
  const { isInternetReachable } = await network.getState();
  if (isInternetReachable) executeAll();
}

tabs.onOtherEnded(() => retryWhereReachable().catch(console.error));

let retryTimer: ReturnType<typeof setTimeout> | undefined;
let retryPauseMs = FIRST_RETRY_PAUSE_MS;

taskManagerUtils.onTaskDelayed.register(() => {
  clearTimeout(retryTimer);
  retryTimer = setTimeout(() => retryWhereReachable().catch(console.error), retryPauseMs);
  retryPauseMs = Math.min(2 * retryPauseMs, LONGEST_RETRY_PAUSE_MS);
});

taskManagerUtils.onTaskSucceeded.register(() => {
  retryPauseMs = FIRST_RETRY_PAUSE_MS;
});
