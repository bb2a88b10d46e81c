/*
 * Puts a bordered bubble with one sentence in place of a deleted message. The sentence is built
 * from the ids in the message and the names in the store.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useMessageStyles } from 'shared/components/message';
import type { UserMessage } from 'shared/core/domain/message';
import { selectCurrentUserId, selectUsername } from 'shared/core/modules/user';
import { Color, ColorStyle, Spacing, Text } from 'shared/uiKit';

/** Stands where a message was, and says who took it away. */
export const MessageDeleted = memo(function MessageDeleted({ message }: { message: UserMessage }) {
  const { t } = useTranslation();
  const { deletedBy, senderId, isReply } = message;
  // Without deletedBy, the sender is taken to have removed it: a message from ben then reads 'Ben'
  // and the translated rest.
  const username = useSelector(selectUsername(deletedBy ?? senderId));
  // Compared with who deleted it, not with who wrote it. One's own message removed by somebody
  // else names that person.
  const isOwnDoing = useSelector(selectCurrentUserId) === deletedBy;
  const { messageStyle, textStyle } = useMessageStyles({ isReply, isFontSizeLargeBody: true });
  return (
    <View style={[messageStyle, styles.bubble]}>
      <Text style={[textStyle, styles.text]}>
        {isOwnDoing ? t('youRemovedMessage') : `${username} ${t('removedMessage')}`}
      </Text>
    </View>
  );
});

const styles = StyleSheet.create({
  bubble: {
    backgroundColor: Color.WHITE,
    borderWidth: 1,
    borderColor: ColorStyle.FONT_LOW_EMPHASIS,
    paddingVertical: Spacing.S8,
    paddingHorizontal: Spacing.S12,
  },
  text: { color: ColorStyle.FONT_MEDIUM_EMPHASIS },
});
