/*
 * Draws a bubble with a map icon and a summary in words, used for a location. The shared styles
 * give it the look of other messages, and a header around it shows what is answered or forwarded.
 */
import { StyleSheet, View } from 'react-native';
import { getMaxWidthOfMessage, isReplyOrForward, messageStyles, useMessageStyles } from 'shared/components/message';
import { isNative } from 'shared/core/runtime/isNative';
import { Icon, Spacing } from 'shared/uiKit';
import { MessageSummary } from './quote/MessageSummary';
import { MessageWithHeader } from './quote/MessageWithHeader';
import type { MessageBodyProps } from './types';

/** Says in words what a message holds that has no look of its own. */
export function MessageSummaryBubble({ message, answer, onLongPress, sizerWidth }: MessageBodyProps<'geolocation'>) {
  const { isReply } = message;
  const { messageStyle, textContainerStyle, textStyle, textColor } = useMessageStyles({
    isReply,
    isFontSizeLargeBody: true,
  });
  // A message that answers or forwards something has its bubble drawn by the header, around both
  // parts. The inner view then leaves out its own bubble style, or there would be one bubble
  // within another; without a frame it's the other way round.
  const isFramed = isReplyOrForward(message);
  return (
    <View style={[messageStyles.messageBox, { maxWidth: getMaxWidthOfMessage(isNative(), sizerWidth) }]}>
      <MessageWithHeader
        message={message}
        answerToMessage={answer}
        onLongPressPreview={() => onLongPress(message)}
        withBubbleStyle={isFramed}
      >
        <View style={[!isFramed && messageStyle, textContainerStyle, styles.row]}>
          <Icon name="map-04" color={textColor} />
          <MessageSummary message={message} dark={isReply} textStyle={[textStyle, styles.text]} />
        </View>
      </MessageWithHeader>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  text: { flexShrink: 1 },
});
