/*
 * Offers three choices on a message: two that send the same report and one that blocks the sender
 * after a confirmation. A report goes to the back end through `untilReached` and ends in a success
 * alert, while a block goes through the store. The parent holds the open state, which is read here
 * and never changed.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { Api } from 'shared/core/backend/api';
import { untilReached } from 'shared/core/backend/untilReached';
import type { UserMessage } from 'shared/core/domain/message';
import { showSuccess } from 'shared/core/modules/alert';
import { UserActions } from 'shared/core/modules/user';
import { LegacyActionSheet } from 'shared/uiKit';

type ModerationActionSheetProps = { roomId: string; message: UserMessage; open: boolean; onClose: () => void };

/** For what somebody else has written and should not have. */
export function ModerationActionSheet({ roomId, message, open, onClose }: ModerationActionSheetProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { id: messageId, senderId: userId } = message;
  // The alert waits for the call to resolve, so it is never shown for a report that was rejected.
  // The rejection is caught here, which lets the options start `report` with `void` and leave its
  // promise alone.
  const report = async () => {
    try {
      await untilReached(() => Api.reportViolatingMessage({ roomId, messageId }));
      dispatch(showSuccess({ title: t('moderation.sent') }));
    } catch (error) {
      console.error('Cannot report a message', error);
    }
  };
  const block = () =>
    newConfirmationAlert({
      title: t('moderation.blockAuthor'),
      message: t('moderation.blockAuthorAlert'),
      confirmText: t('moderation.block'),
      // Runs from the confirmation and not from the row itself. The `void` drops what `dispatch`
      // returns, so the callback gives back nothing.
      onConfirm: () => void dispatch(UserActions.blockUser({ userId })),
    });
  return (
    <LegacyActionSheet
      open={open}
      onClose={onClose}
      options={[
        { label: t('moderation.reportMessage'), onPress: () => void report() },
        // Whoever reads the report sees who wrote the message.
        { label: t('moderation.reportAuthor'), onPress: () => void report() },
        { label: t('moderation.blockAuthor'), onPress: block },
      ]}
    />
  );
}
