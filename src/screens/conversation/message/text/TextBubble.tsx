/*
 * Draws the text of a message with an optional header above it and an optional note of a change
 * below. The text is first tested for being nothing but emojis; the answer feeds both the shared
 * message styles and the choice of whether a bubble is drawn. The partitions themselves are then
 * rendered by PartitionTextView, with colours that depend on who wrote them.
 */
import { memo, useMemo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useMessageStyles } from 'shared/components/message';
import type { InputPartition } from 'shared/core/domain/message';
import { Color, Text } from 'shared/uiKit';
import { PartitionTextView } from './PartitionTextView';
import { textIsOnlyEmojis } from './textIsOnlyEmojis';

type TextBubbleProps = {
  /** Written by somebody else than the user. */
  isReply: boolean;
  text: readonly InputPartition[];
  /** False where something around it draws the bubble already. */
  withBubbleStyle?: boolean;
  headerText?: string;
  /** Says that the text was changed. */
  modifiedText?: string;
  style?: StyleProp<ViewStyle>;
  hasReactions?: boolean;
  isFontSizeLargeBody?: boolean;
  /** Of a link in the text. */
  onLongPress?: () => void;
};

/**
 * A mention counts as "@", which is no emoji: 👍 followed by a mention becomes "👍@" and gives
 * false. The pieces are joined first, so the limit on length holds for the whole text.
 */
const isOnlyEmojis = (text: readonly InputPartition[]) =>
  textIsOnlyEmojis(text.map((partition) => (partition.type === 'text' ? partition.content : '@')).join(''));

/** Emojis alone stand bare where the bubble would be their own. */
export function useTextBubbleStyle(
  isOnlyEmojisText: boolean,
  withBubbleStyle: boolean,
  bubbleStyle: StyleProp<ViewStyle>,
  textContainerStyle: StyleProp<ViewStyle>,
  style: StyleProp<ViewStyle>,
): StyleProp<ViewStyle> {
  // Ordinary text in its own bubble gets the bubble and the container style, emojis alone get
  // neither. Without a bubble of its own, either kind gets just the container style. `style` comes
  // last and so overrides both, and the memo holds only if callers pass stable styles.
  return useMemo(
    () => [
      withBubbleStyle && !isOnlyEmojisText && bubbleStyle,
      !(isOnlyEmojisText && withBubbleStyle) && textContainerStyle,
      style,
    ],
    [isOnlyEmojisText, withBubbleStyle, bubbleStyle, textContainerStyle, style],
  );
}

export const TextBubble = memo(function TextBubble({
  isReply,
  text,
  withBubbleStyle = true,
  headerText,
  modifiedText,
  style,
  hasReactions,
  isFontSizeLargeBody,
  onLongPress,
}: TextBubbleProps) {
  const isOnlyEmojisText = useMemo(() => isOnlyEmojis(text), [text]);
  const look = useMessageStyles({ isReply, hasReactions, isOnlyEmojis: isOnlyEmojisText, isFontSizeLargeBody });
  const bubble = useTextBubbleStyle(
    isOnlyEmojisText,
    withBubbleStyle,
    look.messageStyle,
    look.textContainerStyle,
    style,
  );
  // Conditions with null rather than `&&`: an empty string would otherwise land in the View
  // outside a Text, which React Native doesn't allow.
  return (
    <View style={bubble}>
      {headerText ? (
        <Text weight="bold" style={[look.headerStyle, styles.header]}>
          {headerText}
        </Text>
      ) : null}
      <PartitionTextView
        partitions={text}
        dark={isReply}
        textStyle={look.textStyle}
        linkStyle={isReply ? styles.linkOfOthers : styles.ownLink}
        onLongPress={onLongPress}
      />
      {modifiedText ? (
        <Text size="SMALL" style={[look.modifiedStyle, styles.modified]}>
          {`(${modifiedText})`}
        </Text>
      ) : null}
    </View>
  );
});

const link = { textDecorationLine: 'underline' } as const;
const styles = StyleSheet.create({
  header: { marginBottom: 2 },
  modified: { marginVertical: 2 },
  linkOfOthers: { ...link, color: Color.BLUE_AZURE },
  ownLink: { ...link, color: Color.WHITE },
});
