import { createRef, type RefObject } from 'react';
import type { SharedValue } from 'react-native-reanimated';
import {
  type AspectRatioLabel,
  type CameraPosition,
  type FlashMode,
  PREFERRED_FLASH_MODE,
} from 'shared/core/modules/memory';
import type { ZoomBoundaries } from '../characteristics/types';
import type { CameraHandle } from '../implementations/types';
import type { AnimatedCameraOverlayHandle, FocusIndicatorHandle } from '../viewport/types';
import { createSignalContext } from './signalContext';

/** What the layout, the preview and the buttons share while the camera shows. */
export type CameraState = {
  selectedAspectRatioLabel: AspectRatioLabel | undefined;
  selectedCameraPosition: CameraPosition | undefined;
  selectedFlashMode: FlashMode;
  /** The factor that a zoom pill is moving to. */
  targetedZoom: SharedValue<number | undefined>;
  animatedCameraOverlay: RefObject<AnimatedCameraOverlayHandle | null>;
  focusIndicatorOverlay: RefObject<FocusIndicatorHandle | null>;
  /** Several captures may be taken before the media sender opens. */
  isMultiShotEnabled: boolean;
  /** The preview has shown a picture. It stays true when the lens changes. */
  isReady: boolean;
  isRecording: boolean;
  /** A capture is being taken or made into a file. Further photos are ignored, a film waits. */
  isProcessing: boolean;
  /** The user has thrown the captures away: one that is still being taken goes too. */
  isDiscarded: boolean;
  camera: RefObject<CameraHandle | null>;
  zoom: SharedValue<number> | undefined;
  zoomBoundaries: ZoomBoundaries | undefined;
  /** In the order of the device. */
  availableAspectRatioLabels: readonly AspectRatioLabel[];
  availableCameraPositions: readonly CameraPosition[];
  canToggleFlash: boolean;
  supportsFocus: boolean;
};

export const CameraSignalContext = createSignalContext<CameraState>();

/** The state of a camera that knows nothing yet of its device. `targetedZoom` holds nothing. */
export const buildCameraState = (targetedZoom: SharedValue<number | undefined>): CameraState => ({
  selectedAspectRatioLabel: undefined,
  selectedCameraPosition: undefined,
  selectedFlashMode: PREFERRED_FLASH_MODE,
  targetedZoom,
  animatedCameraOverlay: createRef(),
  focusIndicatorOverlay: createRef(),
  isMultiShotEnabled: false,
  isReady: false,
  isRecording: false,
  isProcessing: false,
  isDiscarded: false,
  camera: createRef(),
  zoom: undefined,
  zoomBoundaries: undefined,
  availableAspectRatioLabels: [],
  availableCameraPositions: [],
  canToggleFlash: false,
  supportsFocus: false,
});
