/*
 * Draws a row of five round emoji buttons and a sixth that hands over to `onPressAll`. Each button
 * sits in a wrapper that scales it up after a delay that grows with its position, so the row
 * appears one button after another. No choice is kept here: the selected emoji comes in as a prop,
 * and a press only calls back.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withDelay, withTiming } from 'react-native-reanimated';
import { Color, Icon, NonAccessibleText, Spacing } from 'shared/uiKit';
import { RoundSelectButton } from './RoundSelectButton';

/** The red heart is written with the sign that makes it a picture. */
const AVAILABLE_EMOJIS: readonly string[] = ['\u{1F44D}', '\u2764\uFE0F', '\u{1F604}', '\u{1F622}', '\u{1F632}'];

/**
 * With a bounciness of 1 the scale goes slightly past 1 before it settles there.
 */
const POP = { duration: 250, easing: Easing.elastic(1) };
const DELAY_BETWEEN_MS = 30;

function PopIn({ delay, children }: { delay: number; children: ReactNode }) {
  const scale = useSharedValue(0);
  // Runs on mount and again when `delay` changes. Without the reset to 0, a second run would
  // animate from 1 to 1 and show nothing.
  useEffect(() => {
    scale.set(0);
    scale.set(withDelay(delay, withTiming(1, POP)));
  }, [scale, delay]);
  // The scale is read inside the animated style, so the frames don't render the component again.
  const style = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  return <Animated.View style={style}>{children}</Animated.View>;
}

export type BaseEmojisProps = {
  onEmojiPicked: (emoji: string) => void;
  /** What the user has picked before. */
  selectedEmoji?: string;
  /** Over the whole width. */
  evenlySpaced?: boolean;
  /** When the first button appears. */
  initialAnimationDelay?: number;
  /**
   * Called by the last button, which is drawn as selected when `selectedEmoji` is set but isn't
   * one of the five in the row.
   */
  onPressAll: () => void;
};

/** The emojis that people need most, and a button for all the others. */
export function BaseEmojis({
  onEmojiPicked,
  selectedEmoji,
  evenlySpaced = false,
  initialAnimationDelay = 0,
  onPressAll,
}: BaseEmojisProps) {
  // With an initial delay of 100 the emojis start at 100, 130, 160, 190 and 220, and the last
  // button, at index 5, starts at 250.
  const getDelay = (index: number) => initialAnimationDelay + index * DELAY_BETWEEN_MS;
  return (
    <View style={[styles.row, evenlySpaced ? styles.spread : styles.close]}>
      {AVAILABLE_EMOJIS.map((emoji, index) => (
        <PopIn key={emoji} delay={getDelay(index)}>
          <RoundSelectButton
            accessibilityLabel={emoji}
            nativeId={`emoji-picker-emoji-${index}`}
            selected={emoji === selectedEmoji}
            onPress={() => onEmojiPicked(emoji)}
          >
            <NonAccessibleText size={24} selectable={false}>
              {emoji}
            </NonAccessibleText>
          </RoundSelectButton>
        </PopIn>
      ))}
      <PopIn delay={getDelay(AVAILABLE_EMOJIS.length)}>
        <RoundSelectButton
          accessibilityLabel="more"
          selected={selectedEmoji !== undefined && !AVAILABLE_EMOJIS.includes(selectedEmoji)}
          onPress={onPressAll}
        >
          <Icon name="face-wink-plus" size="LARGE" color="GREY_TAUPE" />
        </RoundSelectButton>
      </PopIn>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', borderRadius: 24, backgroundColor: Color.WHITE },
  close: { gap: Spacing.S8 },
  spread: { justifyContent: 'space-between' },
});
