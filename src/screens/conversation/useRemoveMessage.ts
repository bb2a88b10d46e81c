/*
 * Returns a callback that picks the way of removal by the state a message has when it is called. A
 * message that isn't persisted is deleted locally; a persisted one has to pass the guard and a
 * confirmation alert before the request is dispatched.
 */
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useStore } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import type { UserMessage } from 'shared/core/domain/message';
import { Guard } from 'shared/core/modules/actor';
import { MessageHelper, utils } from 'shared/core/modules/message';
import type { MessageDataSlice } from 'shared/core/modules/messageData';
import { removeMessageRequest } from 'shared/core/modules/room';
import { deleteOptimisticMessage } from 'shared/core/modules/sending';
import { findCurrentMessage } from './findCurrentMessage';

/** Takes a message away for everybody, once that was confirmed. What waits to be sent goes without a question. */
export function useRemoveMessage({ roomId }: { roomId: string }): (message: UserMessage) => void {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { getState } = useStore<MessageDataSlice>();
  const checkDeletion = Guard.useGuard('Message.delete');
  return useCallback(
    (chosen) => {
      // The store is read at the call without subscribing to it, and the checks below go by the
      // message found there, not by `chosen`.
      const message = findCurrentMessage(getState(), roomId, chosen);
      // A message without an optimisticId is deleted under its own id.
      const { id: messageId, optimisticId = messageId, sendingStatus } = message;
      // Everybody gets it. Taken off this screen, it would come back in a moment.
      if (sendingStatus === 'optimistic') return;
      if (!MessageHelper.isPersisted(message)) {
        dispatch(deleteOptimisticMessage({ roomId, optimisticId }));
        return;
      }
      // Asked before the alert opens, so nobody confirms a removal that is then refused.
      if (!checkDeletion(message)[0]) {
        utils.openMessageRemovalAgeLimitationAlert();
        return;
      }
      newConfirmationAlert({
        title: t('removeMessageAlertTitle'),
        message: t('removeMessageAlertContent'),
        confirmText: t('del'),
        onConfirm: () => void dispatch(removeMessageRequest({ messageId })),
      });
    },
    [t, dispatch, getState, roomId, checkDeletion],
  );
}
