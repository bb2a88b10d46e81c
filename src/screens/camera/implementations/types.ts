import type { ComponentType } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import type { AspectRatioLabel, CameraPosition, FlashMode } from 'shared/core/modules/memory';
import type { CameraOrientation } from '../orientation/types';

/** A capture, in a permanent file of the app. */
export type CapturedMedia =
  | { type: 'image'; path: string; width: number; height: number; orientation: CameraOrientation }
  | { type: 'video'; path: string; duration: number };

/** What can be done with the preview that shows. */
export type CameraHandle = {
  takePhoto(flashMode: FlashMode): Promise<CapturedMedia>;
  /** The film comes by the first callback, once it has ended and its file is in place. The last one: now it films. */
  startRecording(
    flashMode: FlashMode,
    onFinished: (film: CapturedMedia) => void,
    onError: (error: unknown) => void,
    onStarted: () => void,
  ): void;
  stopRecording(): Promise<void>;
  /** At a point of the preview, in whole points. */
  focus(point: { x: number; y: number }): Promise<void>;
};

export type CameraViewProps = {
  cameraPosition: CameraPosition;
  aspectRatioLabel: AspectRatioLabel;
  flashMode: FlashMode;
  isActive: boolean;
  /** The long side by the short one. */
  aspectRatio: number;
  orientation: CameraOrientation;
  hasAudioRecordingPermission: boolean | undefined;
  zoom: SharedValue<number> | undefined;
  style?: StyleProp<ViewStyle>;
};

export type CameraImplementationIdentifier = 'vision' | 'legacy';

/** One way to use the phone's camera. */
export type CameraImplementation = {
  readonly identifier: CameraImplementationIdentifier;
  /** Puts its `CameraHandle` into `camera` of the camera's state for as long as it shows. */
  readonly CameraView: ComponentType<CameraViewProps>;
  /** Keeps what the camera can do in the camera's state. */
  readonly usePushCameraDeviceCharacteristics: () => void;
};
