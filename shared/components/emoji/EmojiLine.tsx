/*
 * Lays out one row of emojis with the given gap. The side padding is what EmojiSelector subtracts
 * from the width before it counts columns, so the two must change together.
 */
import { StyleSheet, View } from 'react-native';
import { Spacing } from 'shared/uiKit';
import { EmojiCell } from './EmojiCell';

type EmojiLineProps = { emojis: readonly string[]; gap: number; onPress: (emoji: string) => void };

export const EmojiLine = ({ emojis, gap, onPress }: EmojiLineProps) => (
  <View style={[styles.line, { gap }]}>
    {emojis.map((emoji) => (
      <EmojiCell key={emoji} emoji={emoji} onPress={onPress} />
    ))}
  </View>
);

const styles = StyleSheet.create({ line: { flexDirection: 'row', paddingHorizontal: Spacing.S16 } });
