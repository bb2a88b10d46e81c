/*
 * Flashes a colour behind a message, with a light haptic tick, when the list marks that message as
 * highlighted. The mark comes from the list's context; an effect turns it into a call on the box's
 * handle, and the box then mounts an animation that has itself removed after a full run.
 */
import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Animated, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { MessageListContext } from 'shared/components/messageListContext';
import { HapticService } from 'shared/core/modules/notifications';
import { Color } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';

const CHANGE_MS = 400;
const STAY_MS = 500;

/** Colours the box for a moment. It exists for that moment only: hundreds of messages never need one. */
function Pulse({ onEnd }: { onEnd: () => void }) {
  const [strength] = useState(() => new Animated.Value(0));
  // Holds the callback of the first render, so a new arrow function from the parent doesn't
  // restart the effect below.
  const end = useRef(onEnd);
  useEffect(() => {
    const change = (toValue: number) =>
      Animated.timing(strength, { toValue, duration: CHANGE_MS, useNativeDriver: false });
    const pulse = Animated.sequence([change(1), Animated.delay(STAY_MS), change(0)]);
    // Stopping calls back as well, with finished set to false. A full run of 400 + 500 + 400 =
    // 1300 ms is what removes the pulse.
    pulse.start(({ finished }) => finished && end.current());
    return () => pulse.stop();
  }, [strength]);
  const backgroundColor = strength.interpolate({
    inputRange: [0, 1],
    outputRange: [`${Color.BLUE_LAVENDER}00`, `${Color.BLUE_LAVENDER}FF`],
  });
  return <Animated.View style={[StyleSheet.absoluteFill, styles.pulse, { backgroundColor }]} />;
}

export type AttentionSeekerHandle = { seekAttention(): void };

type AttentionSeekerProps = {
  handle?: Ref<AttentionSeekerHandle>;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A box that can draw the eye to itself. */
export function AttentionSeeker({ handle, style, children }: AttentionSeekerProps) {
  const [pulseCount, setPulseCount] = useState(0);
  const [isPulsing, setPulsing] = useState(false);
  useImperativeHandle(
    handle,
    () => ({
      seekAttention() {
        HapticService.renderFeedback('info-light').catch(console.error);
        // The count is the key of the pulse. A call in the middle of a pulse mounts a new one from
        // the start, and the old one is stopped without ending it.
        setPulseCount((count) => count + 1);
        setPulsing(true);
      },
    }),
    [],
  );
  return (
    <View style={style}>
      {isPulsing && <Pulse key={pulseCount} onEnd={() => setPulsing(false)} />}
      {children}
    </View>
  );
}

/** Pulses when somebody has been led to this message. */
export function MessageAttentionSeeker({ messageId, children }: { messageId: string; children: ReactNode }) {
  const isHighlighted = useMeshContext(
    MessageListContext,
    ({ highlightedMessage }) => highlightedMessage === messageId,
  );
  const seeker = useRef<AttentionSeekerHandle>(null);
  // Depends on the boolean alone: a message that stays highlighted while other things change
  // doesn't pulse again.
  useEffect(() => {
    if (isHighlighted) seeker.current?.seekAttention();
  }, [isHighlighted]);
  return <AttentionSeeker handle={seeker}>{children}</AttentionSeeker>;
}

const styles = StyleSheet.create({ pulse: { pointerEvents: 'none' } });
