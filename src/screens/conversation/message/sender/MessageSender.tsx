/*
 * Draws the sender's badge and name as one pressable row. All it takes from the message is the
 * sender's id; name, colour and role are looked up in the store by that id, so the row follows
 * later changes to the user. A press records an analytics event and then opens the contact sheet.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { UserContactInfoSheet } from 'shared/components/userContactInfoSheet';
import type { Message } from 'shared/core/domain/message';
import { getUserPoolRole, UserPoolRole } from 'shared/core/domain/roles';
import { selectIsUserComing, selectUser, selectUsername } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Pressable, Spacing, Text } from 'shared/uiKit';
import { UserBadge } from './UserBadge';

type MessageSenderProps = {
  /** The pool in which the sender's role counts. */
  poolId?: string;
  message: Pick<Message, 'senderId'>;
};

/** Who wrote the message. A press tells how to reach them. */
export function MessageSender({ poolId, message: { senderId } }: MessageSenderProps) {
  const { t } = useTranslation();
  const user = useSelector(selectUser(senderId));
  const username = useSelector(selectUsername(senderId));
  const isComing = useSelector(selectIsUserComing(senderId));
  // Both the badge and the outsider suffix hang on this role. `user` can be undefined here, which
  // is why the colours below have fallbacks.
  const userRole = getUserPoolRole(user, poolId);
  const sheet = UserContactInfoSheet.useOrphan({ userId: senderId });
  const openSheet = () => {
    trackEvent({ eventName: 'Click On User Name', from: 'chat' });
    sheet.open();
  };
  // An outsider for whom `isComing` holds is shown by name alone. The suffix is nested in the
  // name's Text, so it shares the limit of two lines.
  return (
    <Pressable hitSlop={8} onPress={openSheet} style={styles.row}>
      <UserBadge userRole={userRole} badgeColor={user?.usernameColor} />
      <Text
        size="SMALL"
        weight="medium"
        color={user?.usernameColor ?? 'FONT_MEDIUM_EMPHASIS'}
        numberOfLines={2}
        style={styles.name}
      >
        {username}
        {userRole === UserPoolRole.OUTSIDER && !isComing && <Text weight="light">{` (${t('outsider')})`}</Text>}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', marginBottom: Spacing.S4 },
  name: { flexShrink: 1 },
});
