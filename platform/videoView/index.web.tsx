import { useEffect, useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';
import type { VideoViewProps } from './contract';

export type * from './contract';

/** Beyond the end of any video. */
const farAway = 1e9;

/**
 * What a browser has recorded doesn't say how long it is. The browser finds out when it's sent to the end. Resolves once
 * the video stands at its beginning again.
 */
async function findDuration(video: HTMLVideoElement): Promise<void> {
  const until = (event: string) => new Promise((resolve) => video.addEventListener(event, resolve, { once: true }));
  const isFound = until('durationchange');
  video.currentTime = farAway;
  await isFound;
  const isBack = until('seeked');
  video.currentTime = 0;
  await isBack;
}

const events = ['play', 'pause', 'ended', 'seeked', 'timeupdate', 'durationchange'];

export function VideoView({ uri, autoplay = false, contentFit = 'contain', style, ref, ...callbacks }: VideoViewProps) {
  const element = useRef<HTMLVideoElement>(null);
  const latest = useRef(callbacks);
  latest.current = callbacks;

  useImperativeHandle(ref, () => {
    const getVideo = () => {
      if (!element.current) throw new Error('The video is gone');
      return element.current;
    };
    const seek = (position: number) => {
      getVideo().currentTime = position / 1000;
    };
    return {
      play: async () => getVideo().play(),
      pause: async () => getVideo().pause(),
      async playFrom(position) {
        seek(position);
        // Asked to play at its end, a browser would begin again.
        if (position < getVideo().duration * 1000) await getVideo().play();
      },
      setPosition: async (position) => seek(position),
    };
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another address is another video
  useEffect(() => {
    const video = element.current;
    if (!video) return;
    let isReady = false;
    let frame = 0;

    const report = () => {
      if (!isReady) return;
      const positionMs = (video.ended ? video.duration : video.currentTime) * 1000;
      latest.current.onStatus?.({
        isPlaying: !video.paused && !video.ended,
        positionMs,
        durationMs: video.duration * 1000,
      });
      cancelAnimationFrame(frame);
      if (!video.paused) frame = requestAnimationFrame(report);
    };
    const getReady = async () => {
      if (!Number.isFinite(video.duration)) await findDuration(video);
      isReady = true;
      latest.current.onReady?.({ width: video.videoWidth, height: video.videoHeight });
      report();
      if (autoplay) await video.play();
    };
    const begin = () => void getReady().catch(console.warn);
    const fail = () => latest.current.onError?.();

    video.addEventListener('loadeddata', begin, { once: true });
    video.addEventListener('error', fail);
    for (const event of events) video.addEventListener(event, report);
    video.src = uri;
    return () => {
      isReady = false;
      cancelAnimationFrame(frame);
      video.removeEventListener('loadeddata', begin);
      video.removeEventListener('error', fail);
      for (const event of events) video.removeEventListener(event, report);
      // A browser opens only so many videos at a time.
      video.removeAttribute('src');
      video.load();
    };
  }, [uri]);

  return (
    <View style={style} pointerEvents="none">
      {/* biome-ignore lint/a11y/useMediaCaption: nobody writes subtitles for what was filmed on a site */}
      <video
        ref={element}
        playsInline
        preload="auto"
        style={{ position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: contentFit }}
      />
    </View>
  );
}
