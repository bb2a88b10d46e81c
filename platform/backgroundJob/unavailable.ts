/*
 * Stands in without a native scheduler: callbacks are dropped, promises resolve.
 */
import type { BackgroundJobScheduler } from './contract';

export const unavailable: BackgroundJobScheduler = {
  registerHeadlessTask() {},
  status: async () => 0,
  configure: async () => 0,
  finish() {},
  async stop() {},
};
