import { buffers, eventChannel } from 'redux-saga';
import type { ActionPattern } from 'redux-saga/effects';
import { call, race, take } from 'typed-redux-saga';

type Deliverable = NonNullable<unknown> | null;
type Subscribe<Value> = (deliver: (value: Value) => void) => () => void;

/**
 * Hands what a subscription delivers to the worker, for as long as the workflow runs. Each delivery has to carry all
 * there is to know: of those that wait for the worker only the newest is kept.
 */
export function* follow<Value extends Deliverable>(
  subscribe: Subscribe<Value>,
  worker: (value: Value) => unknown,
): Generator<unknown, never> {
  const channel = eventChannel<Value>(subscribe, buffers.sliding(1));
  try {
    for (;;) yield* call(worker, yield* take(channel));
  } finally {
    channel.close();
  }
}

/** Follows the subscription until such an action comes. */
export function* followUntil<Value extends Deliverable>(
  end: ActionPattern,
  subscribe: Subscribe<Value>,
  worker: (value: Value) => unknown,
) {
  yield* race([call(follow<Value>, subscribe, worker), take(end)]);
}
