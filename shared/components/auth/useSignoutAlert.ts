import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { getSendingQueue, type OfflineMessageSlice, selectOwnQueue } from 'shared/core/modules/offlineMessage';
import { UserActions, type UserSlice } from 'shared/core/modules/user';

/** Gives the function that signs the person out once they have confirmed it. */
export function useSignoutAlert(): () => void {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const hasWaitingMessages = useSelector(
    (state: OfflineMessageSlice & UserSlice) => getSendingQueue(selectOwnQueue(state)).length > 0,
  );
  return () =>
    newConfirmationAlert({
      title: t(hasWaitingMessages ? 'signOutMessageWaitingMessages' : 'signOutMessage'),
      confirmText: t('signOut'),
      onConfirm: () => dispatch(UserActions.disconnectUserCommand()),
    });
}
