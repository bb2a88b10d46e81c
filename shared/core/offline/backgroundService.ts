/*
 * Runs the offline queues from a job that the platform wakes. A task appended to a queue leads to
 * the job's registration; when the job fires, the task managers of the features are loaded and
 * executed side by side, and their merged result decides whether the job stays scheduled. On a
 * timeout the managers are told to stop instead. Both paths end by reporting the job as finished.
 */
import { type BackgroundJobSettings, type BackgroundJobStatus, backgroundJob } from 'platform/backgroundJob';
import { backgroundFeatureLoaders } from './backgroundFeatures';
import { backgroundServiceLogger } from './backgroundServiceLogger';
import type { TaskRunResult } from './taskManager';
import { taskManagerUtils } from './taskManagers';

export type BackgroundRunResult = TaskRunResult | 'error';

const jobSettings: BackgroundJobSettings = {
  minimumIntervalMinutes: 15,
  runsWhileAppIsNotRunning: true,
  startsAtDeviceBoot: false,
  stopsWhenAppIsTerminated: false,
  forcesExactAlarms: false,
  network: 'any',
  requiresBatteryNotLow: true,
  requiresCharging: false,
  requiresDeviceIdle: false,
  requiresStorageNotLow: false,
};

const STATUS_AVAILABLE = 2;

export const TaskResultHelper = {
  /** The result that asks most for another run wins. */
  mergeTaskResults(results: readonly BackgroundRunResult[]): BackgroundRunResult {
    // The order of this list is the ranking, not the order of the results: ['success',
    // 'partial-success', 'timed-out'] gives 'timed-out'.
    const urgent = (['error', 'timed-out', 'partial-success'] as const).find((result) => results.includes(result));
    // Without managers `every` holds for the empty list, so the result is 'empty'; a single
    // 'success' among 'empty' ones gives 'success'.
    return urgent ?? (results.every((result) => result === 'empty') ? 'empty' : 'success');
  },
};

const loadTaskManagers = async () => {
  const features = await Promise.all(backgroundFeatureLoaders.map((load) => load()));
  return features.map(({ taskManager }) => taskManager);
};

export const backgroundServiceTaskRegistry = {
  name: 'Offline',
  async execute(): Promise<BackgroundRunResult> {
    const taskManagers = await loadTaskManagers();
    // One manager that rejects makes the whole call reject, without waiting for the others;
    // internalExecuteAllTask turns that into 'error'.
    return TaskResultHelper.mergeTaskResults(await Promise.all(taskManagers.map((manager) => manager.execute())));
  },
  async stop(): Promise<true> {
    const taskManagers = await loadTaskManagers();
    await Promise.all(taskManagers.map((manager) => manager.stop()));
    return true;
  },
};

/** Sends what waits in the queues while nobody looks at the app. */
export class BackgroundService {
  isBackgroundServiceRegistered = false;
  currentTaskExecution?: Promise<BackgroundRunResult>;
  private readonly logger = backgroundServiceLogger.createSubLogger(['instance']);

  static backgroundFetchStatusToString(status: BackgroundJobStatus): string {
    // The status serves as the index: 2 gives 'STATUS_AVAILABLE', while 3 is past the end and
    // gives 'UNKNOWN'.
    return ['STATUS_RESTRICTED', 'STATUS_DENIED', 'STATUS_AVAILABLE'][status] ?? 'UNKNOWN';
  }

  executeAllTask(): Promise<BackgroundRunResult> {
    if (this.currentTaskExecution) this.logger.log('A run is already in progress');
    // Callers during a run share its promise, so the queues aren't executed twice at once.
    // Clearing the field as the run settles lets the next call start a new one.
    this.currentTaskExecution ??= this.internalExecuteAllTask().finally(() => {
      this.currentTaskExecution = undefined;
    });
    return this.currentTaskExecution;
  }

  stop(): Promise<true> {
    return backgroundServiceTaskRegistry.stop();
  }

  /** Once per process: the scheduler keeps the job also when the app is closed. */
  async registerBackgroundFetch(): Promise<void> {
    if (this.isBackgroundServiceRegistered) return;
    // Set before the first await: a second task appended while the status is being read would
    // otherwise configure the job again.
    this.isBackgroundServiceRegistered = true;
    if ((await backgroundJob.status()) !== STATUS_AVAILABLE) return;
    const status = await backgroundJob.configure(
      jobSettings,
      (jobId) => this.run(jobId),
      (jobId) => this.endInTime(jobId),
    );
    this.logger.log('Configured', jobSettings, BackgroundService.backgroundFetchStatusToString(status));
  }

  private async run(jobId: string): Promise<void> {
    try {
      const result = await this.executeAllTask();
      // Skips only the stop, so the job stays scheduled; `finally` still reports this run as
      // finished.
      if (result === 'partial-success' || result === 'timed-out') return;
      this.logger.log('Stopping job scheduler');
      await backgroundJob.stop(jobId);
    } finally {
      backgroundJob.finish(jobId);
    }
  }

  private async endInTime(jobId: string): Promise<void> {
    this.logger.log('Timed out');
    try {
      await this.stop();
    } finally {
      backgroundJob.finish(jobId);
    }
  }

  private async internalExecuteAllTask(): Promise<BackgroundRunResult> {
    this.logger.log('executeAllTask');
    const result = await backgroundServiceTaskRegistry.execute().catch((error): BackgroundRunResult => {
      const message = 'Error when executing background service task registry, some errors should have shown above';
      this.logger.error(message, error);
      return 'error';
    });
    backgroundServiceLogger.log(result);
    return result;
  }
}

export const backgroundService = new BackgroundService();

taskManagerUtils.onTaskAppended.register(() => backgroundService.registerBackgroundFetch());
