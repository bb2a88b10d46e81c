/*
 * Runs useFileCache against a mocked file registry and a real alert reducer, through one failed
 * clearing and one that works. The steps build on each other: the second clearing starts from the
 * state that the failure has left.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { temporaryFileRegistry } from 'shared/core/files';
import { alertReducers } from 'shared/core/modules/alert';
import { useFileCache } from './useFileCache';

// Both methods are bare mocks, so each step below decides what the registry answers.
jest.mock('shared/core/files', () => ({ temporaryFileRegistry: { clear: jest.fn(), getSize: jest.fn() } }));
const registry = jest.mocked(temporaryFileRegistry);

const store = configureStore({ reducer: { alert: alertReducers } });
const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;

test('the cache can be emptied again after a failure, and not once it is empty', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  registry.getSize.mockResolvedValue(2);
  const { result } = await renderHook(useFileCache, { wrapper });
  expect(result.current).toMatchObject({ hasFiles: true, isClearing: false });

  // Fails once only. The size is still 2 afterwards, so hasFiles must stay true for another try.
  registry.clear.mockRejectedValueOnce(new Error('Disk error'));
  await act(() => result.current.clear());
  expect(result.current).toMatchObject({ hasFiles: true, isClearing: false });
  expect(store.getState().alert).toMatchObject({ type: 'error', title: 'internalError' });

  // Clearing is what brings the size down to 0, so hasFiles can only turn false if the hook
  // measures again afterwards.
  registry.clear.mockImplementation(async () => void registry.getSize.mockResolvedValue(0));
  await act(() => result.current.clear());
  expect(result.current).toMatchObject({ hasFiles: false, isClearing: false });
});
