/*
 * Stacks the author's name over a short form of the message, beside a coloured bar on the left.
 * Two flags steer it apart from each other: isReply picks the colours, and isPreview picks the
 * wording. The content itself is left to MessageSummary, unless the message is deleted.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { UserMessage } from 'shared/core/domain/message';
import { MessageHelper } from 'shared/core/modules/message';
import { selectCurrentUserId, selectUsername } from 'shared/core/modules/user';
import { Color, ColorStyle, Spacing, Text } from 'shared/uiKit';
import { MessageSummary } from './MessageSummary';

type InformationPreviewProps = {
  message: UserMessage;
  /** On a light background. */
  isReply: boolean;
  /**
   * Puts "answer to" before the name and lets a video be called by its file's name.
   */
  isPreview: boolean;
};

/** Who wrote the answered message, and what in short. */
export function InformationPreview({ message, isReply, isPreview }: InformationPreviewProps) {
  const { t } = useTranslation();
  const username = useSelector(selectUsername(message.senderId));
  const isOwn = useSelector(selectCurrentUserId) === message.senderId;
  // The user's own message reads "you" even with isPreview, so the prefix goes only before
  // somebody else's name.
  const author = isOwn ? t('you') : isPreview ? `${t('answerTo')} ${username}` : username;
  const bodyStyle = isReply ? styles.bodyOnLight : styles.onDark;
  return (
    <View style={[styles.box, { borderLeftColor: isReply ? Color.BLACK : Color.WHITE }]}>
      <Text size="SMALL" weight="bold" numberOfLines={2} style={isReply ? undefined : styles.onDark}>
        {author}
      </Text>
      {MessageHelper.isDeleted(message) ? (
        <Text size="MEDIUM" style={bodyStyle}>
          {t('removedReplyMessage')}
        </Text>
      ) : (
        <MessageSummary
          message={message}
          dark={isReply}
          textStyle={bodyStyle}
          numberOfLines={2}
          withFilename={isPreview}
        />
      )}
    </View>
  );
}

/**
 * The box takes the room that the row has left and gives way first, since the picture beside it
 * doesn't shrink.
 */
const styles = StyleSheet.create({
  box: { flexGrow: 1, flexShrink: 1, borderLeftWidth: 2, paddingLeft: Spacing.S8, gap: 2 },
  onDark: { color: Color.WHITE },
  bodyOnLight: { color: ColorStyle.FONT_MEDIUM_EMPHASIS },
});
