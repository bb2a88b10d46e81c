/*
 * Tests the store together with its injected slices, batches and workflows, using the real
 * middleware. The tests share one store, and both the slices and the workflows that they inject
 * outlive them. The order therefore matters: the first test needs a store without slices, and
 * later ones start from whatever state is left.
 */
import { createAction, createReducer, type UnknownAction } from '@reduxjs/toolkit';
import { fork, put, spawn, take, takeEvery } from 'typed-redux-saga';
import { BatchActions } from './batching';
import { DatadogService } from './monitoring';
import { getStore, injectReducer, injectSaga } from './store';

const add = createAction<number>('add');
const rename = createAction<string>('rename');
const explode = createAction('explode');

const countReducer = createReducer(0, (builder) => builder.addCase(add, (count, { payload }) => count + payload));
const nameReducer = createReducer('', (builder) => builder.addCase(rename, (_name, { payload }) => payload));

test('the state has one placeholder until the first injection, and from then on the injected slices', () => {
  const store = getStore();
  expect(store.getState()).toEqual({ init: 0 });

  injectReducer('count', countReducer);
  store.dispatch(add(2));
  injectReducer('name', nameReducer);
  expect(store.getState()).toEqual({ count: 2, name: '' });

  // Replaces the reducer but keeps the slice's state: 2 - 3 gives -1, where a fresh start would
  // give -3.
  injectReducer('count', (count = 0, action) => (add.match(action) ? count - action.payload : count));
  store.dispatch(add(3));
  expect(store.getState()).toEqual({ count: -1, name: '' });
});

test('a batch is one change of the state, and workflows see its members after it', () => {
  injectReducer('count', countReducer);
  injectReducer('name', nameReducer);
  const store = getStore<{ count: number; name: string }>();
  const seen: [string, number][] = [];
  injectSaga(function* () {
    yield* takeEvery('*', (action: UnknownAction) => {
      seen.push([action.type, store.getState().count]);
    });
    yield* takeEvery(add, function* ({ payload }) {
      yield* put(rename(`${payload}`));
    });
  });
  const subscriber = jest.fn();
  const unsubscribe = store.subscribe(subscriber);
  // The count carries over from the test before, so the expectation is relative to it.
  const before = store.getState().count;

  store.dispatch(BatchActions({ actions: [add(1), rename('one'), add(2)] }));

  unsubscribe();
  const after = before + 3;
  // The first three are the members of the batch, each seen with the final count. The last two are
  // the renames that the workflow puts in answer to the two `add` actions.
  expect(seen).toEqual([
    ['add', after],
    ['rename', after],
    ['add', after],
    ['rename', after],
    ['rename', after],
  ]);
  expect(store.getState().name).toBe('2');
  // Once for the whole batch and once for each of the two renames put by the workflow.
  expect(subscriber).toHaveBeenCalledTimes(3);
});

test('a workflow that puts a batch does not wait for its own members', () => {
  const steps: string[] = [];
  injectSaga(function* () {
    yield* fork(function* () {
      yield* take(rename);
      steps.push('other workflow');
    });
    yield* put(BatchActions({ actions: [rename('a')] }));
    steps.push('next step');
    // The batch's `rename` has already gone by when this take begins, so the workflow stays here
    // and `own member` is not logged.
    yield* take(rename);
    steps.push('own member');
  });
  expect(steps).toEqual(['other workflow', 'next step']);
});

test('an uncaught error ends its workflow up to the detached one, and is reported once', () => {
  const print = jest.spyOn(console, 'error').mockImplementation();
  const report = jest.spyOn(DatadogService, 'logError').mockResolvedValue();
  const handled: string[] = [];
  const error = new Error('no such room');
  function* fragileRoot() {
    yield* takeEvery(explode, () => {
      throw error;
    });
    yield* takeEvery(add, () => {
      handled.push('fragile');
    });
  }
  function* soundRoot() {
    yield* takeEvery(add, () => {
      handled.push('sound');
    });
  }
  injectSaga(function* () {
    // Detached by `spawn`: the error ends `fragileRoot` with both of its watchers, but reaches
    // neither this workflow nor `soundRoot`. Hence the second `add` is handled by `sound` alone.
    yield* spawn(fragileRoot);
    yield* spawn(soundRoot);
  });
  const store = getStore();

  store.dispatch(add(1));
  store.dispatch(explode());
  store.dispatch(add(1));

  expect(handled).toEqual(['fragile', 'sound', 'sound']);
  expect(print).toHaveBeenCalledTimes(1);
  expect(report).toHaveBeenCalledTimes(1);
  expect(report).toHaveBeenCalledWith({ error, context: { sagaStack: expect.stringContaining('fragileRoot') } });
});
