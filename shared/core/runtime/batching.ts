import { type Action, createAction, type Reducer, SHOULD_AUTOBATCH, type UnknownAction } from '@reduxjs/toolkit';
import { type MulticastChannel, multicastChannel, stdChannel } from 'redux-saga';

/** Actions that change the state together: one new state, one notification of the store's subscribers. */
export const BatchActions = createAction<{ actions: readonly UnknownAction[] }>('@meta/BATCH');

/**
 * For changes that come by the hundred: the state has them at once, the store's subscribers hear of them a moment
 * later, together, or with the next action that can't wait.
 */
export const withoutHurry = <Hurried extends Action & { meta?: object }>(action: Hurried): Hurried => ({
  ...action,
  meta: { ...action.meta, [SHOULD_AUTOBATCH]: true },
});

export function enableBatching<State>(reducer: Reducer<State>): Reducer<State> {
  return function batchingReducer(state, action): State {
    if (!BatchActions.match(action)) return reducer(state, action);
    // Without members there may be no state yet; the reducer then gives the first one.
    return action.payload.actions.reduce<State | undefined>(batchingReducer, state) ?? reducer(state, action);
  };
}

/**
 * The channel through which workflows get their actions: they see the members of a batch, never the batch.
 *
 * The standard channel in front queues what is dispatched during a delivery. It gets the batch whole, so that what
 * workflows answer to the first member comes after the last one, as it does after a single action.
 */
export function createWorkflowChannel(): MulticastChannel<UnknownAction> {
  const queue = stdChannel<UnknownAction>();
  const channel = multicastChannel<UnknownAction>();
  const { put } = channel;

  function deliver(action: UnknownAction): void {
    if (BatchActions.match(action)) action.payload.actions.forEach(deliver);
    else put(action);
  }
  function takeNext(): void {
    queue.take((action) => {
      takeNext();
      deliver(action);
    });
  }
  takeNext();

  return Object.assign(channel, { put: queue.put });
}
