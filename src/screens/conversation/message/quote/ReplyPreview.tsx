/*
 * Quotes the answered message with its author, a summary and a small picture, in one of two roles.
 * In the composer it is a plain view, with a close button if onClose is given. In a bubble it is
 * pressable: a press asks the list handle from the context to scroll to the message and highlights
 * it on arrival, and a failed scroll brings up a notice instead.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useDispatch } from 'react-redux';
import { MessageListContext } from 'shared/components/messageListContext';
import type { UserMessage } from 'shared/core/domain/message';
import { showInfo } from 'shared/core/modules/alert';
import { MessageHelper } from 'shared/core/modules/message';
import { Button, Color, ColorStyle, Preloader, Pressable, Radius } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { useIsSlow } from '../../useIsSlow';
import { InformationPreview } from './InformationPreview';
import { MediaPreview } from './MediaPreview';

type ReplyPreviewProps = {
  /** The message that is answered. */
  message: UserMessage;
  onLongPress?: () => void;
  /** Whether somebody else wrote the answer: it says where the preview stands. */
  isReply?: boolean;
  /** Above the field in which the answer is being written. */
  isPreview?: boolean;
  onClose?: (nothing: null) => void;
  style?: StyleProp<ViewStyle>;
};

/** A small quote of the message that another one answers. A press leads to it. */
export function ReplyPreview({
  message,
  onLongPress,
  isReply = true,
  isPreview = false,
  onClose,
  style,
}: ReplyPreviewProps) {
  const { t } = useTranslation();
  // Picks just the two fields that a press needs from the shared context.
  const { messageListHandle, highlightMessage } = useMeshContext(MessageListContext, (fields) => ({
    messageListHandle: fields.messageListHandle,
    highlightMessage: fields.highlightMessage,
  }));

  const dispatch = useDispatch();
  const [isComing, setComing] = useState(false);
  // The spinner hangs on this value and not on isComing itself.
  const isSlow = useIsSlow(isComing);
  // The order matters: the highlight waits for the scroll, so that it falls on a message already
  // in view.
  const showMessage = async () => {
    setComing(true);
    try {
      // With no list attached there is nothing to wait for, and the code goes on to the highlight.
      await messageListHandle.current?.scrollToMessage(message.id);
    } catch (error) {
      // What isn't on the phone can't be shown without network.
      console.error(error);
      dispatch(showInfo({ title: t('offlineDefaultTitle'), message: t('offlineDefaultMessage') }));
      // The finally block still runs before this return takes effect, so isComing is cleared, and
      // the highlight is skipped.
      return;
    } finally {
      setComing(false);
    }
    highlightMessage(message.id);
  };
  // The composer goes first, because isReply defaults to true there as well. That default also
  // gives it the dark letters that its light background needs.
  const place = isPreview ? styles.inComposer : isReply ? styles.inBubbleOfOthers : styles.inOwnBubble;
  const content = (
    <>
      <InformationPreview message={message} isReply={isReply} isPreview={isPreview} />
      {!MessageHelper.isDeleted(message) && <MediaPreview message={message} />}
      {onClose && (
        <Button
          icon="x-close"
          accessibilityLabel={t('close')}
          variant="QUATERNARY"
          size="SMALL"
          contentColor="FONT_HIGH_EMPHASIS"
          style={styles.closeButton}
          onPress={() => onClose(null)}
        />
      )}
    </>
  );
  // No press handlers here: onLongPress has no effect in the composer.
  if (isPreview) return <View style={[styles.container, place, style]}>{content}</View>;
  return (
    <Pressable
      accessibilityLabel={t('seeMessage')}
      style={dimmedWhilePressed([styles.container, place, style], 0.6)}
      onPress={showMessage}
      onLongPress={onLongPress}
    >
      {content}
      {isSlow && <Preloader size="small" color={isReply ? 'ACTION_CTA' : 'WHITE'} />}
    </Pressable>
  );
}

/**
 * In a bubble the top corner of 2 is on the left for others and on the right for one's own, as in
 * the column of MessageWithHeader.
 */
const styles = StyleSheet.create({
  container: { flexDirection: 'row', alignItems: 'center', borderRadius: Radius.MEDIUM, padding: 8, gap: 8 },
  inComposer: { backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  inOwnBubble: { backgroundColor: ColorStyle.ACTION_CTA, borderTopRightRadius: 2 },
  inBubbleOfOthers: { backgroundColor: Color.WHITE, borderTopLeftRadius: 2 },
  closeButton: { flexShrink: 0 },
});
