import { createListeners } from '../internal/listeners';

/** Told when the back end answers again after a silence, with the time at which it was asked that. */
export const silenceEnds = createListeners<[askedAt: number]>();

/**
 * What left into a silence mostly stays without an answer, also when the network is back. Yet it keeps its connection, of
 * which a browser has six for one address: nothing new could leave. So it's given up once the back end answers what was
 * asked after it. Returns what is to be called at its answer.
 */
export function endWithSilence(request: AbortController): () => void {
  const startedAt = Date.now();
  return silenceEnds.add((askedAt) => {
    if (startedAt < askedAt) request.abort(new Error('Lost in a silent network'));
  });
}
