import type { CameraImplementation, CameraImplementationIdentifier } from '../implementations/types';
import { createSignalContext } from './signalContext';

/** Unset until the phone has been asked. */
export type PermissionRecord = {
  hasCameraPermission: boolean | undefined;
  /** Films have sound. */
  hasAudioRecordingPermission: boolean | undefined;
  /** Captures know where they were taken. */
  hasLocationPermission: boolean | undefined;
};

export const PermissionSignalContext = createSignalContext<PermissionRecord>();

export type CameraImplementationRecord = {
  implementation: CameraImplementation | undefined;
  implementationKey: CameraImplementationIdentifier | undefined;
};

export const CameraImplementationContext = createSignalContext<CameraImplementationRecord>();
