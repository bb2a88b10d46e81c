/*
 * Drives the workflow helpers on a real store with fake timers and checks the order of what they
 * append to `log`. A test of a workflow starts it with `run`, dispatches actions or fills a
 * channel, moves the clock and compares `log`. The store is shared by the tests, whereas `log` is
 * emptied before each one and the last started `task` is cancelled after it. The two tests at the
 * end call plain functions and need no workflow.
 */
import { createAction } from '@reduxjs/toolkit';
import { type Channel, channel, type Saga, type Task } from 'redux-saga';
import { call, delay } from 'typed-redux-saga';
import {
  executeAfterStatePropagation,
  maybeId,
  takeCountedDeep,
  takeFirstAndDebounce,
  takeLatestDeep,
  takeLeadingDeep,
  waitFor,
} from './sagaHelpers';
import { getStore, injectReducer, sagaMiddleware } from './store';

const subscribe = createAction<string>('subscribe');
const unsubscribe = createAction<string>('unsubscribe');
const work = createAction<{ key: string; name: string }>('work');
const setValue = createAction<unknown>('setValue');

/**
 * Creating the store also mounts the saga middleware, which has to happen before
 * `sagaMiddleware.run` can start anything.
 */
const store = getStore<{ value: unknown }>();
let log: string[];
let task: Task | undefined;

function run(workflow: Saga<[]>): void {
  task = sagaMiddleware.run(workflow);
}

beforeEach(() => {
  jest.useFakeTimers();
  log = [];
});

// The watchers that `takeEvery` forks are attached to the task, so they end with it. Otherwise
// they would react to the next test's actions on the shared store and write into its log.
afterEach(() => {
  task?.cancel();
});

describe('takeCountedDeep', () => {
  const STEPS = {
    '+a': () => store.dispatch(subscribe('a')),
    '-a': () => store.dispatch(unsubscribe('a')),
    '+b': () => store.dispatch(subscribe('b')),
    '-b': () => store.dispatch(unsubscribe('b')),
    // Advancing by 0 ms still fires the timer of `wait(0)`, and the async variant lets its promise
    // resolve, so an unsubscription that waits goes on before the next step.
    tick: () => jest.advanceTimersByTimeAsync(0),
  };

  // The number in a name counts openings across all keys, hence `b2` for the first source of b.
  // Where two leave at once, both find a count of 1 and wait; after the tick the first brings it
  // to 0 and closes, and the second finds 0 and returns.
  test.each<[string, (keyof typeof STEPS)[], string[]]>([
    ['a source stays until its last user has been gone for a tick', ['+a', '+a', '-a', 'tick', '-a'], ['open a1']],
    ['then it closes', ['+a', '+a', '-a', '-a', 'tick'], ['open a1', 'end a1', 'close a1']],
    ['back within a tick: the source stays open', ['+a', '-a', '+a', 'tick'], ['open a1']],
    ['back after it: a new source', ['+a', '-a', 'tick', '+a'], ['open a1', 'end a1', 'close a1', 'open a2']],
    ['two leave at once: closed once', ['+a', '-a', '-a', 'tick', '+a'], ['open a1', 'end a1', 'close a1', 'open a2']],
    ['leaving without having come', ['-a', 'tick', '+a'], ['open a1']],
    ['keys have their own sources', ['+a', '+b', '-a', 'tick'], ['open a1', 'open b2', 'end a1', 'close a1']],
  ])('%s', async (_case, steps, expected) => {
    let opened = 0;
    run(function* () {
      yield* takeCountedDeep(
        subscribe,
        unsubscribe,
        function* (registerMeta: (source: string) => void, { payload }) {
          opened += 1;
          const source = `${payload}${opened}`;
          log.push(`open ${source}`);
          registerMeta(source);
          try {
            // Far longer than the test runs, so `end` can only come from a cancellation. Its place
            // before `close` shows that the subscriber is ended before the unsubscriber starts.
            yield* delay(1_000_000);
          } finally {
            log.push(`end ${source}`);
          }
        },
        (source, _action) => {
          log.push(`close ${source}`);
        },
        ({ payload }) => payload,
      );
    });
    for (const step of steps) await STEPS[step]();
    expect(log).toEqual(expected);
  });

  // The subscriber needs 10 ms but is cancelled after the 0 ms tick, before it has registered
  // anything. The unsubscriber still runs, with `undefined` as its meta, and advancing by 20 ms
  // proves that `open` does not come late.
  test('a subscriber that is still waiting when its last user leaves opens nothing', async () => {
    run(function* () {
      yield* takeCountedDeep(
        subscribe,
        unsubscribe,
        function* () {
          yield* delay(10);
          log.push('open');
        },
        (source) => {
          log.push(`close ${source}`);
        },
        ({ payload }) => payload,
      );
    });
    store.dispatch(subscribe('a'));
    store.dispatch(unsubscribe('a'));
    await jest.advanceTimersByTimeAsync(20);
    expect(log).toEqual(['close undefined']);
  });
});

