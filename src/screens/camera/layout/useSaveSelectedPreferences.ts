import { useDispatch } from 'react-redux';
import { MemoryStateActions } from 'shared/core/modules/memory';
import { CameraSignalContext, useSafeContext, useSignalEffect } from '../state';

/** The next camera starts as this one was left. Run it after what restores the choices, or it saves the defaults. */
export function useSaveSelectedPreferences(): void {
  const dispatch = useDispatch();
  const { selectedAspectRatioLabel, selectedFlashMode, selectedCameraPosition } = useSafeContext(CameraSignalContext);
  useSignalEffect(() => {
    const label = selectedAspectRatioLabel.value;
    if (label) dispatch(MemoryStateActions.updateCameraPreferenceSelectedAspectRatioLabel(label));
  });
  useSignalEffect(() => {
    const flashMode = selectedFlashMode.value;
    if (flashMode) dispatch(MemoryStateActions.updateCameraPreferenceFlashMode(flashMode));
  });
  useSignalEffect(() => {
    const position = selectedCameraPosition.value;
    if (position) dispatch(MemoryStateActions.updateCameraPreferenceCameraPosition(position));
  });
}
