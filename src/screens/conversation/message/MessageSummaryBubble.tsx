import { View } from 'react-native';
import { getMaxWidthOfMessage, isReplyOrForward, messageStyles, useMessageStyles } from 'shared/components/message';
import { isNative } from 'shared/core/backend/documents/isNative';
import { MessageSummary } from './quote/MessageSummary';
import { MessageWithHeader } from './quote/MessageWithHeader';
import type { MessageBodyProps } from './types';

/** Says in words what a message holds that has no look of its own. */
export function MessageSummaryBubble({ message, answer, onLongPress, sizerWidth }: MessageBodyProps) {
  const { isReply } = message;
  const { messageStyle, textContainerStyle, textStyle } = useMessageStyles({ isReply, isFontSizeLargeBody: true });
  const isFramed = isReplyOrForward(message);
  return (
    <View style={[messageStyles.messageBox, { maxWidth: getMaxWidthOfMessage(isNative(), sizerWidth) }]}>
      <MessageWithHeader
        message={message}
        answerToMessage={answer}
        onLongPressPreview={() => onLongPress(message)}
        withBubbleStyle={isFramed}
      >
        <View style={[!isFramed && messageStyle, textContainerStyle]}>
          <MessageSummary message={message} dark={isReply} textStyle={textStyle} withFilename />
        </View>
      </MessageWithHeader>
    </View>
  );
}
