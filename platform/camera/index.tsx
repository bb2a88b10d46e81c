import { useCallback, useEffect, useImperativeHandle, useMemo, useRef } from 'react';
import { useAnimatedReaction } from 'react-native-reanimated';
import {
  Camera,
  type CameraRef,
  CommonResolutions,
  type CameraOrientation as PhoneOrientation,
  type Recorder,
  usePhotoOutput,
  useVideoOutput,
} from 'react-native-vision-camera';
import { scheduleOnRN } from 'react-native-worklets';
import { audioPlayer } from '../audioPlayer';
import type { CameraOrientation, CameraPreviewProps } from './contract';
import { findPhoneCamera } from './phoneDevices';

export type * from './contract';
export { cameraDevices } from './phoneDevices';

/** The phone names how the picture has to be turned, not how the phone was. */
const phoneOrientations: Readonly<Record<CameraOrientation, PhoneOrientation>> = {
  portrait: 'up',
  'portrait-upside-down': 'down',
  'landscape-left': 'right',
  'landscape-right': 'left',
};

const FILM_WIDTH = 480;
/** Sizes that encoders take. */
const toFilmHeight = (aspectRatio: number) => 16 * Math.round((FILM_WIDTH * aspectRatio) / 16);

const toPath = (filePath: string) => `file://${filePath}`;

/** The phone ends a film before its last space is gone: what was filmed until then is whole. */
const hasRunOutOfSpace = (error: Error) => error.message.includes('INSUFFICIENT_STORAGE');

/** Photos and films leave one session: holding the shutter needs no other camera. */
export function CameraPreview({
  device,
  format,
  aspectRatio,
  isActive,
  frameRate,
  orientation,
  filmBitRate,
  withSound,
  zoom,
  style,
  onReady,
  onInterruption,
  onError,
  ref,
}: CameraPreviewProps) {
  const camera = useRef<CameraRef>(null);
  const recorder = useRef<Promise<Recorder>>(undefined);
  const phoneCamera = useMemo(() => findPhoneCamera(device.id), [device.id]);

  const photoSize = useMemo(
    () => (format ? { width: format.photoWidth, height: format.photoHeight } : CommonResolutions.UHD_4_3),
    [format],
  );
  const photo = usePhotoOutput({ targetResolution: photoSize, containerFormat: 'jpeg' });
  const filmSize = useMemo(() => ({ width: FILM_WIDTH, height: toFilmHeight(aspectRatio) }), [aspectRatio]);
  const film = useVideoOutput({
    targetResolution: filmSize,
    targetBitRate: filmBitRate,
    fileType: 'mp4',
    enableAudio: withSound,
  });
  const outputs = useMemo(() => [photo, film], [photo, film]);
  const constraints = useMemo(() => [{ fps: frameRate }], [frameRate]);

  useEffect(() => {
    for (const output of outputs) output.outputOrientation = phoneOrientations[orientation];
  }, [outputs, orientation]);

  // The library follows such a value only with a package for drawing into the picture.
  const applyZoom = useCallback((factor: number) => {
    // Rejects whenever a newer factor takes its place.
    camera.current?.controller?.setZoom(factor).catch(() => {});
  }, []);
  useAnimatedReaction(
    () => zoom.get(),
    (factor) => scheduleOnRN(applyZoom, factor),
  );
  /** Called anew whenever the camera has changed its outputs. It has forgotten its zoom then. */
  const holdCamera = useCallback(
    (next: CameraRef | null) => {
      camera.current = next;
      applyZoom(zoom.get());
    },
    [applyZoom, zoom],
  );

  useImperativeHandle(ref, () => ({
    async takePhoto(flashMode) {
      const { filePath } = await photo.capturePhotoToFile({ flashMode }, {});
      // As the sensor lies in the phone: on its side.
      const { width, height } = photo.currentResolution ?? photoSize;
      const [long, short] = [Math.max(width, height), Math.min(width, height)];
      const isUpright = orientation.startsWith('portrait');
      return {
        path: toPath(filePath),
        extension: 'jpg',
        width: isUpright ? short : long,
        height: isUpright ? long : short,
      };
    },
    async record({ isLit, onStarted }) {
      const light = (mode: 'on' | 'off') => camera.current?.controller?.setTorchMode(mode).catch(console.warn);
      const startedAt = Date.now();
      // Or the film would have the voice message that is playing.
      audioPlayer.pause();
      try {
        return await new Promise((resolve, reject) => {
          const start = async () => {
            if (isLit) await light('on');
            await film.setOutputSettings({ codec: 'h264' });
            const created = await film.createRecorder({});
            const finish = (filePath: string) =>
              resolve({ path: toPath(filePath), extension: 'mp4', duration: (Date.now() - startedAt) / 1000 });
            await created.startRecording(finish, (error) =>
              hasRunOutOfSpace(error) ? finish(created.filePath) : reject(error),
            );
            onStarted();
            return created;
          };
          recorder.current = start();
          recorder.current.catch(reject);
        });
      } finally {
        recorder.current = undefined;
        if (isLit) void light('off');
      }
    },
    async stopRecording() {
      await (await recorder.current)?.stopRecording();
    },
    async focus(point) {
      await camera.current?.focusTo(point);
    },
  }));

  return (
    phoneCamera && (
      <Camera
        ref={holdCamera}
        device={phoneCamera}
        isActive={isActive}
        outputs={outputs}
        constraints={constraints}
        orientationSource="custom"
        // The preview has the form of the sensor, whatever form the photos have.
        resizeMode="cover"
        style={style}
        onPreviewStarted={() => {
          applyZoom(zoom.get());
          onReady();
        }}
        onInterruptionStarted={() => onInterruption(true)}
        onInterruptionEnded={() => onInterruption(false)}
        onError={onError}
      />
    )
  );
}
