/*
 * Draws the microphone button and lets useRecordButton decide what its touches mean. Pressing
 * calls touchDown and lifting calls touchUp; the pressState and recordingState that come back
 * choose the colours, the size and whether the counter is shown. The counter goes through a portal
 * to the AUDIO_RECORD_COUNTER host, and its ref leads back into the hook, which reads the elapsed
 * time there to tell a message from a mistake.
 */
import { memo, use, useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import Animated, {
  interpolate,
  interpolateColor,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { Color, Icon, Portal, Pressable, resolveColor, Spacing, TextTimer, type TextTimerHandle } from 'shared/uiKit';
import { HoldPagesContext } from '../../tabs/HoldPagesContext';
import { ACTION_SIZE } from '../ActionButton';
import { type RecordButtonOptions, useRecordButton } from './useRecordButton';

/**
 * Drawn large and only ever scaled down: at 0.44 the circle measures 44 at rest, at 0.56 it
 * measures 56 when pressed. The icon inside shrinks with it, from 72 to about 32 and 40.
 */
const CIRCLE_SIZE = 100;
const ICON_SIZE = 72;
const PRESS_MS = 100;
/** The finger may wander over the whole screen. */
const ANYWHERE = 10_000;

const WavesIcon = () => <Icon name="recording-01" size={24} color={Color.GREEN_ACTIVE} />;

/** Records for as long as it is held. */
export const AudioRecordButton = memo(function AudioRecordButton(options: RecordButtonOptions) {
  const { t } = useTranslation();
  const timer = useRef<TextTimerHandle>(null);
  // The ref is filled only while the counter is mounted, which is while the state is 'started'.
  // The hook has to read it before the change to 'stopping' is rendered and takes the counter
  // away.
  const { pressState, recordingState, touchDown, touchUp } = useRecordButton(options, timer);
  const isRecording = recordingState === 'started';
  // True from 'holding' on, so the button answers the finger before recording begins.
  const isPressed = pressState !== 'default';

  // Or a finger that wanders sideways would turn the page, and end the recording with it.
  const holdPages = use(HoldPagesContext);
  // The cleanup also runs on unmount, so a button that vanishes under the finger does not leave
  // the pages held.
  useEffect(() => {
    holdPages(isPressed);
    return () => holdPages(false);
  }, [holdPages, isPressed]);

  // Runs from 0 at rest to 1 when pressed. A finger that lifts halfway turns the animation back
  // from where it is.
  const pressed = useSharedValue(0);
  useEffect(() => {
    pressed.set(withTiming(isPressed ? 1 : 0, { duration: PRESS_MS }));
  }, [pressed, isPressed]);
  const circleStyle = useAnimatedStyle(() => ({
    backgroundColor: interpolateColor(pressed.get(), [0, 1], [Color.GREY_ANTIFLASH, Color.WHITE]),
    transform: [{ scale: interpolate(pressed.get(), [0, 1], [0.44, 0.56]) }],
  }));

  // Green once it records, grey while the finger waits for that, and undefined at rest, where
  // border and icon each fall back to a colour of their own.
  const activeColor = isRecording ? Color.GREEN_ACTIVE : isPressed ? Color.GREY_FRENCH : undefined;
  return (
    <Pressable
      id="ide2e-record-action"
      accessibilityLabel={t('audioRecord')}
      accessibilityHint={t('audioDiscarded')}
      style={styles.place}
      pressRetentionOffset={ANYWHERE}
      onPressIn={touchDown}
      onPressOut={touchUp}
    >
      <Animated.View
        style={[
          styles.circle,
          { borderWidth: isPressed ? 5 : 0, borderColor: activeColor ?? Color.GREY_ANTIFLASH },
          circleStyle,
        ]}
      >
        <Icon name="microphone-01" size={ICON_SIZE} color={activeColor ?? resolveColor('ACTION_CTA')} />
      </Animated.View>
      {isRecording && (
        <Portal portalHostname="AUDIO_RECORD_COUNTER">
          <View style={styles.counterPlace}>
            <View style={styles.counter}>
              <WavesIcon />
              <TextTimer ref={timer} started style={styles.time} />
              <WavesIcon />
            </View>
          </View>
        </Portal>
      )}
    </Pressable>
  );
});

/**
 * Half the difference between ACTION_SIZE and CIRCLE_SIZE centres the circle on its place without
 * changing the room that the place takes in the layout.
 */
const styles = StyleSheet.create({
  place: { width: ACTION_SIZE, height: ACTION_SIZE, userSelect: 'none' },
  circle: {
    position: 'absolute',
    top: (ACTION_SIZE - CIRCLE_SIZE) / 2,
    left: (ACTION_SIZE - CIRCLE_SIZE) / 2,
    width: CIRCLE_SIZE,
    height: CIRCLE_SIZE,
    borderRadius: CIRCLE_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  counterPlace: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: Spacing.S16,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  counter: {
    width: 200,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderRadius: 30,
    borderWidth: 2,
    borderColor: Color.GREEN_ACTIVE,
    backgroundColor: Color.WHITE,
    boxShadow: '0px 1px 5px rgba(132, 132, 139, 0.4)',
  },
  time: { flex: 1, minWidth: 0, textAlign: 'center', fontSize: 20, color: Color.GREEN_ACTIVE },
});
