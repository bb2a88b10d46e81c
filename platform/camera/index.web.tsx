import { useCallback, useEffect, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import {
  type FilmRecording,
  type Framing,
  getLensCapabilities,
  type LensSettings,
  lightUp,
  previewSize,
  startFilm,
  takePhoto,
  toLensPoint,
} from './browserCapture';
import { learnOfCamera } from './browserDevices';
import type { CameraDevice, CameraPreviewProps } from './contract';

export { cameraDevices } from './browserDevices';
export type * from './contract';

/** How often to look whether another app has given the camera back. */
const RETRY_MS = 2000;

const stop = (stream: MediaStream | undefined) => {
  for (const track of stream?.getTracks() ?? []) track.stop();
};

const openCamera = (device: CameraDevice, aspectRatio: number) =>
  navigator.mediaDevices.getUserMedia({ video: { deviceId: { exact: device.id }, ...previewSize(aspectRatio) } });

function learnOf(device: CameraDevice, track: MediaStreamTrack): void {
  const { torch, focusMode } = getLensCapabilities(track);
  const takesPoints = 'pointsOfInterest' in navigator.mediaDevices.getSupportedConstraints();
  learnOfCamera(device.id, { hasFlash: torch === true, supportsFocus: takesPoints && Boolean(focusMode?.length) });
}

export function CameraPreview({ device, isActive, zoom, style, ref, ...rest }: CameraPreviewProps) {
  const element = useRef<HTMLVideoElement>(null);
  const recording = useRef<Promise<FilmRecording>>(undefined);
  const latest = useRef(rest);
  latest.current = rest;
  const isMirrored = device.position === 'front';
  const endFilm = useCallback(async () => {
    // Whoever has begun the film hears of it if there is none.
    const film = await recording.current?.catch(() => undefined);
    film?.stop();
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another id is another camera
  useEffect(() => {
    if (!isActive) return;
    let isOver = false;
    let isInterrupted = false;
    let stream: MediaStream | undefined;
    let retry: ReturnType<typeof setTimeout>;

    const loseCamera = (error: unknown) => {
      if (isOver) return;
      stop(stream);
      void endFilm();
      if (!isInterrupted) {
        latest.current.onError(error);
        latest.current.onInterruption(true);
      }
      isInterrupted = true;
      // Asked again, the browser would ask the user again.
      if (!(error instanceof DOMException && error.name === 'NotAllowedError')) retry = setTimeout(open, RETRY_MS);
    };
    const open = async () => {
      try {
        stream = await openCamera(device, latest.current.aspectRatio);
        const video = element.current;
        if (isOver || !video) return stop(stream);
        const [track] = stream.getVideoTracks();
        track?.addEventListener('ended', () => loseCamera(new Error('The camera was taken away')));
        video.srcObject = stream;
        await video.play();
        if (isOver || !track) return;
        learnOf(device, track);
      } catch (error) {
        return loseCamera(error);
      }
      isInterrupted = false;
      latest.current.onInterruption(false);
      latest.current.onReady();
    };
    void open();
    return () => {
      isOver = true;
      clearTimeout(retry);
      void endFilm();
      stop(stream);
    };
  }, [device.id, isActive, endFilm]);

  const { aspectRatio } = rest;
  useEffect(() => {
    const [track] = (element.current?.srcObject as MediaStream | null)?.getVideoTracks() ?? [];
    if (track?.readyState === 'live') track.applyConstraints(previewSize(aspectRatio)).catch(console.warn);
  }, [aspectRatio]);

  useImperativeHandle(ref, () => {
    const getCamera = () => {
      const video = element.current;
      const [track] = (video?.srcObject as MediaStream | null)?.getVideoTracks() ?? [];
      if (!video || track?.readyState !== 'live') throw new Error('The camera shows nothing');
      return { video, track };
    };
    const getFraming = (): Framing => {
      const { aspectRatio, orientation } = latest.current;
      return { aspectRatio, orientation, isMirrored, zoom: zoom.get() };
    };
    return {
      async takePhoto(flash) {
        const { video, track } = getCamera();
        // Its size may be known before its first picture, which would be a black one.
        if (video.readyState < video.HAVE_CURRENT_DATA) throw new Error('The camera has no picture yet');
        return takePhoto(video, track, getFraming(), flash);
      },
      async record({ isLit, onStarted }) {
        const { video, track } = getCamera();
        const { filmBitRate: bitRate, withSound } = latest.current;
        const start = async () => {
          if (isLit) await lightUp(track, true);
          return startFilm(video, getFraming, { bitRate, withSound, onStarted });
        };
        try {
          // Known at once: who ends the film while the light comes on must find it.
          recording.current = start();
          const { film } = await recording.current;
          return await film;
        } finally {
          recording.current = undefined;
          if (isLit && track.readyState === 'live') await lightUp(track, false);
        }
      },
      stopRecording: endFilm,
      async focus(point) {
        const { video, track } = getCamera();
        const settings: LensSettings = { pointsOfInterest: [toLensPoint(video, getFraming(), point)] };
        await track.applyConstraints({ ...track.getConstraints(), advanced: [settings] });
      },
    };
  }, [zoom, isMirrored, endFilm]);

  const enlarged = useAnimatedStyle(() => ({ transform: [{ scale: zoom.get() }] }));
  return (
    <View style={[style, styles.frame]}>
      <Animated.View style={[StyleSheet.absoluteFill, enlarged]}>
        <video
          ref={element}
          muted
          playsInline
          style={{
            width: '100%',
            height: '100%',
            objectFit: 'cover',
            transform: isMirrored ? 'scaleX(-1)' : undefined,
          }}
        />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
