import type { ComponentType, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';

export type CameraOrientation = 'portrait' | 'portrait-upside-down' | 'landscape-left' | 'landscape-right';
export type CameraFlash = 'off' | 'on' | 'auto';

export type CameraFormat = { readonly photoWidth: number; readonly photoHeight: number };

export type CameraDevice = {
  readonly id: string;
  readonly name: string;
  /** "front" and "back" are those of the phone; others may be plugged in. */
  readonly position: string;
  /** In the order of the device. */
  readonly formats: readonly CameraFormat[];
  readonly minZoom: number;
  readonly maxZoom: number;
  /** Shows what the eye would see. */
  readonly neutralZoom: number;
  readonly hasFlash: boolean;
  readonly supportsFocus: boolean;
};

export interface CameraDevices {
  /** Looks for the cameras, and for what can be known of them. Before, none are known. */
  find(): Promise<void>;
  list(): readonly CameraDevice[];
  /** The one that can do most of those on this side of the phone. */
  choose(position: string): CameraDevice | undefined;
  /** Calls when another one was plugged in, or more is known of one. Returns what ends it. */
  subscribe(listener: () => void): () => void;
}

/** Captures lie in the temporary folder of the phone, or in the memory of the browser. Whoever took them moves them. */
export type PhotoCapture = {
  readonly path: string;
  readonly extension: string;
  /** In pixels, as the photo is to be looked at. */
  readonly width: number;
  readonly height: number;
};
export type FilmCapture = {
  readonly path: string;
  readonly extension: string;
  /** In seconds. */
  readonly duration: number;
};

export type CameraPreviewHandle = {
  takePhoto(flash: CameraFlash): Promise<PhotoCapture>;
  /** Resolves with the film once it has ended. Its light and its microphone take their time before it starts. */
  record(settings: { isLit: boolean; onStarted: () => void }): Promise<FilmCapture>;
  /** Also right after the call that started it. */
  stopRecording(): Promise<void>;
  /** At a point of the preview. */
  focus(point: { x: number; y: number }): Promise<void>;
};

export type CameraPreviewProps = {
  device: CameraDevice;
  /** What photos are taken in. Without one, the camera chooses. */
  format: CameraFormat | undefined;
  /** Long side by short side of what it shows, photographs and films. */
  aspectRatio: number;
  isActive: boolean;
  frameRate: number;
  /** How captures are held. */
  orientation: CameraOrientation;
  /** Of the films, in bits a second. They are small: 480 pixels wide. */
  filmBitRate: number;
  withSound: boolean;
  /** Followed in every frame. */
  zoom: SharedValue<number>;
  style?: StyleProp<ViewStyle>;
  /** The first picture shows. */
  onReady: () => void;
  /** Another app has taken the camera, or gives it back. */
  onInterruption: (isInterrupted: boolean) => void;
  /** It shows nothing more, for whatever other reason. */
  onError: (error: unknown) => void;
  ref?: Ref<CameraPreviewHandle>;
};

/** Shows what the camera sees, whole or cropped to the form of its captures. */
export type CameraPreview = ComponentType<CameraPreviewProps>;
