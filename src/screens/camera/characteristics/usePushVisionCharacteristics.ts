/*
 * Fills the camera signals from the phone's devices and the saved preferences, through a chain of
 * effects. The positions lead to a selected position, that one to a device, and the device to its
 * ratios, zoom range, flash and focus. The ratios and the range then lead to the selected label
 * and the zoom value. News from the phone enters by a counter that two of the effects read.
 */
import { cameraDevices } from 'platform/camera';
import { useEffect } from 'react';
import { makeMutable } from 'react-native-reanimated';
import { useSelector } from 'react-redux';
import { selectCameraPreferences } from 'shared/core/modules/memory';
import { CameraSignalContext, useSafeContext, useSignal, useSignalEffect } from '../state';
import { getAvailableAspectRatioLabelsForCameraDevice } from './aspectRatios';
import {
  getAvailableCameraPositionsForDevice,
  getCameraDevice,
  getCameraZoomBoundariesFromDevice,
} from './cameraDevices';
import {
  compareAvailableAspectRatioLabels,
  compareAvailableCameraPositions,
  compareZoomBoundaries,
  getSelectedAspectRatioLabelFromAvailable,
  getSelectedCameraPositionFromAvailable,
} from './selection';

/**
 * What the phone says of its cameras, and of the one in use. A list or range that is the same as before is not written
 * again: whoever follows it would choose anew, and the zoom would jump back.
 */
export function usePushVisionCharacteristics(): void {
  const camera = useSafeContext(CameraSignalContext);
  const saved = useSelector(selectCameraPreferences);
  // The number itself means nothing: raising it makes the effects that read it run again.
  const news = useSignal(0);
  useEffect(
    () =>
      cameraDevices.subscribe(() => {
        news.value += 1;
      }),
    [news],
  );

  useSignalEffect(() => {
    // This bare read ties the effect to the counter. Without it a camera plugged in later would go
    // unnoticed, because the device list is no signal.
    news.value;
    const positions = getAvailableCameraPositionsForDevice();
    // `peek` compares without following the signal, which this same effect writes.
    if (compareAvailableCameraPositions(positions, camera.availableCameraPositions.peek())) return;
    camera.availableCameraPositions.value = positions;
  });
  useSignalEffect(() => {
    const positions = camera.availableCameraPositions.value;
    // Runs when the list of positions changes, and then returns to the saved position if it is
    // there, or else to the first one.
    camera.selectedCameraPosition.value = getSelectedCameraPositionFromAvailable(positions, saved.cameraPosition);
  });
  useSignalEffect(() => {
    news.value;
    const position = camera.selectedCameraPosition.value;
    const device = position && getCameraDevice(position);
    // With no position selected, or no camera for it, the signals below keep their former values.
    if (!device) return;
    const labels = getAvailableAspectRatioLabelsForCameraDevice(device);
    if (!compareAvailableAspectRatioLabels(labels, camera.availableAspectRatioLabels.peek()))
      camera.availableAspectRatioLabels.value = labels;
    const boundaries = getCameraZoomBoundariesFromDevice(device);
    const known = camera.zoomBoundaries.peek();
    // Going from a range of 0.5 to 8 to one of 0.5 to 2 writes the signal, while an equal range
    // leaves it and the current zoom alone.
    if (!known || !compareZoomBoundaries(boundaries, known)) camera.zoomBoundaries.value = boundaries;
    camera.selectedFlashMode.value = saved.flashMode;
    camera.canToggleFlash.value = device.hasFlash;
    camera.supportsFocus.value = device.supportsFocus;
  });
  useSignalEffect(() => {
    const labels = camera.availableAspectRatioLabels.value;
    camera.selectedAspectRatioLabel.value = getSelectedAspectRatioLabelFromAvailable(labels, saved.aspectRatioLabel);
  });
  useSignalEffect(() => {
    const boundaries = camera.zoomBoundaries.value;
    // A new mutable is made for each new range, so whoever holds the former one must take the new
    // one from the signal.
    if (boundaries) camera.zoom.value = makeMutable(boundaries.neutralZoom);
  });
}
