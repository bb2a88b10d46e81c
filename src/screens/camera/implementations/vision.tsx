import type { CameraDevice } from 'platform/camera';
import { Identity } from 'shared/uiKit';
import { useCameraFormat, withCameraDevice } from '../characteristics';
import { usePushVisionCharacteristics } from '../characteristics/usePushVisionCharacteristics';
import { DevicePreview } from './DevicePreview';
import type { CameraImplementation, CameraViewProps } from './types';

const accessor = { name: 'CameraView' };

type VisionCameraProps = Omit<CameraViewProps, 'cameraPosition'> & { device: CameraDevice };

function VisionCamera({ device, zoom, aspectRatio, isActive, orientation, style, ...props }: VisionCameraProps) {
  const format = useCameraFormat(device, aspectRatio);
  if (!zoom) return null;
  return (
    <DevicePreview
      accessor={accessor}
      device={device}
      format={format}
      aspectRatio={aspectRatio}
      isActive={isActive}
      orientation={orientation}
      withSound={props.hasAudioRecordingPermission === true}
      zoom={zoom}
      style={style}
    />
  );
}

/** Knows the phone's lenses: it zooms through all of them and focuses on a point. */
export const visionCamera: CameraImplementation = {
  identifier: 'vision',
  CameraView: withCameraDevice(VisionCamera, Identity),
  usePushCameraDeviceCharacteristics: usePushVisionCharacteristics,
};
