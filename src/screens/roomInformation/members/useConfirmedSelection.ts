import { useTranslation } from 'react-i18next';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import type { SelectableUser } from 'shared/components/members';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { trackEvent } from 'shared/core/runtime/analytics';

type Selection = {
  roomId?: string;
  preselectedUsers: readonly SelectableUser[];
  selectedUsers: readonly SelectableUser[];
  /** Members whom the user can't see: they stay. */
  hiddenUserIds: readonly string[];
  onSubmit: (userIds: readonly string[]) => void;
  onClose: () => void;
};

const isGuest = ({ isExternalInCurrentPool }: SelectableUser) => isExternalInCurrentPool;

/** Hands over who was chosen. Before a room gets its first guest, who can then read all of it, the user is asked. */
export function useConfirmedSelection(selection: Selection): () => void {
  const { t } = useTranslation();
  const submit = () => {
    const { roomId, preselectedUsers, selectedUsers, hiddenUserIds, onSubmit, onClose } = selection;
    const before = new Set([...hiddenUserIds, ...preselectedUsers.map(({ id }) => id)]);
    const addedGuests = selectedUsers.filter((user) => isGuest(user) && !before.has(user.id));
    const finish = () => {
      onSubmit([...hiddenUserIds, ...selectedUsers.map(({ id }) => id)]);
      onClose();
    };
    if (roomId && addedGuests.length > 0) {
      const eventName = 'Add Externals To Conversation';
      trackEvent({ eventName, room_id: roomId, added_externals_count: addedGuests.length });
    }
    if (!roomId || addedGuests.length === 0 || preselectedUsers.some(isGuest)) return finish();
    newConfirmationAlert({
      title: t('newExternalAlertTitle'),
      message: t('newExternalAlertMessage'),
      style: 'default',
      onConfirm: finish,
    });
  };
  // Without network the choice stays on the screen until there is one.
  return useEnsureOnline(submit, []);
}
