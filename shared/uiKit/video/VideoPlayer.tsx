import { type VideoHandle, VideoView } from 'platform/videoView';
import { type Ref, useImperativeHandle, useRef } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useMeshContext } from '../hooks';
import { VideoPlayerContext, type VideoPlayerHandle } from './VideoPlayerContext';

type VideoPlayerProps = {
  url: string;
  style?: StyleProp<ViewStyle>;
  autoplay?: boolean;
  onVideoSize?: (size: { width: number; height: number }) => void;
  ref?: Ref<VideoPlayerHandle>;
};

/** A video, whole in its box. Its controls are elsewhere and share the context around it. */
export function VideoPlayer({ url, style, autoplay = false, onVideoSize, ref }: VideoPlayerProps) {
  const { progressMs, durationMs, playing } = useMeshContext(VideoPlayerContext);
  const video = useRef<VideoHandle>(null);
  useImperativeHandle(ref, () => {
    // What comes of a command is told by the next status.
    const run = (command: (handle: VideoHandle) => Promise<void>) => {
      if (video.current) command(video.current).catch(console.warn);
    };
    return {
      pause: () => run((handle) => handle.pause()),
      play(position) {
        const isAtEnd = durationMs.get() > 0 && progressMs.get() === durationMs.get();
        const from = position ?? (isAtEnd ? 0 : undefined);
        run((handle) => (from === undefined ? handle.play() : handle.playFrom(from)));
      },
      setPosition: (position) => run((handle) => handle.setPosition(position)),
    };
  }, [progressMs, durationMs]);
  return (
    <VideoView
      ref={video}
      uri={url}
      autoplay={autoplay}
      style={[styles.player, style]}
      onReady={onVideoSize}
      onStatus={(status) => {
        playing.set(status.isPlaying);
        progressMs.set(status.positionMs);
        durationMs.set(status.durationMs);
      }}
    />
  );
}

const styles = StyleSheet.create({ player: { flexGrow: 1 } });
