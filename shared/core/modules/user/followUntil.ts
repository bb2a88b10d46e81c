import { buffers, eventChannel } from 'redux-saga';
import type { ActionPattern } from 'redux-saga/effects';
import { call, race, take } from 'typed-redux-saga';

type Subscribe<Value> = (deliver: (value: Value) => void) => () => void;

/**
 * Hands what a subscription delivers to the worker until such an action comes. Each delivery has to carry all there is
 * to know: of those that wait for the worker only the newest is kept.
 */
export function* followUntil<Value extends NonNullable<unknown> | null>(
  end: ActionPattern,
  subscribe: Subscribe<Value>,
  worker: (value: Value) => unknown,
) {
  const channel = eventChannel<Value>(subscribe, buffers.sliding(1));
  function* follow() {
    for (;;) yield* call(worker, yield* take(channel));
  }
  try {
    yield* race([call(follow), take(end)]);
  } finally {
    channel.close();
  }
}
