import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { createTurns } from '../limits/turns';
import type { JobName, Jobs } from './types';

export { createConditionCheck } from './conditions';
export { describeRecord } from './describeRecord';
export { describeRoom, type RoomReportFilters } from './describeRoom';
export { toFilename } from './fileNames';
export type * from './types';
export { createValueWriter } from './valueWriter';

/** Each takes a core for a second or so, and longer for hundreds of photos. */
const takeTurn = createTurns(2);
const mostMilliseconds = 5 * 60 * 1000;

/** Runs on a thread of its own: the one that serves everybody goes on meanwhile. */
function run<Name extends JobName>(name: Name, given: Jobs[Name]['given']): Promise<Jobs[Name]['made']> {
  return new Promise((resolve, reject) => {
    const worker = new Worker(join(__dirname, 'worker.ts'), {
      workerData: { name, given },
      execArgv: ['--require', 'tsx/cjs'],
      // A file from outside may be made to fill any amount of memory.
      resourceLimits: { maxOldGenerationSizeMb: 1024 },
    });
    const timer = setTimeout(() => void worker.terminate(), mostMilliseconds);
    worker.once('message', resolve);
    worker.once('error', reject);
    worker.once('exit', () => {
      clearTimeout(timer);
      reject(new Error(`"${name}" was broken off`));
    });
  });
}

/** Makes a file or looks into one, for each caller in turn. */
export const makeReport = <Name extends JobName>(who: string, name: Name, given: Jobs[Name]['given']) =>
  takeTurn(who, () => run(name, given));
