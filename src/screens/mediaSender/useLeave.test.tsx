/*
 * Runs the function from useLeave against a real file bucket store, with the question replaced by
 * a mock. Each case stages its files, leaves once, and checks both whether the question came up
 * and how many files remain.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { type ModernFile, ModernFileHelper } from 'shared/core/files';
import { addFilesSenderBucket, fileBucketReducers, selectFilesCount } from 'shared/core/modules/fileBucket';
import { useLeave } from './useLeave';

const mockAsk = jest.fn();
// Nothing calls `onConfirm` here, so files that are asked about stay in the bucket.
jest.mock('shared/components/confirmationAlert', () => ({ newConfirmationAlert: () => mockAsk() }));
jest.mock('src/navigation', () => ({ navigationService: { goBack() {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => null, setItem: async () => {} } }));

const context = { type: 'room', roomId: 'site' } as const;
const chosen = (name: string) => ModernFileHelper.image(name, `file:///${name}`, { quality: 'hd' });
/**
 * The presence of `coordinatesRequestId` is how useLeave tells a shot from a chosen photo.
 */
const shot = (name: string) => ({ ...chosen(name), coordinatesRequestId: name });

test.each<[string, readonly ModernFile[], boolean]>([
  ['photos from the library', [chosen('1'), chosen('2')], false],
  ['the photo that was just taken', [shot('1')], false],
  ['photos taken earlier, along with a chosen one', [shot('1'), chosen('2')], true],
])('who leaves throws away %s, and is asked before if some were taken earlier', async (_, files, isAsked) => {
  mockAsk.mockClear();
  const store = configureStore({ reducer: { fileBucket: fileBucketReducers } });
  store.dispatch(addFilesSenderBucket({ context, files }));
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const params = { context, backButton: 'back', shouldDeleteFilesOnBack: true, allowAdd: true } as const;
  const { result } = await renderHook(() => useLeave(params), { wrapper });
  await act(async () => result.current());
  expect(mockAsk).toHaveBeenCalledTimes(isAsked ? 1 : 0);
  // The single shot fails `list.length > 1` and goes without a question, leaving 0. One shot
  // beside a chosen photo passes it, so 2 files are still there.
  expect(selectFilesCount('site')(store.getState())).toBe(isAsked ? files.length : 0);
});
