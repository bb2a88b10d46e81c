import { createListeners } from '../internal/listeners';

/** Told when the back end answers again after a silence, with the time at which it was asked that. */
export const silenceEnds = createListeners<[askedAt: number]>();

/** Told when something should have had its answer: the network may have fallen silent. */
export const lateRequests = createListeners();
const lateMs = 4_000;

/**
 * What left into a silence mostly stays without an answer, also when the network is back. Yet it keeps its connection, of
 * which a browser has six for one address: nothing new could leave. So it's given up once the back end answers what was
 * asked after it. Returns what is to be called at its answer.
 *
 * A lasting one goes on without hearing anything for a while, which says nothing of the network.
 */
export function endWithSilence(request: AbortController, { isLasting = false } = {}): () => void {
  const startedAt = performance.now();
  const timer = isLasting ? undefined : setTimeout(() => lateRequests.notify(), lateMs);
  const remove = silenceEnds.add((askedAt) => {
    if (startedAt < askedAt) request.abort(new Error('Lost in a silent network'));
  });
  return () => {
    clearTimeout(timer);
    remove();
  };
}
