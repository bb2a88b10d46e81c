import type { BackgroundJobScheduler } from './contract';

export type * from './contract';

export const backgroundJob: BackgroundJobScheduler = {
  registerHeadlessTask() {},
  status: async () => 0,
  configure: async () => 0,
  finish() {},
  async stop() {},
};
