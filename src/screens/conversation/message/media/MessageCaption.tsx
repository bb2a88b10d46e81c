/*
 * Draws the caption of an image or video message as a text bubble that has no bubble style of its
 * own, on a box with the picture's width and the message's background colour. The hooks come
 * before the early return, since they must run in the same order on each render.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useMessageStyles } from 'shared/components/message';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import type { UserMessage } from 'shared/core/domain/message';
import { utils } from 'shared/core/modules/message';
import { selectUsername } from 'shared/core/modules/user';
import { TextBubble } from '../text/TextBubble';

type MessageCaptionProps = {
  message: Extract<UserMessage, { type: 'image' | 'video' }>;
  /** That of the picture above it. */
  width: number;
  onLongPress: () => void;
};

/** The words that go with a photo or film, right under it. */
export function MessageCaption({ message, width, onLongPress }: MessageCaptionProps) {
  const { t } = useTranslation();
  const { isReply, attachment } = message;
  const editor = useSelector(selectUsername(attachment?.captionModifiedBy));
  const hasReactions = utils.messageHasReactions(message);
  const { messageBackgroundColor } = useMessageStyles({ isReply, hasReactions });
  // A caption may be there and still be empty, hence the second test. The width follows the list's
  // through getResizedDimensions, so it is 0 while the list's is 0.
  if (!attachment?.caption || InputPartitionHelper.isEmpty(attachment.caption) || width <= 0) return null;
  // An edit with no known editor gets the plain wording. The bubble receives this text only if
  // captionModifiedAt is set.
  const edited = attachment.captionModifiedBy ? t('modifiedBy', { username: editor }) : t('modified');
  return (
    <View style={[styles.box, { width, backgroundColor: messageBackgroundColor }]}>
      <TextBubble
        isReply={isReply}
        text={attachment.caption}
        withBubbleStyle={false}
        modifiedText={attachment.captionModifiedAt && edited}
        hasReactions={hasReactions}
        isFontSizeLargeBody
        onLongPress={onLongPress}
      />
    </View>
  );
}

// Without the overlap a line of the background may show between the two.
const styles = StyleSheet.create({ box: { marginTop: -1 } });
