/*
 * Draws the body of a text message: a box of limited width, the header that belongs to a reply or
 * forward, and the text bubble inside it. Either the header or the text draws the bubble, never
 * both, since `isFramed` goes to one as it is and to the other negated.
 */
import { memo, useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { getMaxWidthOfMessage, isReplyOrForward, messageStyles } from 'shared/components/message';
import { utils } from 'shared/core/modules/message';
import { isNative } from 'shared/core/runtime/isNative';
import { Spacing } from 'shared/uiKit';
import { MessageWithHeader } from '../quote/MessageWithHeader';
import type { MessageBodyProps } from '../types';
import { TextBubble } from './TextBubble';

export const MessageText = memo(function MessageText({
  message,
  answer,
  onLongPress,
  sizerWidth,
}: MessageBodyProps<'text'>) {
  const { t } = useTranslation();
  // Binds the message, as the header and the bubble call it without arguments. Its stable identity
  // lets the memoised TextBubble skip drawings in which nothing else has changed.
  const openActions = useCallback(() => onLongPress(message), [onLongPress, message]);
  const isFramed = isReplyOrForward(message);
  const hasReactions = utils.messageHasReactions(message);
  return (
    <View style={[messageStyles.messageBox, { maxWidth: getMaxWidthOfMessage(isNative(), sizerWidth) }]}>
      <MessageWithHeader
        message={message}
        answerToMessage={answer}
        onLongPressPreview={openActions}
        withBubbleStyle={isFramed}
      >
        <TextBubble
          isReply={message.isReply}
          text={message.text}
          modifiedText={message.textModifiedAt && t('modified')}
          style={hasReactions ? styles.textAboveReactions : styles.text}
          withBubbleStyle={!isFramed}
          hasReactions={hasReactions}
          isFontSizeLargeBody
          onLongPress={openActions}
        />
      </MessageWithHeader>
    </View>
  );
});

const text = { paddingVertical: Spacing.S8, paddingHorizontal: Spacing.S12 };
/**
 * The reaction pills overlap the bubble's lower edge, so the text gets more room there.
 * `paddingBottom` takes precedence over `paddingVertical`.
 */
const styles = StyleSheet.create({ text, textAboveReactions: { ...text, paddingBottom: Spacing.S12 } });
