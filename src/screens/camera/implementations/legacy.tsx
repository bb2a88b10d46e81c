/*
 * Shows one camera device and lets a pinch change its zoom. The outer component picks the device
 * for the wanted side; the inner one owns the ready flag, the zoom value and the gesture for that
 * device and hands them to the preview. The exported object joins this view with the hook for the
 * characteristics.
 */
import { type CameraDevice, cameraDevices } from 'platform/camera';
import { useState } from 'react';
import { GestureDetector } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { ASPECT_RATIO_FOR_LABEL } from 'shared/core/modules/memory';
import { useListenAppFocused } from '../characteristics';
import { useCameraDevice } from '../characteristics/cameraDevices';
import {
  usePushAvailableAspectRatioLabelsForCameraDevice,
  usePushLegacyCharacteristics,
} from '../characteristics/usePushLegacyCharacteristics';
import { DevicePreview } from './DevicePreview';
import type { CameraImplementation, CameraViewProps } from './types';
import { usePinchZoom } from './usePinchZoom';

const accessor = { name: 'LegacyCameraView' };

type LegacyPreviewProps = CameraViewProps & { device: CameraDevice };

function LegacyPreview({ device, ...props }: LegacyPreviewProps) {
  // Set by onReady below and never set back: only a preview mounted anew for another device starts
  // at false again.
  const [isReady, setReady] = useState(false);
  usePushAvailableAspectRatioLabelsForCameraDevice(device, isReady);
  const { minZoom, maxZoom, neutralZoom } = device;
  // useSharedValue takes its argument on the first render only. The key by device id in
  // LegacyCamera mounts a new preview for another device, which then starts at its own neutral
  // zoom.
  const zoom = useSharedValue(neutralZoom);
  const pinch = usePinchZoom({ zoom, minZoom, maxZoom, enabled: true });
  // It goes on behind other screens of the app, so that it is there at once when they close.
  const isActive = useListenAppFocused();
  // What stands after the spread wins, so the aspect ratio, the activity and the zoom come from
  // here even if the props carry their own.
  return (
    <GestureDetector gesture={pinch}>
      <DevicePreview
        {...props}
        accessor={accessor}
        device={device}
        aspectRatio={ASPECT_RATIO_FOR_LABEL[props.aspectRatioLabel]}
        isActive={isActive}
        zoom={zoom}
        onReady={() => setReady(true)}
      />
    </GestureDetector>
  );
}

/** The same for every phone. One with a single lens shows its picture on both sides. */
function LegacyCamera(props: CameraViewProps) {
  // Without a device for the position the first one of the list serves. An empty list gives
  // undefined, and then nothing is drawn.
  const device = useCameraDevice(props.cameraPosition) ?? cameraDevices.list()[0];
  return device ? <LegacyPreview key={device.id} {...props} device={device} /> : null;
}

export const legacyCamera: CameraImplementation = {
  identifier: 'legacy',
  CameraView: LegacyCamera,
  usePushCameraDeviceCharacteristics: usePushLegacyCharacteristics,
};
