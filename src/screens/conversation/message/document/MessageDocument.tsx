/*
 * Draws a document message as a row with a file icon and the file's name. The row sits inside a
 * loader, which gets the address, the name and the long press, and the loader sits inside the
 * header that shows a reply or a forward. The long press is bound to the message once and goes to
 * both wrappers, so holding the file or the preview leads to the same actions.
 */
import { memo, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { DocumentLoader } from 'shared/components/fileRows';
import { getMaxWidthOfMessage, isReplyOrForward, messageStyles, useMessageStyles } from 'shared/components/message';
import { utils } from 'shared/core/modules/message';
import { isNative } from 'shared/core/runtime/isNative';
import { Color, Icon, Spacing, Text } from 'shared/uiKit';
import { MessageWithHeader } from '../quote/MessageWithHeader';
import type { MessageBodyProps } from '../types';

/** A file with its name, which opens in the phone's own viewer. */
export const MessageDocument = memo(function MessageDocument({
  message,
  answer,
  onLongPress,
  sizerWidth,
}: MessageBodyProps<'document'>) {
  // Binds the message, because the row and the preview hand it on as a plain callback.
  const openActions = useCallback(() => onLongPress(message), [onLongPress, message]);
  const { messageStyle, textContainerStyle, textStyle } = useMessageStyles({
    isReply: message.isReply,
    hasReactions: utils.messageHasReactions(message),
    isFontSizeLargeBody: true,
    sizerWidth,
  });
  // Without an attachment both values become empty strings, and the row still draws with its icon
  // and no name.
  const { downloadUrl = '', filename = '' } = message.attachment?.original ?? {};
  // Settles two things that belong together: the header draws the bubble, and the row drops its
  // top padding. That style stands last in the row's list so that it wins over the padding set
  // before it.
  const isFramed = isReplyOrForward(message);
  return (
    <MessageWithHeader
      message={message}
      answerToMessage={answer}
      onLongPressPreview={openActions}
      withBubbleStyle={isFramed}
      width={getMaxWidthOfMessage(isNative(), sizerWidth)}
    >
      <DocumentLoader
        downloadUrl={downloadUrl}
        filename={filename}
        trackingSource="conversation"
        onLongPress={openActions}
      >
        <View
          style={[
            messageStyles.messageBox,
            messageStyle,
            textContainerStyle,
            styles.row,
            isFramed && styles.underHeader,
          ]}
        >
          <View testID="ide2e-download-message-document" style={styles.icon}>
            <Icon name="file-04" size="MEDIUM" />
          </View>
          <Text style={[textStyle, styles.name]}>{filename}</Text>
        </View>
      </DocumentLoader>
    </MessageWithHeader>
  );
});

/**
 * The radius is half of the side of 36, which makes the icon's white ground a circle. The name may
 * shrink, so a long one wraps beside the icon instead of pushing out of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  underHeader: { paddingTop: 0 },
  icon: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Color.WHITE,
  },
  name: { flexShrink: 1, paddingHorizontal: Spacing.S12, paddingVertical: Spacing.S8 },
});
