/*
 * Words the question before a sign-out by what the store still holds, and dispatches the sign-out
 * on confirmation. The state is read when the returned function is called, not while rendering, so
 * the wording fits that moment and the component needn't render again whenever a queue changes.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useStore } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { selectHasUnstoredWork } from 'shared/components/unstoredWork';
import { type MemorySlice, selectHasUntold } from 'shared/core/modules/memory';
import { getSendingQueue, type OfflineMessageSlice, selectOwnQueue } from 'shared/core/modules/offlineMessage';
import { selectIsPreparing, type UploadSlice } from 'shared/core/modules/upload';
import { UserActions, type UserSlice } from 'shared/core/modules/user';
import { offlineReduxBundle } from 'shared/core/offline/offlineReduxBundle';
import type { OfflineSlice } from 'shared/core/offline/offlineState';

/**
 * The offline slice is optional, so this also has to work with a store that lacks it.
 */
type State = MemorySlice & OfflineMessageSlice & UploadSlice & UserSlice & Partial<OfflineSlice>;

/** The question says what waits for the network, and whether it outlives the app. */
function selectQuestion(state: State) {
  // The order ranks the cases: unstored work comes before waiting messages, and these before
  // waiting changes. Somebody with both a message and a correction waiting is asked about the
  // message.
  if (selectHasUnstoredWork(state)) return 'signOutMessageQueuedMessages';
  const hasMessages = getSendingQueue(selectOwnQueue(state)).length > 0 || selectIsPreparing(state);
  if (hasMessages) return 'signOutMessageWaitingMessages';
  const hasChanges = selectHasUntold(state) || offlineReduxBundle.selectIsWaiting(state);
  return hasChanges ? 'signOutMessageWaitingChanges' : 'signOutMessage';
}

/** Gives the function that signs the person out once they have confirmed it. */
export function useSignoutAlert(): () => void {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const store = useStore<State>();
  return () =>
    newConfirmationAlert({
      title: t(selectQuestion(store.getState())),
      confirmText: t('signOut'),
      onConfirm: () => dispatch(UserActions.disconnectUserCommand()),
    });
}
