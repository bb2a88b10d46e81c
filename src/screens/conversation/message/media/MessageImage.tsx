import { memo, useCallback, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { messageStyles } from 'shared/components/message';
import { ColorStyle, Image } from 'shared/uiKit';
import { useIsInConversationPreview } from '../ConversationContext';
import { MessageWithHeader } from '../quote/MessageWithHeader';
import type { MessageBodyProps } from '../types';
import { MediaOpener } from './MediaOpener';
import { MessageCaption } from './MessageCaption';
import { MessageIcon } from './MessageIcon';
import { getResizedDimensions } from './mediaSize';

/** A photo, which has its place in the list before it has loaded. */
export const MessageImage = memo(function MessageImage({
  message,
  answer,
  onLongPress,
  sizerWidth,
}: MessageBodyProps<'image'>) {
  const openActions = useCallback(() => onLongPress(message), [onLongPress, message]);
  const isInPreview = useIsInConversationPreview();
  const { isReply, attachment } = message;
  const size = useMemo(() => getResizedDimensions(attachment?.size, sizerWidth), [attachment?.size, sizerWidth]);
  const image = (
    <Image
      source={attachment?.original.downloadUrl}
      preferredSize="small"
      contentFit="cover"
      geolocation={attachment?.geolocation?.coords}
      testID={`message-image-img-container-${attachment?.original.filename}`}
      style={[styles.image, size]}
    />
  );
  return (
    <View
      style={[messageStyles.messageBox, isReply ? messageStyles.messageBodyReply : messageStyles.messageBodyDefault]}
    >
      <MessageWithHeader
        message={message}
        answerToMessage={answer}
        onLongPressPreview={openActions}
        width={size.width}
        removeMesageBackground
      >
        <MediaOpener messageId={message.id} onLongPress={openActions}>
          {isInPreview ? image : <MessageIcon message={message}>{image}</MessageIcon>}
        </MediaOpener>
        <MessageCaption message={message} width={size.width} onLongPress={openActions} />
      </MessageWithHeader>
    </View>
  );
});

const styles = StyleSheet.create({ image: { backgroundColor: ColorStyle.BACKGROUND_STANDARD } });
