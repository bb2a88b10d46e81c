import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { createTurns } from '../limits/turns';
import type { Job, JobName, Jobs, Outcome } from './jobs';

/** It holds some 150 MB, which nobody misses while no map is open. */
const idleMs = 5 * 60 * 1000;
/** While one tile becomes a picture, the next is drawn. */
const jobsAtOnce = 3;

type Waiting = { resolve: (made: never) => void; reject: (error: Error) => void };

function startWorker(onEnd: () => void) {
  const waiting = new Map<number, Waiting>();
  const worker = new Worker(join(__dirname, 'worker.ts'), { execArgv: ['--require', 'tsx/cjs'] });
  const fail = (error: Error) => {
    onEnd();
    for (const { reject } of waiting.values()) reject(error);
    waiting.clear();
  };
  worker.on('message', ({ id, made, failure }: Outcome) => {
    const asked = waiting.get(id);
    waiting.delete(id);
    // With nothing to do, it doesn't keep the back end from ending.
    if (waiting.size === 0) worker.unref();
    if (failure === undefined) asked?.resolve(made as never);
    else asked?.reject(new Error(failure));
  });
  worker.once('error', fail);
  worker.once('exit', () => fail(new Error('The map was put away')));
  return { worker, waiting };
}

/** Knows the world's outlines and towns, as long as somebody asks for them. */
export function createMapThread() {
  /** Whoever asks for thousands of places or tiles doesn't keep the others from theirs. */
  const takeTurn = createTurns(jobsAtOnce);
  let started: ReturnType<typeof startWorker> | undefined;
  let lastId = 0;
  let idle: ReturnType<typeof setTimeout> | undefined;

  async function end(): Promise<void> {
    clearTimeout(idle);
    const ending = started;
    started = undefined;
    await ending?.worker.terminate();
  }

  function work<Name extends JobName>(name: Name, given: Jobs[Name]['given']): Promise<Jobs[Name]['made']> {
    if (!started) {
      const fresh = startWorker(() => {
        if (started === fresh) started = undefined;
      });
      started = fresh;
    }
    clearTimeout(idle);
    idle = setTimeout(end, idleMs).unref();
    const { worker, waiting } = started;
    const id = ++lastId;
    return new Promise((resolve, reject) => {
      waiting.set(id, { resolve, reject });
      worker.ref();
      worker.postMessage({ id, name, given } as Job);
    });
  }

  return {
    ask: <Name extends JobName>(name: Name, given: Jobs[Name]['given'], who: string) =>
      takeTurn(who, () => work(name, given)),
    close: end,
  };
}
export type MapThread = ReturnType<typeof createMapThread>;
