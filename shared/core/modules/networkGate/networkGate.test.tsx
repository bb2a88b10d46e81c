/*
 * Renders both hooks against a real store with the app and alert reducers, and switches the
 * network by dispatching to it. The toasts are read back from the alert state. The store outlives
 * each test, so each one first sets the network it needs.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { alertReducers } from '../alert';
import { appReducers, updateNetworkState } from '../app';
import { useEnsureOnline, useNetwork } from '.';

const store = configureStore({ reducer: { app: appReducers, alert: alertReducers } });
const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
const setOnline = (isInternetReachable: boolean) =>
  act(async () => void store.dispatch(updateNetworkState({ isInternetReachable, networkType: 'non-cellular' })));

/**
 * The expected texts are the translation keys themselves, as t returns them here.
 */
const defaultTexts = { title: 'offlineDefaultTitle', message: 'offlineDefaultMessage' };

test('an action runs only with internet, else a toast says why', async () => {
  await setOnline(true);
  const action = jest.fn((one: number, other: number) => one + other);
  const { result, rerender } = await renderHook(() => useEnsureOnline(action, [], '', 'Later'), { wrapper });
  const online = result.current;
  expect(online(1, 2)).toBe(3);
  await rerender(undefined);
  // The empty array is a new one at each render, but its entries are spread into the dependencies,
  // so the function stays the same.
  expect(result.current).toBe(online);

  await setOnline(false);
  expect(result.current(1, 2)).toBeUndefined();
  expect(action).toHaveBeenCalledTimes(1);
  // Here each text falls back on its own: the empty title gives way to the default, while the
  // message is kept.
  expect(store.getState().alert).toEqual({ type: 'info', title: defaultTexts.title, message: 'Later' });
});

test('a menu built without internet shows toasts, in its own words as they are', async () => {
  await setOnline(false);
  const action = jest.fn();
  const { result } = await renderHook(useNetwork, { wrapper });
  result.current.ensureOnline(action)();
  expect(store.getState().alert).toEqual({ type: 'info', ...defaultTexts });
  result.current.ensureOnline(action, { message: 'Later' })();
  // Given texts replace the defaults as a whole, so without a title of its own the toast has none.
  expect(store.getState().alert).toEqual({ type: 'info', message: 'Later' });
  await setOnline(true);
  expect(result.current).toMatchObject({ isOnline: true });
  expect(result.current.ensureOnline(action)).toBe(action);
  expect(action).not.toHaveBeenCalled();
});
