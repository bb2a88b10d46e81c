/*
 * Shows a recording as waves with a play button and, if there is a transcription with something in
 * it, a text bubble below. The playback hook supplies progress, status and the toggle, which feed
 * the waves and the button. Both blocks share one layout, and a long press on either leads to the
 * same actions.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { getMaxWidthOfMessage, isReplyOrForward, messageStyles } from 'shared/components/message';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import { utils } from 'shared/core/modules/message';
import { isNative } from 'shared/core/runtime/isNative';
import { Icon, Preloader, Pressable, Spacing } from 'shared/uiKit';
import { MessageWithHeader } from '../quote/MessageWithHeader';
import { TextBubble } from '../text/TextBubble';
import type { MessageBodyProps } from '../types';
import { AudioWaves, useColors } from './AudioWaves';
import { useAudioPlayback } from './useAudioPlayback';

/** A voice message, and what it says in words once the back end has written it down. */
export const MessageAudio = memo(function MessageAudio({
  message,
  answer,
  onLongPress,
  sizerWidth,
}: MessageBodyProps<'audio'>) {
  const { t } = useTranslation();
  const { isReply, attachment } = message;
  // Handed to the header, the button and the transcription one by one, since a Pressable inside
  // another takes the touch and the row around it wouldn't notice the long press.
  const openActions = () => onLongPress(message);
  const isFramed = isReplyOrForward(message);
  // Needed by the button as well as by the waves, so that both keep the same background and
  // foreground.
  const colors = useColors({ isMessageReplyOrForward: isFramed, isReply });
  // Any status other than PAUSED shows the sign for pause. While loading, a spinner replaces the
  // icon, but the button can still be pressed.
  const { progress, status, toggle, isLoading } = useAudioPlayback(message);
  // Used for the player and again for the transcription, which keeps both on the same side and
  // within the same greatest width.
  const block = [
    messageStyles.messageBox,
    isReply ? messageStyles.messageBodyReply : messageStyles.messageBodyDefault,
    { maxWidth: getMaxWidthOfMessage(isNative(), sizerWidth) },
  ];
  return (
    <View>
      <View style={block}>
        <MessageWithHeader
          message={message}
          answerToMessage={answer}
          onLongPressPreview={openActions}
          withBubbleStyle={false}
          fitContent
        >
          <View style={[styles.player, !isReply && styles.ownPlayer, isFramed && styles.framedPlayer]}>
            <AudioWaves progress={progress} colors={colors} />
            <Pressable
              accessibilityLabel={t('audioRecord')}
              accessibilityHint={t(status === 'PAUSED' ? 'play' : 'pause')}
              hitSlop={4}
              style={[styles.button, { backgroundColor: colors.waveBackgroundColor }]}
              onPress={toggle}
              onLongPress={openActions}
            >
              {isLoading ? (
                <Preloader size="small" color={colors.wavesColor} />
              ) : (
                <Icon name={status === 'PAUSED' ? 'play-fill' : 'pause'} size="MINI" color={colors.wavesColor} />
              )}
            </Pressable>
          </View>
        </MessageWithHeader>
      </View>
      {attachment?.transcription && InputPartitionHelper.isNotEmpty(attachment.transcription) && (
        <View style={block}>
          <TextBubble
            isReply={isReply}
            headerText={t('transcription')}
            text={attachment.transcription}
            modifiedText={attachment.transcriptionModifiedAt && t('edited')}
            style={styles.transcription}
            hasReactions={utils.messageHasReactions(message)}
            isFontSizeLargeBody
            onLongPress={openActions}
          />
        </View>
      )}
    </View>
  );
});

/**
 * The waves come before the button in the tree, so in a left-to-right layout the button is on the
 * right. One's own messages turn the row round and have it on the left, towards the middle of the
 * screen. The button's radius of 18 is half its size of 36, which makes it a circle.
 */
const styles = StyleSheet.create({
  player: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  ownPlayer: { flexDirection: 'row-reverse' },
  framedPlayer: { paddingHorizontal: Spacing.S8, paddingBottom: Spacing.S8 },
  button: { width: 36, height: 36, borderRadius: 18, alignItems: 'center', justifyContent: 'center' },
  transcription: { marginTop: 3 },
});
