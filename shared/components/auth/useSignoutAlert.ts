import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { type OfflineMessageSlice, selectOfflineMessage } from 'shared/core/modules/offlineMessage';
import { UserActions } from 'shared/core/modules/user';

/** Gives the function that signs the person out once they have confirmed it. */
export function useSignoutAlert(): () => void {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const hasQueuedMessages = useSelector((state: OfflineMessageSlice) => selectOfflineMessage(state).queue.length > 0);
  return () =>
    newConfirmationAlert({
      title: t(hasQueuedMessages ? 'signOutMessageQueuedMessages' : 'signOutMessage'),
      confirmText: t('signOut'),
      onConfirm: () => dispatch(UserActions.disconnectUserCommand()),
    });
}
