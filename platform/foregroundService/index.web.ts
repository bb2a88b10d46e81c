import type { ForegroundService } from './contract';

export type * from './contract';

let isRunning = false;

/** A page works as long as it's open, and who has it open sees what it does. */
export const foregroundService: ForegroundService = {
  async start(task) {
    isRunning = true;
    task().catch(console.error);
  },
  async stop() {
    isRunning = false;
  },
  isRunning: () => isRunning,
  async updateNotification() {},
};
