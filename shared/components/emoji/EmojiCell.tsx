/*
 * Draws one emoji as a square button that fades and shrinks a little while pressed. The button
 * carries the emoji as its label.
 */
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { NonAccessibleText, Pressable } from 'shared/uiKit';
import { EMOJI_WIDTH } from './evenlySpread';

type EmojiCellProps = { emoji: string; onPress: (emoji: string) => void };

/**
 * The memo spares a redraw only while both props stay the same, so onPress should keep its
 * identity between renders.
 */
export const EmojiCell = memo(function EmojiCell({ emoji, onPress }: EmojiCellProps) {
  return (
    <Pressable
      accessibilityLabel={emoji}
      style={({ pressed }) => [styles.cell, pressed && styles.pressed]}
      onPress={() => onPress(emoji)}
    >
      <NonAccessibleText style={styles.emoji}>{emoji}</NonAccessibleText>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  cell: { width: EMOJI_WIDTH, height: EMOJI_WIDTH, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.75, transform: [{ scale: 0.95 }] },
  emoji: { fontSize: 25, lineHeight: 32 },
});
