/*
 * Puts a header with the forwarder and the answered message above a body, inside one bubble. A
 * message that is neither a reply nor a forward gets the bubble alone. With fitContent the body is
 * laid out first, its width goes into state, and the next render holds the header to it.
 */
import { type ReactNode, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { isReplyOrForward, useMessageStyles } from 'shared/components/message';
import type { UserMessage } from 'shared/core/domain/message';
import { utils } from 'shared/core/modules/message';
import { Color, Radius } from 'shared/uiKit';
import { ForwardedBy } from './ForwardedBy';
import { ReplyPreview } from './ReplyPreview';

type MessageWithHeaderProps = {
  message: UserMessage;
  answerToMessage?: UserMessage;
  onLongPressPreview: () => void;
  /** False where the body draws its own bubble, as long as nothing stands above it. */
  withBubbleStyle?: boolean;
  /**
   * Takes the colour from the bubble but not from the header, which paints its own.
   */
  removeMesageBackground?: boolean;
  /** The most that the header may take. */
  width?: number;
  /** The header becomes no wider than the body. */
  fitContent?: boolean;
  children: ReactNode;
};

/** The body of a message, under what it answers and whom it was forwarded from. */
export function MessageWithHeader({
  message,
  answerToMessage,
  onLongPressPreview,
  withBubbleStyle = true,
  removeMesageBackground = false,
  width,
  fitContent = false,
  children,
}: MessageWithHeaderProps) {
  const { isReply, forwarded } = message;
  const { messageStyle, messageBackgroundColor } = useMessageStyles({
    isReply,
    hasReactions: utils.messageHasReactions(message),
  });
  // Undefined until the first layout event, so the header has no limit in the first render.
  const [bodyWidth, setBodyWidth] = useState<number>();
  const hasHeader = isReplyOrForward(message);
  // The later entry wins: the transparent colour has to follow messageStyle to replace its
  // background.
  const bubble = [
    (withBubbleStyle || hasHeader) && messageStyle,
    removeMesageBackground && { backgroundColor: Color.TRANSPARENT },
  ];
  if (!hasHeader) return <View style={bubble}>{children}</View>;

  // A given width goes before the measured one, even a width of 0, since ?? passes over only null
  // and undefined. With width 320 and a body of 200 the header may take 320.
  const headerStyle = {
    backgroundColor: messageBackgroundColor,
    maxWidth: width ?? (fitContent ? bodyWidth : undefined),
  };
  const measureBody = (event: LayoutChangeEvent) => setBodyWidth(event.nativeEvent.layout.width);
  // A reply may come without the message it answers. If it wasn't forwarded either, the column is
  // drawn with no header box, so no empty padding shows.
  return (
    <View style={bubble}>
      <View style={[styles.column, isReply ? styles.columnOfOthers : styles.ownColumn]}>
        {(forwarded || answerToMessage) && (
          <View style={[styles.header, headerStyle]}>
            {forwarded && <ForwardedBy message={message} isReply={isReply} />}
            {answerToMessage && (
              <ReplyPreview message={answerToMessage} isReply={isReply} onLongPress={onLongPressPreview} />
            )}
          </View>
        )}
        {fitContent ? (
          <View style={styles.fitted} onLayout={measureBody}>
            {children}
          </View>
        ) : (
          children
        )}
      </View>
    </View>
  );
}

/**
 * The fitted body is centred rather than stretched. Stretched, it would report the column's width,
 * which a wide header can set, and the limit would no longer follow the body.
 */
const styles = StyleSheet.create({
  column: { overflow: 'hidden' },
  columnOfOthers: { borderTopLeftRadius: 2, borderTopRightRadius: Radius.LARGE },
  ownColumn: { borderTopLeftRadius: Radius.LARGE, borderTopRightRadius: 2 },
  header: { flexShrink: 1, padding: 4, gap: 4 },
  fitted: { alignSelf: 'center' },
});
