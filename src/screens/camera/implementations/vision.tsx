/*
 * Draws the preview for a device it gets as a prop and joins that view with its characteristics
 * hook. Unlike the legacy view it makes no zoom value of its own but takes the one from its props.
 */
import type { CameraDevice } from 'platform/camera';
import { Identity } from 'shared/uiKit';
import { withCameraDevice } from '../characteristics';
import { usePushVisionCharacteristics } from '../characteristics/usePushVisionCharacteristics';
import { DevicePreview } from './DevicePreview';
import type { CameraImplementation, CameraViewProps } from './types';

const accessor = { name: 'CameraView' };

type VisionCameraProps = Omit<CameraViewProps, 'cameraPosition'> & { device: CameraDevice };

/**
 * Draws nothing while there is no zoom value, as the preview is given a defined one.
 */
const VisionCamera = ({ zoom, ...props }: VisionCameraProps) =>
  zoom ? <DevicePreview {...props} accessor={accessor} zoom={zoom} /> : null;

/** Knows the phone's lenses: it zooms through all of them and focuses on a point. */
export const visionCamera: CameraImplementation = {
  identifier: 'vision',
  CameraView: withCameraDevice(VisionCamera, Identity),
  usePushCameraDeviceCharacteristics: usePushVisionCharacteristics,
};
