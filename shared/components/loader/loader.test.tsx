/*
 * Checks how the loader hooks turn updates in the store into a loading flag and calls of their
 * listeners. Each test has a store of its own, reports updates in order and compares the log that
 * the listeners wrote. One follows a loader from before its start, the other joins a shared one
 * halfway.
 */
import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { clearLoader, type LoaderUpdate, loaderReducers, setLoader } from 'shared/core/modules/loader';
import { useLoader, useLoaderState } from '.';

/**
 * report dispatches within act, so the hook has rendered and the log is up to date once it has
 * been awaited.
 */
function makePhone() {
  const store = configureStore({ reducer: combineReducers({ loader: loaderReducers }) });
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  const report = (...loader: [LoaderUpdate]) => act(() => store.dispatch(setLoader(...loader)));
  return { store, wrapper, report };
}

/**
 * All listeners write to one array, which checks their order among each other as well as their
 * arguments.
 */
const listen = (log: unknown[]) => ({
  onLoading: (loading?: boolean) => log.push(['loading', loading]),
  onSuccess: () => log.push(['success']),
  onFailure: (error?: unknown) => log.push(['failure', error]),
  onEnd: () => log.push(['end']),
});

test("a screen's own loader can be tried again after a failure, and the next screen starts afresh", async () => {
  const { wrapper, report } = makePhone();
  const log: unknown[] = [];
  const { result } = await renderHook(() => useLoader({ prefix: 'file', ts: 5, ...listen(log) }), { wrapper });
  const id = 'file_5';
  expect(result.current).toEqual({ loaderId: id, loading: false, loader: undefined });
  await report({ id, status: 'loading' });
  expect(result.current.loading).toBe(true);
  // This failure ends a loading, so the log gets loading false first. The next one has no loading
  // before it and adds only itself.
  await report({ id, status: 'failure', error: 'full' });
  // An attempt that is refused at once is one all the same.
  await report({ id, status: 'failure', error: 'gone' });
  await report({ id, status: 'loading' });
  await report({ id, status: 'success' });
  // The first entry comes from mounting, before anything was reported.
  expect(log).toEqual([
    ['loading', false],
    ['loading', true],
    ['loading', false],
    ['failure', 'full'],
    ['failure', 'gone'],
    ['loading', true],
    ['loading', false],
    ['success'],
  ]);
  // The same store still holds file_5 with its success. Without ts the hook makes another id, so
  // it finds no loader.
  const next = await renderHook(() => useLoader({ prefix: 'file' }), { wrapper });
  expect(next.result.current.loaderId).toMatch(/^file_\d{13}$/);
  expect(next.result.current.loader).toBeUndefined();
});

test('who comes later hears of a shared loader that is under way, and of its end', async () => {
  const { store, wrapper, report } = makePhone();
  const log: unknown[] = [];
  await report({ id: 'download', status: 'loading' });
  const { result } = await renderHook(() => useLoaderState('download', listen(log)), { wrapper });
  expect(result.current.loading).toBe(true);
  // A second report of the same status must not be heard: the log below has loading once.
  await report({ id: 'download', status: 'loading' });
  await report({ id: 'download', status: 'success' });
  await act(() => store.dispatch(clearLoader('download')));
  // Here onLoading gets no argument and isn't called when the loading stops, unlike with useLoader
  // above.
  expect(log).toEqual([['loading', undefined], ['success'], ['end']]);
});
