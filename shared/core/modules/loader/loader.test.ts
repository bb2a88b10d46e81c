/*
 * Feeds actions through the loader reducer and reads the result with the selectors. It covers
 * overlapping starts and ends, loaders that travel in the meta of other actions, and clearing.
 */
import { createAction } from '@reduxjs/toolkit';
import {
  actionUpdateLoaderMetaFailure,
  clearLoader,
  createLoaderMeta,
  LoaderStatus,
  loaderReducers,
  selectIsLoading,
  selectLoader,
  selectLoading,
  selectLoadingStartsWith,
  setLoader,
} from '.';

const { LOADING, SUCCESS } = LoaderStatus;
const update = (status: LoaderStatus, id = 'rooms-1') => setLoader({ id, status });
/**
 * Folds the actions in order over the initial state and wraps the result as the slice that the
 * selectors expect.
 */
const reduce = (...actions: Parameters<typeof loaderReducers>[1][]) => ({
  loader: actions.reduce(loaderReducers, loaderReducers(undefined, { type: 'start' })),
});

// The last two columns differ: selectIsLoading follows the latest status, selectLoading the
// balance of starts and ends. After two starts and one end the status is SUCCESS, yet one is still
// open.
test.each([
  ['one start', [LOADING], true, true],
  ['one of two ended', [LOADING, LOADING, SUCCESS], false, true],
  ['both ended', [LOADING, LOADING, SUCCESS, SUCCESS], false, false],
  ['an end that had no start counts against the next one', [SUCCESS, LOADING], true, false],
])('%s', (_case, statuses, isLoading, loading) => {
  const state = reduce(...statuses.map((status) => update(status)));
  expect(selectIsLoading('rooms-1')(state)).toBe(isLoading);
  expect(selectLoading('rooms-1')(state)).toBe(loading);
  expect(selectLoadingStartsWith('rooms')(state)).toBe(isLoading);
  expect(selectLoadingStartsWith('pools')(state)).toBe(false);
});

test('a command and its failure tell of one loader, which keeps the error', () => {
  const importRooms = createAction('import', () => ({
    payload: undefined,
    meta: createLoaderMeta({ id: 'import', status: LOADING, file: 'a.xlsx' }),
  }));
  const importFailed = createAction('importFailed', actionUpdateLoaderMetaFailure);
  const error = new Error('too big');
  const command = importRooms();
  const loader = { id: 'import', status: 'failure', error, file: 'a.xlsx', loadingCounter: 0 };
  // The failure takes over the command's meta, which is how it finds the same id and keeps the
  // file name.
  expect(selectLoader('import')(reduce(command, importFailed(error, command.meta)))).toEqual(loader);
});

test('clearing removes one loader; what names no loader changes nothing', () => {
  const { loader } = reduce(update(LOADING), update(LOADING, 'other'), clearLoader('other'));
  expect(Object.keys(loader)).toEqual(['rooms-1']);
  for (const action of [clearLoader('other'), update(LOADING, ''), { type: 'any', meta: {} }]) {
    // Compares by identity: an action without effect must return the very same state object.
    expect(loaderReducers(loader, action)).toBe(loader);
  }
});
