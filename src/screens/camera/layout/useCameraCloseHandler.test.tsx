/*
 * Runs the close handler on a real bucket store and camera state, with navigation, storage, alerts
 * and file deletion replaced. Each case fills the room's bucket, closes the camera, confirms if it
 * was asked, and then checks where that led.
 */
import { configureStore } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react-native';
import { alerts } from 'platform/alerts';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { fileAllocator, ModernFileHelper } from 'shared/core/files';
import { addFilesSenderBucket, fileBucketReducers, selectFilesCount } from 'shared/core/modules/fileBucket';
import { buildCameraState, buildSignalRecord, CameraSignalContext } from '../state';
import { useCameraCloseHandler } from './useCameraCloseHandler';

/**
 * Jest lifts jest.mock above the imports and lets its factory use outer variables whose names
 * start with mock. This one is read only when the hook runs, and by then it is set.
 */
const mockGoBack = jest.fn();
jest.mock('src/navigation', () => ({
  useNavigationService: () => ({ goBack: mockGoBack }),
  useRouteService: () => ({ setParams: () => {} }),
}));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => null, setItem: async () => {} } }));

/**
 * Outlasts the handler's promises and the timer without delay that it sets before going back.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 10));

// Here left is the number of files still in the bucket at the end. Without multi-shot nothing is
// asked or removed, so all 3 stay.
test.each([
  { place: 'for a room', isMultiShotEnabled: true, shots: 3, isAsked: true, left: 0 },
  { place: 'for a room without shots', isMultiShotEnabled: true, shots: 0, isAsked: false, left: 0 },
  { place: 'for what is shared', isMultiShotEnabled: false, shots: 3, isAsked: false, left: 3 },
])('a camera $place closes, whatever becomes of its files', async ({ isMultiShotEnabled, shots, isAsked, left }) => {
  jest.spyOn(console, 'error').mockImplementation();
  // Only the first deletion is made to fail: the room with 3 shots must still empty its bucket and
  // close.
  const deletion = jest.spyOn(fileAllocator, 'delete').mockReset().mockRejectedValueOnce(new Error('It is in use'));
  const ask = jest.spyOn(alerts, 'show').mockReset();
  mockGoBack.mockReset();
  const store = configureStore({ reducer: { fileBucket: fileBucketReducers } });
  const files = Array.from({ length: shots }, (_, index) =>
    ModernFileHelper.image(`${index}.jpg`, `file:///${index}.jpg`, { quality: 'hd' }),
  );
  store.dispatch(addFilesSenderBucket({ context: { type: 'room', roomId: 'site' }, files }));
  const state = buildSignalRecord({ ...buildCameraState({} as never), isMultiShotEnabled });
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={store}>
      <CameraSignalContext value={state}>{children}</CameraSignalContext>
    </Provider>
  );
  const { result } = await renderHook(() => useCameraCloseHandler({ contextId: 'site' }), { wrapper });

  result.current();
  await settle();
  expect(ask).toHaveBeenCalledTimes(isAsked ? 1 : 0);
  // Where a question is open, the camera must not have closed yet.
  expect(mockGoBack).toHaveBeenCalledTimes(isAsked ? 0 : 1);
  // Presses the first button, which confirms. Where no alert was shown, the optional chain does
  // nothing.
  ask.mock.lastCall?.[0].buttons[0]?.onPress?.();
  await settle();
  expect(mockGoBack.mock.calls).toEqual([['Camera']]);
  // 3 shots with 0 left make 3 deletions, the failed one included; 3 with 3 left make none.
  expect(deletion).toHaveBeenCalledTimes(shots - left);
  expect(selectFilesCount('site')(store.getState())).toBe(left);
  expect(state.isDiscarded.value).toBe(isAsked);
});
