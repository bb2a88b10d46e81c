/*
 * Draws a video and links it to the shared context in both directions. Commands come in through
 * the ref and go to the native view, while each status of that view is written to the shared
 * values that the controls read. The play command reads these values too, to tell whether the
 * video is at its end.
 */
import { type VideoHandle, VideoView } from 'platform/videoView';
import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useMeshContext } from '../hooks';
import { Text } from '../text';
import { alphaHex, Color, Radius, Spacing } from '../theme';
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
  const { t } = useTranslation();
  // Holds the address and not a flag, so another url is tried at once without a reset.
  const [failedUrl, setFailedUrl] = useState<string>();
  const video = useRef<VideoHandle>(null);
  useImperativeHandle(ref, () => {
    // What comes of a command is told by the next status.
    const run = (command: (handle: VideoHandle) => Promise<void>) => {
      // There is no handle while the failure text stands in place of the video, and a command then
      // does nothing. One that fails is only logged.
      if (video.current) command(video.current).catch(console.warn);
    };
    return {
      pause: () => run((handle) => handle.pause()),
      play(position) {
        // Before the duration is known both values are 0, which mustn't pass for the end. At 8000
        // of 8000 ms a play without position begins at 0, at 3000 it goes on from there.
        const isAtEnd = durationMs.get() > 0 && progressMs.get() === durationMs.get();
        const from = position ?? (isAtEnd ? 0 : undefined);
        run((handle) => (from === undefined ? handle.play() : handle.playFrom(from)));
      },
      setPosition: (position) => run((handle) => handle.setPosition(position)),
    };
  }, [progressMs, durationMs]);
  if (failedUrl === url) {
    return (
      <View style={[styles.player, styles.failed, style]}>
        <Text color="WHITE" style={styles.reason}>
          {t('couldNotPlayVideo')}
        </Text>
      </View>
    );
  }
  return (
    <VideoView
      ref={video}
      uri={url}
      autoplay={autoplay}
      style={[styles.player, style]}
      onReady={onVideoSize}
      onError={() => setFailedUrl(url)}
      onStatus={(status) => {
        playing.set(status.isPlaying);
        progressMs.set(status.positionMs);
        durationMs.set(status.durationMs);
      }}
    />
  );
}

const styles = StyleSheet.create({
  player: { flexGrow: 1 },
  failed: { alignItems: 'center', justifyContent: 'center', padding: Spacing.S16 },
  // To be read on whatever is around the video.
  reason: {
    textAlign: 'center',
    padding: Spacing.S12,
    borderRadius: Radius.MEDIUM,
    overflow: 'hidden',
    backgroundColor: alphaHex(Color.BLACK, 0.6),
  },
});
