import { reachability } from '../network';
import { startOver } from './session';

/** Longer than what a screen asks for takes on a slow network. */
const shortestPatienceMs = 10_000;

/** Questions to which the back end has yet to say something: what the device has kept doesn't count. */
const waiting = new Set<object>();
let patienceMs = shortestPatienceMs;
let timer: ReturnType<typeof setTimeout> | undefined;

/**
 * What leaves while the network is silent may be lost. The library doesn't ask again for minutes, and holds back all later
 * questions until then. So it starts over when nobody gets an answer from a back end that can be reached. An answer may
 * also be long: each time it's given longer.
 */
async function endSilence(): Promise<void> {
  const current = timer;
  const { isInternetReachable } = await reachability.read();
  // Meanwhile there was an answer.
  if (timer !== current) return;
  timer = undefined;
  if (waiting.size === 0) return;
  if (isInternetReachable) {
    patienceMs *= 2;
    await startOver();
  }
  watchWaiting();
}

function watchWaiting(): void {
  timer ??= setTimeout(() => endSilence().catch(console.error), patienceMs);
}

export function noteWaiting(question: object): void {
  waiting.add(question);
  watchWaiting();
}

export function noteAnswer(question: object): void {
  if (!waiting.delete(question)) return;
  clearTimeout(timer);
  timer = undefined;
  if (waiting.size > 0) watchWaiting();
  else patienceMs = shortestPatienceMs;
}

/** Nobody wants to know any more, which says nothing of the network. */
export const forgetQuestion = (question: object) => void waiting.delete(question);
