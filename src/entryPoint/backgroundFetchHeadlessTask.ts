import { type BackgroundJobEvent, backgroundJob } from 'platform/backgroundJob';
import { backgroundServiceLogger } from 'shared/core/offline/backgroundServiceLogger';

const logger = backgroundServiceLogger.createSubLogger(['headless']);

/** Runs while no interface does: there is no store, no workflow and no screen to rely on. */
export async function BackgroundFetchHeadlessTask(event: BackgroundJobEvent): Promise<void> {
  const { taskId, timeout } = event;
  logger.log('Headless task started', timeout, event);
  const { backgroundService } = await import('shared/core/offline/backgroundService');
  try {
    if (timeout) return void (await backgroundService.stop());
    const result = await backgroundService.executeAllTask();
    if (result === 'empty' || result === 'success') {
      logger.log('Stopping job scheduler for real');
      await backgroundJob.stop();
    }
  } finally {
    // Android punishes an app whose task never ends, so it is reported whatever happened.
    logger.log('Finishing job scheduler');
    backgroundJob.finish(taskId);
  }
}
