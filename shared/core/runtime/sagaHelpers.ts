import { weakMapMemoize } from '@reduxjs/toolkit';
import type { Action, TakeableChannel, Task } from 'redux-saga';
import type { ActionPattern } from 'redux-saga/effects';
import { call, cancel, debounce, fork, type SagaGenerator, select, take, takeEvery } from 'typed-redux-saga';

/**
 * Workflow helpers. Those that start something are to be used with `yield*` itself: what they start then belongs to
 * the workflow that calls them, and they return at once.
 */

/** What a subscriber opened, for the unsubscriber to close. Absent if it has not come that far. */
type RegisterMeta<Meta> = (meta: Meta) => void;

type Truthy<Value> = Exclude<Value, undefined | null | false | 0 | ''>;

type Counting<Meta> = { count: number; currentTask?: Task; meta?: Meta };

export const wait = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

export const waitForSetStatePropagation = () => wait(0);

export function executeAfterStatePropagation(execute?: () => void): void {
  if (execute) setTimeout(execute, 0);
}

/**
 * Opens a source for the first of its users and closes it after the last one, per key. A user who leaves and comes back
 * within one timer tick, as when one screen replaces another, finds the source still open.
 */
export function* takeCountedDeep<Subscribe extends Action, Unsubscribe extends Action, Meta>(
  subscribe: ActionPattern<Subscribe>,
  unsubscribe: ActionPattern<Unsubscribe>,
  subscriber: (registerMeta: RegisterMeta<Meta>, action: Subscribe) => unknown,
  unsubscriber: (meta: Meta | undefined, action: Unsubscribe) => unknown,
  keyOf: (action: Subscribe | Unsubscribe) => string,
) {
  const countings = new Map<string, Counting<Meta>>();

  function countingOf(action: Subscribe | Unsubscribe): Counting<Meta> {
    const key = keyOf(action);
    const counting = countings.get(key) ?? { count: 0 };
    countings.set(key, counting);
    return counting;
  }

  yield* takeEvery(subscribe, function* (action: Subscribe) {
    const counting = countingOf(action);
    if (counting.count === 0) {
      const registerMeta = (meta: Meta) => {
        counting.meta = meta;
      };
      counting.currentTask = yield* fork(subscriber, registerMeta, action);
    }
    counting.count += 1;
  });

  yield* takeEvery(unsubscribe, function* (action: Unsubscribe) {
    const counting = countingOf(action);
    if (counting.count === 1) yield* call(wait, 0);
    // Read anew, since others came and went during the tick. At 0 there is nothing of this action's to close.
    if (counting.count === 0) return;
    counting.count -= 1;
    if (counting.count > 0) return;
    // First the subscriber, or it could still open something that nobody closes.
    if (counting.currentTask) yield* cancel(counting.currentTask);
    yield* fork(unsubscriber, counting.meta, action);
  });
}

/** Like `takeCountedDeep`, with one source for everybody. */
export function* takeCounted<Subscribe extends Action, Unsubscribe extends Action, Meta>(
  subscribe: ActionPattern<Subscribe>,
  unsubscribe: ActionPattern<Unsubscribe>,
  subscriber: (registerMeta: RegisterMeta<Meta>, action: Subscribe) => unknown,
  unsubscriber: (meta: Meta | undefined, action: Unsubscribe) => unknown,
) {
  yield* takeCountedDeep(subscribe, unsubscribe, subscriber, unsubscriber, () => '');
}

/**
 * Handles the first item at once and waits for it to be done; after that, handles an item once nothing newer has come
 * for the quiet period. For sources whose every item carries the full state.
 */
export function takeFirstAndDebounce<A extends Action>(
  source: ActionPattern<A>,
  quietMs: number,
  worker: (action: A) => unknown,
): SagaGenerator<void>;
export function takeFirstAndDebounce<Item>(
  source: TakeableChannel<Item>,
  quietMs: number,
  worker: (item: Item) => unknown,
): SagaGenerator<void>;
export function* takeFirstAndDebounce<Item>(
  patternOrChannel: ActionPattern | TakeableChannel<Item>,
  quietMs: number,
  worker: (item: Item) => unknown,
) {
  // The effects tell the two apart themselves; only their types want to know beforehand.
  const source = patternOrChannel as TakeableChannel<Item>;
  yield* call(worker, yield* take(source));
  yield* debounce(quietMs, source, worker);
}

/** Per key, an action ends the work that the one before it started. */
export function* takeLatestDeep<A extends Action>(
  pattern: ActionPattern<A>,
  worker: (action: A) => unknown,
  keyOf: (action: A) => string,
) {
  const tasks = new Map<string, Task>();
  yield* takeEvery(pattern, function* (action: A) {
    const key = keyOf(action);
    const previous = tasks.get(key);
    if (previous) yield* cancel(previous);
    tasks.set(key, yield* fork(worker, action));
  });
}

/** Per key, actions that come while the work of an earlier one goes on are dropped. */
export function* takeLeadingDeep<A extends Action>(
  pattern: ActionPattern<A>,
  keyOf: (action: A) => string,
  worker: (action: A) => unknown,
) {
  const busyKeys = new Set<string>();
  yield* takeEvery(pattern, function* (action: A) {
    const key = keyOf(action);
    if (busyKeys.has(key)) return;
    busyKeys.add(key);
    try {
      yield* call(worker, action);
    } finally {
      busyKeys.delete(key);
    }
  });
}

/** Gives the first truthy value of the selector, however long that takes. */
export function* waitFor<State, Value>(selector: (state: State) => Value) {
  for (;;) {
    const value = yield* select(selector);
    if (value) return value as Truthy<Value>;
    yield* take();
  }
}

const selectNothing = () => undefined;

/** Makes a factory of selectors by id take an id that may be missing. The same id always gives the same selector. */
export function maybeId<State, Value>(factory: (id: string) => (state: State) => Value) {
  const selectorOf = weakMapMemoize(factory);
  return (id: string | null | undefined): ((state: State) => Value | undefined) =>
    id === undefined || id === null ? selectNothing : selectorOf(id);
}
