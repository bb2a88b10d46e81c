import { configureStore, type Reducer, type Store, Tuple } from '@reduxjs/toolkit';
import createSagaMiddleware, { type Saga } from 'redux-saga';
import { createWorkflowChannel, enableBatching } from './batching';
import { getEnvironment } from './environment';
import { DatadogService } from './monitoring';
import { combineSlices, startRestoreRun } from './persistence';

/** The one store of the process. A start without interface never creates it. */
export const store: { current?: Store } = {};

/** How late screens may hear of a change `withoutHurry`: too short to be noticed, and long enough for many to come together. */
const UNHURRIED_MS = 100;

const registry: Record<string, Reducer> = {};

/** A workflow that fails is over until the next start; the other detached ones go on. */
function reportFailure(error: Error, { sagaStack }: { sagaStack: string }): void {
  console.error('Error in saga:', error, sagaStack);
  DatadogService.logError({ error, context: { sagaStack } }).catch(console.error);
}

export const sagaMiddleware = createSagaMiddleware({ channel: createWorkflowChannel(), onError: reportFailure });

/** The store knows its slices only at run time, so callers outside components and workflows name what they read. */
export function getStore<State = unknown>(): Store<State> {
  store.current ??= configureStore({
    reducer: { init: (state = 0) => state },
    // The checks of state and actions that usually come along take longer than a frame with a state of this size.
    middleware: () => new Tuple(sagaMiddleware),
    enhancers: (getDefaults) => getDefaults({ autoBatch: { type: 'timer', timeout: UNHURRIED_MS } }),
    devTools: getEnvironment().DEPLOYMENT_ENVIRONMENT !== 'prod' && { maxAge: 100 },
  });
  return store.current;
}

/** Adds slices, or replaces their reducers; the state of all others stays. */
export function injectReducers(reducers: Record<string, Reducer>): void {
  Object.assign(registry, reducers);
  const current: Store = getStore();
  current.replaceReducer(enableBatching(combineSlices(registry)));
  // One run for each, so that none waits for what another has stored.
  for (const [key, reducer] of Object.entries(reducers)) startRestoreRun(current, { [key]: reducer });
}

export const injectReducer = (key: string, reducer: Reducer) => injectReducers({ [key]: reducer });

/** Starts a root workflow, once more each time it is called. */
export function injectSaga(workflow: Saga<[]>): void {
  getStore();
  sagaMiddleware.run(workflow);
}
