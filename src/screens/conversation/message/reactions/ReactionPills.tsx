/*
 * Lays out a message's reactions as a wrapping row of pressable pills, each with an emoji and its
 * count. The order comes from orderReactions, which is also told whose message it is, and the row
 * leans to the same side as the bubble. The component keeps no state: presses go up to the parent,
 * and new props bring the new counts.
 */
import { memo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Color, ColorStyle, Pressable, Radius, Text } from 'shared/uiKit';
import { orderReactions, type ReactionDescriptions } from './describeReactions';

type ReactionPillProps = {
  emoji: string;
  count: number;
  /** The user's own. */
  highlighted: boolean;
};

/**
 * Draws the pill without handling touches. The colours and the bold text change together, so the
 * user's own reaction stands out.
 */
export const ReactionPill = ({ emoji, count, highlighted }: ReactionPillProps) => (
  <View style={[styles.pill, highlighted && styles.highlighted]}>
    <Text size="SMALL" {...(highlighted && { color: 'ACTION_CTA', weight: 'bold' })}>
      {`${emoji} ${count}`}
    </Text>
  </View>
);

type ReactionPillsProps = {
  style?: StyleProp<ViewStyle>;
  reactions: ReactionDescriptions;
  userReaction?: string;
  /**
   * The flag says whether the pill pressed is the user's own, so the receiver needn't compare
   * again.
   */
  onReactionPress: (emoji: string, highlighted: boolean) => void;
  onLongPress: () => void;
  isReply: boolean;
};

/** One pill for each emoji. */
export const ReactionPills = memo(function ReactionPills({
  style,
  reactions,
  userReaction,
  onReactionPress,
  onLongPress,
  isReply,
}: ReactionPillsProps) {
  // The emoji serves as the key, so it must not come twice in the ordered list. With userReaction
  // undefined no pill is highlighted.
  return (
    <View style={[styles.pills, isReply ? styles.pillsOfOthers : styles.ownPills, style]}>
      {orderReactions(reactions, isReply).map(([emoji, { count }]) => (
        <Pressable
          key={emoji}
          id="reactions-pill-text"
          accessibilityLabel={emoji}
          hitSlop={8}
          onPress={() => onReactionPress(emoji, emoji === userReaction)}
          onLongPress={onLongPress}
        >
          <ReactionPill emoji={emoji} count={count} highlighted={emoji === userReaction} />
        </Pressable>
      ))}
    </View>
  );
});

/**
 * The gap of 2 is smaller than the hitSlop of 8 around each pill, so the touch areas of neighbours
 * overlap.
 */
const styles = StyleSheet.create({
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 2 },
  pillsOfOthers: { justifyContent: 'flex-start' },
  ownPills: { justifyContent: 'flex-end' },
  pill: {
    borderRadius: Radius.MAXIMUM,
    borderWidth: 1,
    borderColor: Color.WHITE,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
    paddingHorizontal: 8,
    paddingVertical: 2,
  },
  highlighted: { borderColor: Color.BLUE_ZELFOR, backgroundColor: ColorStyle.ACTION_SELECTED },
});
