export type BackgroundJobEvent = { taskId: string; timeout: boolean };

/** 0 restricted, 1 denied, 2 available. */
export type BackgroundJobStatus = 0 | 1 | 2;

export type BackgroundJobSettings = {
  minimumIntervalMinutes: number;
  runsWhileAppIsNotRunning: boolean;
  startsAtDeviceBoot: boolean;
  stopsWhenAppIsTerminated: boolean;
  forcesExactAlarms: boolean;
  network: 'any' | 'none';
  requiresBatteryNotLow: boolean;
  requiresCharging: boolean;
  requiresDeviceIdle: boolean;
  requiresStorageNotLow: boolean;
};

/** The phone's scheduler of periodic work. A browser has none: there its status is 0 and nothing ever runs. */
export interface BackgroundJobScheduler {
  registerHeadlessTask(task: (event: BackgroundJobEvent) => Promise<void>): void;
  status(): Promise<BackgroundJobStatus>;
  configure(
    settings: BackgroundJobSettings,
    onRun: (taskId: string) => Promise<void>,
    onTimeout: (taskId: string) => Promise<void>,
  ): Promise<BackgroundJobStatus>;
  finish(taskId: string): void;
  /** Ends the periodic work of one id, or all of it. */
  stop(taskId?: string): Promise<void>;
}
