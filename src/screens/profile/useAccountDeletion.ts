import { identity } from 'platform/identity';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { Api } from 'shared/core/backend/api';
import { untilAnswered } from 'shared/core/backend/untilAnswered';
import { showError } from 'shared/core/modules/alert';
import { describeFailure } from 'shared/core/modules/apiCalls';
import { UserActions } from 'shared/core/modules/user';

/** Whoever asks for a new token with a deleted account is signed out. */
async function findDeleted(): Promise<true | undefined> {
  await identity.getToken({ forceRenewal: true }).catch(() => {});
  return identity.currentIdentity() ? undefined : true;
}

/** Deletes the signed-in user's account once they have confirmed it. */
export function useAccountDeletion() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [isDeleting, setDeleting] = useState(false);

  const deleteAccount = async () => {
    setDeleting(true);
    try {
      await untilAnswered<unknown>(() => Api.deleteMe(), findDeleted);
    } catch (error) {
      // The answer got lost, and the account is gone: nobody is signed in with it any more.
      if (!identity.currentIdentity()) return;
      console.error('Cannot delete the account', error);
      dispatch(showError({ title: t('internalError'), message: describeFailure(t, error) }));
      return;
    } finally {
      setDeleting(false);
    }
    dispatch(UserActions.disconnectUserCommand());
  };
  const askToDelete = () =>
    newConfirmationAlert({
      title: t('deleteMe.title'),
      message: t('deleteMe.message'),
      confirmText: t('deleteMe.confirm'),
      onConfirm: deleteAccount,
    });
  return { isDeleting, askToDelete };
}
