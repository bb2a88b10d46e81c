import type { CameraDevice } from 'platform/camera';
import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { type CameraPosition, selectCameraPreferences } from 'shared/core/modules/memory';
import { CameraSignalContext, useSafeContext, useSignalEffect } from '../state';
import { getAvailableAspectRatioLabelsForCameraDevice } from './aspectRatios';
import { getSelectedAspectRatioLabelFromAvailable, getSelectedCameraPositionFromAvailable } from './selection';

const positions: readonly CameraPosition[] = ['back', 'front'];

/** The same for every phone: the preview zooms by itself and doesn't focus on a point. */
export function usePushLegacyCharacteristics(): void {
  const camera = useSafeContext(CameraSignalContext);
  const saved = useSelector(selectCameraPreferences);
  useSignalEffect(() => {
    camera.availableCameraPositions.value = positions;
    camera.zoomBoundaries.value = undefined;
    camera.zoom.value = undefined;
    camera.canToggleFlash.value = true;
    camera.supportsFocus.value = false;
    camera.selectedFlashMode.value = saved.flashMode;
    // Until those of the camera are known. Any other one would now be saved in place of the user's.
    camera.availableAspectRatioLabels.value = [saved.aspectRatioLabel];
  });
  useSignalEffect(() => {
    const available = camera.availableCameraPositions.value;
    camera.selectedCameraPosition.value = getSelectedCameraPositionFromAvailable(available, saved.cameraPosition);
  });
  useSignalEffect(() => {
    const labels = camera.availableAspectRatioLabels.value;
    camera.selectedAspectRatioLabel.value = getSelectedAspectRatioLabelFromAvailable(labels, saved.aspectRatioLabel);
  });
}

/** Once the preview shows, the ratios of its camera take the place of the one that every camera has. */
export function usePushAvailableAspectRatioLabelsForCameraDevice(device: CameraDevice, isReady: boolean): void {
  const { availableAspectRatioLabels } = useSafeContext(CameraSignalContext);
  useEffect(() => {
    if (isReady) availableAspectRatioLabels.value = getAvailableAspectRatioLabelsForCameraDevice(device);
  }, [device, isReady, availableAspectRatioLabels]);
}