test('takeFirstAndDebounce handles the first item at once, then the last one of each burst, until the source ends', async () => {
  const source: Channel<number> = channel();
  const start = Date.now();
  run(function* () {
    yield* takeFirstAndDebounce(source, 300, (item) => {
      log.push(`${item} at ${Date.now() - start}`);
    });
  });
  // Item 0 is handled at once. Item 100 would be due at 400, but 200 replaces it and is due at 200
  // + 300 = 500; 600 has no successor and is handled at 900.
  for (const time of [0, 100, 200, 600]) setTimeout(() => source.put(time), time);
  await jest.advanceTimersByTimeAsync(2_000);
  expect(log).toEqual(['0 at 0', '200 at 500', '600 at 900']);
  expect(task?.isRunning()).toBe(true);
  // Closing the channel ends the pending take, and with it the debounce and the workflow that it
  // is attached to.
  source.close();
  expect(task?.isRunning()).toBe(false);
});

/**
 * Logs only after its delay, so work that was cancelled or dropped leaves no trace.
 */
function* slowWorker({ payload }: ReturnType<typeof work>) {
  yield* delay(100);
  log.push(payload.name);
}
const keyOf = ({ payload }: ReturnType<typeof work>) => payload.key;

test.each<[string, () => Generator, string[]]>([
  [
    'takeLatestDeep ends the work that an earlier action of its key began',
    () => takeLatestDeep(work, slowWorker, keyOf),
    ['a2', 'b1', 'a3'],
  ],
  [
    'takeLeadingDeep drops actions while one of their key is at work',
    () => takeLeadingDeep(work, keyOf, slowWorker),
    ['a1', 'b1', 'a3'],
  ],
])('%s', async (_case, helper, expected) => {
  run(function* () {
    yield* helper();
  });
  // The key is the first letter: `a1` and `a2` compete, while `b1` runs beside them. All three
  // arrive before any work is done.
  for (const name of ['a1', 'a2', 'b1']) store.dispatch(work({ key: name.charAt(0), name }));
  await jest.advanceTimersByTimeAsync(100);
  // The first round is done by now, so both helpers accept `a3`: one has only an ended task to
  // cancel, the other has released the key.
  store.dispatch(work({ key: 'a', name: 'a3' }));
  await jest.advanceTimersByTimeAsync(100);
  expect(log).toEqual(expected);
});

test('waitFor takes the first truthy value, also one that is there already', () => {
  injectReducer('value', (value: unknown = 0, action) => (setValue.match(action) ? action.payload : value));
  run(function* () {
    // The first round has to wait for a change; the second finds the value already in the state
    // and returns without another action.
    for (const _round of [1, 2]) log.push(`${yield* call(waitFor, (state: { value: unknown }) => state.value)}`);
  });
  for (const value of ['', 0, 'there']) {
    expect(log).toEqual([]);
    store.dispatch(setValue(value));
  }
  expect(log).toEqual(['there', 'there']);
});

test('maybeId gives one selector per id, and one for no id', () => {
  const select = maybeId((id) => (state: Record<string, number>) => state[id]);
  expect(select('a')).toBe(select('a'));
  expect(select('a')({ a: 1 })).toBe(1);
  expect(select(undefined)).toBe(select(null));
  expect(select(undefined)({ a: 1 })).toBeUndefined();
});

test('there may be nothing to execute after the state has propagated', () => {
  expect(() => executeAfterStatePropagation()).not.toThrow();
});
