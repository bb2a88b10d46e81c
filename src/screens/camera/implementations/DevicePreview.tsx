/*
 * Shows the platform's preview of one camera and offers the rest of the screen a handle for
 * photos, films and focus. The handle is placed in the ref that the shared `camera` signal holds,
 * and passes its calls on to the preview's own ref. Finished captures are first moved to permanent
 * files for `accessor` and only then reported. Readiness, interruptions and errors of the preview
 * come back through `explain`, which sets the note on top and the shared `isReady`.
 */
import { type CameraDevice, CameraPreview, type CameraPreviewHandle } from 'platform/camera';
import { type RefObject, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { type Accessor, fileAllocator } from 'shared/core/files';
import { useCameraFormat } from '../characteristics';
import { CameraSignalContext, useSafeContext } from '../state';
import { type CameraTrouble, TroubleNote } from './TroubleNote';
import type { CameraHandle, CameraViewProps } from './types';

/** Half a minute takes some six megabytes. */
const FILM_BITS_PER_SECOND = 1_500_000;

/**
 * The ref is read at each call, so the handle needn't be rebuilt when the preview mounts. A
 * missing preview rejects `takePhoto` and reaches `onError` when recording starts, but
 * `stopRecording` and `focus` throw it straight at their caller.
 */
const getPreview = (preview: RefObject<CameraPreviewHandle | null>): CameraPreviewHandle => {
  if (!preview.current) throw new Error('The preview is not ready');
  return preview.current;
};

/** The phone leaves its captures where they don't last. */
const keep = ({ path, extension }: { path: string; extension: string }, accessor: Accessor) =>
  fileAllocator.permanentFromExternallyAllocatedDevicePath(path, accessor, extension);

type DevicePreviewProps = Pick<
  CameraViewProps,
  'aspectRatio' | 'hasAudioRecordingPermission' | 'isActive' | 'orientation' | 'style'
> & {
  device: CameraDevice;
  zoom: SharedValue<number>;
  /** Whom the captures' files belong to until they are sent. */
  accessor: Accessor;
  /**
   * Called only when the preview reports itself ready, whereas `isReady` also becomes true on
   * trouble.
   */
  onReady?: () => void;
};

/** The preview of one camera, through which the shutter takes pictures and films. */
export function DevicePreview({
  accessor,
  aspectRatio,
  device,
  hasAudioRecordingPermission,
  isActive,
  orientation,
  style,
  zoom,
  onReady,
}: DevicePreviewProps) {
  const { camera, isReady } = useSafeContext(CameraSignalContext);
  const platformPreview = useRef<CameraPreviewHandle>(null);
  const [trouble, setTrouble] = useState<CameraTrouble>();
  const format = useCameraFormat(device, aspectRatio);

  // `peek` reads the ref without subscribing this component to the signal. The handle is rebuilt
  // when `accessor` or `orientation` changes, since its methods close over them. A photo therefore
  // carries the orientation of the handle that took it, even if the phone is turned while the file
  // is being moved.
  useImperativeHandle(
    camera.peek(),
    (): CameraHandle => ({
      async takePhoto(flashMode) {
        const { width, height, ...photo } = await getPreview(platformPreview).takePhoto(flashMode);
        return { type: 'image', path: await keep(photo, accessor), width, height, orientation };
      },
      // Returns at once. The film arrives through `onFinished` after the recording has ended and
      // its file has been moved; `stopRecording` doesn't hand it over.
      startRecording(flashMode, onFinished, onError, onStarted) {
        const record = async () => {
          // Any mode but 'on' films without light.
          const isLit = flashMode === 'on';
          const { duration, ...film } = await getPreview(platformPreview).record({ isLit, onStarted });
          onFinished({ type: 'video', path: await keep(film, accessor), duration });
        };
        // Catches whatever fails on the way: a missing preview, the recording, moving the file,
        // and also an error thrown by `onFinished` itself.
        record().catch(onError);
      },
      stopRecording: () => getPreview(platformPreview).stopRecording(),
      focus: (point) => getPreview(platformPreview).focus(point),
    }),
    [accessor, orientation],
  );

  // Called with undefined it takes the note away, as when the preview gets ready or an
  // interruption ends.
  const explain = (reason: CameraTrouble | undefined) => {
    setTrouble(reason);
    // Without a picture there are still these words to see.
    isReady.value = true;
  };

  // `withSound` asks for an explicit true, so a film is silent while the permission is still
  // unknown.
  return (
    // Fingers zoom on it, and a phone leaves out what only gives others their place.
    <View style={style} collapsable={false}>
      <CameraPreview
        ref={platformPreview}
        device={device}
        format={format}
        aspectRatio={aspectRatio}
        isActive={isActive}
        orientation={orientation}
        withSound={hasAudioRecordingPermission === true}
        zoom={zoom}
        style={styles.fill}
        filmBitRate={FILM_BITS_PER_SECOND}
        // The front lens has little light.
        frameRate={device.position === 'front' ? 20 : 30}
        onReady={() => {
          explain(undefined);
          onReady?.();
        }}
        onInterruption={(isInterrupted) => explain(isInterrupted ? 'camera.inUse' : undefined)}
        onError={(error) => {
          console.error('The camera has stopped', error);
          explain('unknown');
        }}
      />
      {trouble && <TroubleNote trouble={trouble} />}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
