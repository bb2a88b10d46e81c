/*
 * Chooses between two ways to use the camera, loads the chosen one on demand and publishes it in
 * the signals of the implementation context. If loading fails, the error is logged and the signals
 * keep their values.
 */
import { batch } from '@preact/signals-core';
import { device } from 'platform/device';
import { useEffect } from 'react';
import { useStore } from 'react-redux';
import { type FeatureFlagSlice, selectFeatureFlag } from 'shared/core/modules/featureFlag';
import { CameraImplementationContext, useSafeContext } from '../state';
import type { CameraImplementation } from './types';

function chooseIdentifier(state: FeatureFlagSlice): CameraImplementation['identifier'] {
  // Each system has a flag of its own, so one can be switched without the other.
  const flag = device.operatingSystem === 'ios' ? 'ENABLE_VISION_CAMERA_ON_IOS' : 'ENABLE_VISION_CAMERA_ON_ANDROID';
  // Both conditions must hold: an emulator gets 'legacy' even with the flag on.
  return !device.isEmulator && selectFeatureFlag(flag)(state) ? 'vision' : 'legacy';
}

/** Nothing of the phone's cameras is loaded before one is used. */
async function loadImplementation(identifier: CameraImplementation['identifier']): Promise<CameraImplementation> {
  const { cameraDevices } = require('platform/camera') as typeof import('platform/camera');
  // Comes before the implementation is handed out, because the legacy view reads the list of
  // devices synchronously while it renders.
  await cameraDevices.find();
  return identifier === 'vision'
    ? (require('./vision') as typeof import('./vision')).visionCamera
    : (require('./legacy') as typeof import('./legacy')).legacyCamera;
}

/** Decides how this phone's camera is used. An open camera keeps to it, whatever is switched from afar. */
export function useCameraImplementation(): void {
  const { implementation, implementationKey } = useSafeContext(CameraImplementationContext);
  // The store itself doesn't subscribe this hook to the flags; they are read once, when the effect
  // runs.
  const store = useStore<FeatureFlagSlice>();
  useEffect(() => {
    const choose = async () => {
      const chosen = await loadImplementation(chooseIdentifier(store.getState()));
      // In one batch, so that no subscriber sees the new implementation with the old key.
      batch(() => {
        implementation.value = chosen;
        implementationKey.value = chosen.identifier;
      });
    };
    choose().catch((error) => console.error('Cannot use the camera', error));
  }, [implementation, implementationKey, store]);
}
