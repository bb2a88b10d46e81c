/*
 * Runs the characteristics hook against a mocked list of cameras and a real store, then reads the
 * signals that it fills. Each test sets `mockDevices` before it opens the camera. Later changes to
 * that list reach the hook only when the collected listeners are called.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { CameraDevice } from 'platform/camera';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { type CameraPosition, MemoryStateActions, memoryReducers } from 'shared/core/modules/memory';
import { buildCameraState, buildSignalRecord, CameraSignalContext } from '../state';
import { makeCameraDevice } from './makeCameraDevice';
import { usePushVisionCharacteristics } from './usePushVisionCharacteristics';

/**
 * Jest moves `jest.mock` above the other statements and lets its factory refer to outer variables
 * only if their names begin with `mock`. The mocked functions read the list when called, so a test
 * can replace it midway.
 */
let mockDevices: readonly CameraDevice[];
const mockListeners = new Set<() => void>();
jest.mock('platform/camera', () => ({
  cameraDevices: {
    list: () => mockDevices,
    choose: (position: string) => mockDevices.find((device) => device.position === position),
    subscribe(listener: () => void) {
      mockListeners.add(listener);
      return () => mockListeners.delete(listener);
    },
  },
}));

/**
 * The preferences are stored before the hook is rendered, so its first run already sees them.
 */
async function openCamera(saved: CameraPosition) {
  const store = configureStore({ reducer: { memory: memoryReducers } });
  store.dispatch(MemoryStateActions.updateCameraPreferenceCameraPosition(saved));
  store.dispatch(MemoryStateActions.updateCameraPreferenceFlashMode('auto'));
  const camera = buildSignalRecord(buildCameraState({} as never));
  const wrapper = ({ children }: { children?: ReactNode }) => (
    <Provider store={store}>
      <CameraSignalContext value={camera}>{children}</CameraSignalContext>
    </Provider>
  );
  await renderHook(usePushVisionCharacteristics, { wrapper });
  return camera;
}

test('the camera opens as it was left, as far as the phone can', async () => {
  mockDevices = [makeCameraDevice('back')];
  const camera = await openCamera('front');
  expect(camera.selectedCameraPosition.value).toBe('back');
  expect(camera.selectedFlashMode.value).toBe('auto');
  // The ratio isn't set in `openCamera`, so this is the one that the store starts with. A fallback
  // would have given "4:3", the first ratio of this camera.
  expect(camera.selectedAspectRatioLabel.value).toBe('16:9');
  expect(camera.zoom.value?.get()).toBe(1);
});

test('the zoom stays on a lens that reaches as far, and begins anew on another one', async () => {
  mockDevices = [makeCameraDevice('back'), makeCameraDevice('front')];
  const camera = await openCamera('back');
  const zoom = camera.zoom.value;
  await act(async () => {
    camera.selectedCameraPosition.value = 'front';
  });
  // `makeCameraDevice` gives a flash to the back camera only.
  expect(camera.canToggleFlash.value).toBe(false);
  // Both lenses reach from 0.5 to 8 with 1 as neutral, so the boundaries aren't written and the
  // zoom value remains the same object.
  expect(camera.zoom.value).toBe(zoom);

  // The positions are still back and front, so the selection stays on "front". Its maximum drops
  // from 8 to 2, which counts as another range and brings a new zoom value.
  mockDevices = [makeCameraDevice('back'), makeCameraDevice('front', { maxZoom: 2 })];
  await act(async () => {
    for (const listener of mockListeners) listener();
  });
  expect(camera.zoomBoundaries.value?.maxZoom).toBe(2);
  expect(camera.zoom.value).not.toBe(zoom);
});
