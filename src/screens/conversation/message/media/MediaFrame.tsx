import { type ReactNode, useCallback } from 'react';
import { View } from 'react-native';
import { messageStyles } from 'shared/components/message';
import { MessageWithHeader } from '../quote/MessageWithHeader';
import type { MessageBodyProps } from '../types';
import { MediaOpener } from './MediaOpener';
import { MessageCaption } from './MessageCaption';

type MediaFrameProps = Omit<MessageBodyProps<'image' | 'video'>, 'roomId' | 'sizerWidth'> & {
  /** Of the photo or film in it. */
  width: number;
  /** There is something to see in place of the bubble. */
  isLoaded?: boolean;
  children: ReactNode;
};

/** A photo or film between what it answers and the words that came with it. A press shows it as large as the screen. */
export function MediaFrame({ message, answer, onLongPress, width, isLoaded = true, children }: MediaFrameProps) {
  const openActions = useCallback(() => onLongPress(message), [onLongPress, message]);
  return (
    <View
      style={[
        messageStyles.messageBox,
        message.isReply ? messageStyles.messageBodyReply : messageStyles.messageBodyDefault,
      ]}
    >
      <MessageWithHeader
        message={message}
        answerToMessage={answer}
        onLongPressPreview={openActions}
        width={width}
        removeMesageBackground={isLoaded}
      >
        <MediaOpener messageId={message.id} onLongPress={openActions}>
          {children}
        </MediaOpener>
        <MessageCaption message={message} width={width} onLongPress={openActions} />
      </MessageWithHeader>
    </View>
  );
}
