/*
 * Shows the elapsed and the remaining time around a slider, and moves the video with it. While
 * nobody slides, the shared values of the context drive the texts. During a slide the finger
 * drives them, the video is paused, and seeks are sent at intervals until the release sends the
 * last one.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAnimatedReaction, useDerivedValue, useSharedValue } from 'react-native-reanimated';
import { useBooleanFromSharedValue, useMeshContext } from '../hooks';
import { Slider } from '../slider';
import { AnimatedText } from '../text';
import { Color, Spacing } from '../theme';
import { VideoPlayerContext } from './VideoPlayerContext';
import { writeDuration } from './writeDuration';

/** A seek costs more than a finger's move leaves time for. */
const pauseBetweenSeeksMs = 500;

/** Where the video of the nearest context is, to be seen and to be changed. */
export function VideoPlayerSlider() {
  const { progressMs, durationMs, playing, pause, play, setPosition } = useMeshContext(VideoPlayerContext);
  const progressTextLeft = useSharedValue(writeDuration(0));
  const progressTextRight = useSharedValue(`-${writeDuration(0)}`);
  const isSliding = useSharedValue(false);
  const wasPlaying = useRef(false);
  const lastSeekAt = useRef<number>(undefined);
  // Counting starts with the first render, so a slide within the first 500 ms sends no seek before
  // its release.
  lastSeekAt.current ??= Date.now();

  // An unknown duration is 0, and dividing by it would give NaN.
  const fraction = useDerivedValue(() => (durationMs.get() > 0 ? progressMs.get() / durationMs.get() : 0));
  const hasDuration = useBooleanFromSharedValue(useDerivedValue(() => durationMs.get() > 0));

  // Called from the reaction on the UI thread as well as from onSlide, hence a worklet.
  const writeTexts = (position: number, duration: number) => {
    'worklet';
    progressTextLeft.set(writeDuration(position));
    progressTextRight.set(`-${writeDuration(duration - position)}`);
  };
  useAnimatedReaction(
    () => ({ position: progressMs.get(), duration: durationMs.get() }),
    ({ position, duration }) => {
      // The video comes after the finger, and the texts mustn't go back and forth between the two.
      if (!isSliding.get()) writeTexts(position, duration);
    },
  );

  return (
    <View style={styles.row}>
      <AnimatedText text={progressTextLeft} style={styles.time} />
      <Slider
        style={styles.slider}
        value={fraction}
        min={0}
        max={1}
        disabled={!hasDuration}
        onBeginSlide={() => {
          isSliding.set(true);
          // Has to be read before pause(), whose status sets playing to false.
          wasPlaying.current = playing.get();
          pause();
        }}
        onSlide={(slidTo) => {
          // Slid to 0.25 of 60,000 ms, the position is 15,000 and the texts are "0:15" and
          // "-0:45".
          const duration = durationMs.get();
          const position = slidTo * duration;
          writeTexts(position, duration);
          // The texts have followed already, only the seek is left out.
          if (Date.now() - (lastSeekAt.current ?? 0) <= pauseBetweenSeeksMs) return;
          lastSeekAt.current = Date.now();
          setPosition(position);
        }}
        onSeek={(slidTo) => {
          // From here on the texts follow the video again.
          isSliding.set(false);
          const position = slidTo * durationMs.get();
          // Seeks however recent the last one was, so the video ends up where the finger left it.
          if (wasPlaying.current) play(position);
          else setPosition(position);
        }}
      />
      <AnimatedText text={progressTextRight} style={[styles.time, styles.remaining]} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  slider: { flexGrow: 1 },
  time: { width: 55, textAlign: 'left', color: Color.WHITE },
  remaining: { textAlign: 'right' },
});
