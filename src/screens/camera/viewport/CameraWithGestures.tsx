/*
 * Draws the view of the current camera implementation, takes pinches and taps on it, and lays the
 * focus ring above. The wrappers at the end supply the implementation, the lens position, the
 * label and the flash mode; the frame around it passes the ratio. Pinching and the view share one
 * zoom value through the camera's state, and a tap reaches the camera and the ring through refs
 * held there.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import type { AspectRatioLabel, CameraPosition, FlashMode } from 'shared/core/modules/memory';
import { Identity } from 'shared/uiKit';
import { useShouldActivateCamera } from '../characteristics';
import { type CameraImplementation, withCameraImplementation } from '../implementations';
import { useCameraOrientationFromDeviceOrientation, useDeviceOrientationFromSensors } from '../orientation';
import { CameraSignalContext, PermissionSignalContext, useSafeContext, useSignalValue } from '../state';
import { FocusIndicator } from './FocusIndicator';
import { useCameraPinchZoomGesture, useCameraTapFocusGesture } from './useCameraGestures';
import { withAspectRatioLabel, withCameraPosition, withFlashMode } from './withCameraSelection';

type CameraWithGesturesProps = {
  implementation: CameraImplementation;
  cameraPosition: CameraPosition;
  aspectRatioLabel: AspectRatioLabel;
  flashMode: FlashMode;
  /**
   * Height by width. It follows the frame, not the label: while the form changes it may still
   * belong to the label chosen before.
   */
  aspectRatio: number;
};

function GesturedCamera({ implementation: { CameraView }, ...selection }: CameraWithGesturesProps) {
  const isActive = useShouldActivateCamera();
  const orientation = useCameraOrientationFromDeviceOrientation(useDeviceOrientationFromSensors());
  const hasAudioRecordingPermission = useSignalValue(
    useSafeContext(PermissionSignalContext).hasAudioRecordingPermission,
  );
  // The signal holds a shared value. The component is drawn again when that is replaced, not when
  // the zoom factor within it moves.
  const zoom = useSignalValue(useSafeContext(CameraSignalContext).zoom);
  const pinch = useCameraPinchZoomGesture();
  const tap = useCameraTapFocusGesture();
  // A pinch cancels the tap. One that had to wait for it would wait for ever in a browser, where no second finger came.
  const gesture = useMemo(() => Gesture.Race(pinch, tap), [pinch, tap]);
  // The gestures hang on the plain View, whatever CameraView draws inside. The ring comes after
  // it, so it lies above the picture, and it lets touches through.
  return (
    <>
      <GestureDetector gesture={gesture}>
        <View style={styles.preview}>
          <CameraView
            {...selection}
            isActive={isActive}
            orientation={orientation}
            hasAudioRecordingPermission={hasAudioRecordingPermission}
            zoom={zoom}
            style={styles.preview}
          />
        </View>
      </GestureDetector>
      <FocusIndicator />
    </>
  );
}

/** The preview, on which fingers zoom and focus. */
export const CameraWithGestures = withCameraImplementation<{ aspectRatio: number }>(
  withCameraPosition(withAspectRatioLabel(withFlashMode(GesturedCamera, Identity), Identity), Identity),
  Identity,
);

const styles = StyleSheet.create({ preview: { height: '100%' } });
