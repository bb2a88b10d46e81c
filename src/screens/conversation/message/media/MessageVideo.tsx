import { VideoView } from 'platform/videoView';
import { memo, useCallback, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLocalPathFromFilePath } from 'shared/components/fileRows';
import { messageStyles, useMessageStyles } from 'shared/components/message';
import { utils } from 'shared/core/modules/message';
import { getVideoMedia } from 'shared/core/runtime/helpers';
import { Color, ColorStyle, Icon, Preloader } from 'shared/uiKit';
import { MessageWithHeader } from '../quote/MessageWithHeader';
import type { MessageBodyProps } from '../types';
import { MediaOpener } from './MediaOpener';
import { MessageCaption } from './MessageCaption';
import { getResizedDimensions } from './mediaSize';

const unknownSize = { width: 0, height: 0 };

/** A film at its first picture. It plays where it has the whole screen. */
export const MessageVideo = memo(function MessageVideo({
  message,
  answer,
  onLongPress,
  sizerWidth,
}: MessageBodyProps<'video'>) {
  const openActions = useCallback(() => onLongPress(message), [onLongPress, message]);
  const { isReply, attachment } = message;
  const path = useLocalPathFromFilePath(attachment && getVideoMedia(attachment).downloadUrl);
  const { textColor } = useMessageStyles({ isReply, hasReactions: utils.messageHasReactions(message) });
  const size = useMemo(() => getResizedDimensions(unknownSize, sizerWidth), [sizerWidth]);
  return (
    <View
      style={[messageStyles.messageBox, isReply ? messageStyles.messageBodyReply : messageStyles.messageBodyDefault]}
    >
      <MessageWithHeader
        message={message}
        answerToMessage={answer}
        onLongPressPreview={openActions}
        fitContent
        removeMesageBackground={path !== undefined}
      >
        <MediaOpener messageId={message.id} onLongPress={openActions}>
          <View style={[styles.box, size, path !== undefined && styles.behindPicture]}>
            {path ? (
              <>
                <VideoView uri={path} contentFit="cover" style={StyleSheet.absoluteFill} />
                <View style={styles.badge}>
                  <Icon name="play-fill" color="FONT_LOW_EMPHASIS" />
                </View>
              </>
            ) : (
              <Preloader size={28} color={textColor} />
            )}
          </View>
        </MediaOpener>
        <MessageCaption message={message} width={size.width} onLongPress={openActions} />
      </MessageWithHeader>
    </View>
  );
});

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  // All there is to see of a film that this phone can't read.
  behindPicture: { backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  badge: {
    width: 60,
    height: 60,
    borderRadius: 30,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Color.GREY_ANTIFLASH,
  },
});
