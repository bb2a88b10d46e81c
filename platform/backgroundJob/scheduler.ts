/*
 * Hands each call straight to react-native-background-fetch, renaming the settings and mapping the
 * network choice on the way. Importing it loads that library, so index.ts requires it only after
 * finding the native module.
 */
import BackgroundFetch from 'react-native-background-fetch';
import type { BackgroundJobScheduler } from './contract';

export const scheduler: BackgroundJobScheduler = {
  registerHeadlessTask: (task) => BackgroundFetch.registerHeadlessTask(task),
  status: () => BackgroundFetch.status(),
  // Either callback must lead to finish with its task id, on timeout too, or the system may hold
  // the overrun against the app.
  configure: (settings, onRun, onTimeout) =>
    BackgroundFetch.configure(
      {
        minimumFetchInterval: settings.minimumIntervalMinutes,
        enableHeadless: settings.runsWhileAppIsNotRunning,
        startOnBoot: settings.startsAtDeviceBoot,
        stopOnTerminate: settings.stopsWhenAppIsTerminated,
        forceAlarmManager: settings.forcesExactAlarms,
        requiredNetworkType:
          settings.network === 'any' ? BackgroundFetch.NETWORK_TYPE_ANY : BackgroundFetch.NETWORK_TYPE_NONE,
        requiresBatteryNotLow: settings.requiresBatteryNotLow,
        requiresCharging: settings.requiresCharging,
        requiresDeviceIdle: settings.requiresDeviceIdle,
        requiresStorageNotLow: settings.requiresStorageNotLow,
      },
      onRun,
      onTimeout,
    ),
  finish: (taskId) => BackgroundFetch.finish(taskId),
  // Awaiting without returning drops the library's result, yet a failure still rejects.
  async stop(taskId) {
    await BackgroundFetch.stop(taskId);
  },
};
