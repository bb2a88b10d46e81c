/*
 * Draws rows of grey shapes on the same columns and gap as the real list, so that little shifts
 * when the emojis replace them. A shape and its two margins are together EMOJI_WIDTH high, like a
 * cell.
 */
import { StyleSheet, View } from 'react-native';
import { Color, Spacing } from 'shared/uiKit';
import { EMOJI_WIDTH } from './evenlySpread';

/**
 * Rows that don't fit are cut off by the hidden overflow.
 */
const ROWS = 10;
const MARGIN = 5;

/**
 * Gives the places from zero, so 3 becomes [0, 1, 2].
 */
const count = (length: number) => Array.from({ length }, (_, place) => place);

type EmojiListSkeletonProps = { numColumns: number; gap: number };

/** Keeps the places of the emojis. It's still and light: the sheet around it is moving. */
export const EmojiListSkeleton = ({ numColumns, gap }: EmojiListSkeletonProps) => (
  <View style={styles.list}>
    {count(ROWS).map((row) => (
      <View key={row} style={[styles.row, { gap }]}>
        {count(numColumns).map((column) => (
          <View key={column} style={styles.emoji} />
        ))}
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  list: { flex: 1, overflow: 'hidden' },
  row: { flexDirection: 'row', paddingHorizontal: Spacing.S16 },
  emoji: {
    flex: 1,
    height: EMOJI_WIDTH - 2 * MARGIN,
    margin: MARGIN,
    borderRadius: EMOJI_WIDTH / 2,
    backgroundColor: Color.GREY_ANTIFLASH,
  },
});
