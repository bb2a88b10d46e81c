/*
 * Makes the rows for answering and forwarding a message. Both are held back until the message is
 * persisted, and forwarding asks `canMessageBeForwarded` as well. Answering closes the text editor
 * and then puts the source message into the store, while forwarding begins a selection that starts
 * with this message.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { canMessageBeForwarded } from 'shared/components/message';
import type { UserMessage } from 'shared/core/domain/message';
import { actions, MessageHelper } from 'shared/core/modules/message';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useStopEditingMessageText } from '../textEditor';
import { trackOption } from './trackOption';
import type { MessageMenuItems } from './types';
import { useSelectFor } from './useSelectFor';

export function useAnswerMenuItems(roomId: string, message: UserMessage): MessageMenuItems {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const stopEditing = useStopEditingMessageText();
  return useMemo(() => {
    // The answer refers to its source by room and id alone, so the row waits for a persisted
    // message. Until then the list is empty.
    if (!MessageHelper.isPersisted(message)) return [];
    const answer = () => {
      const { id, type } = message;
      // A press sends two events: this one carries the message type and where the reply began, the
      // next counts the menu option.
      trackEvent({ eventName: 'Reply To Message', room_id: roomId, message_type: type, source: 'action_sheet' });
      trackOption(roomId, 'answer');
      // The answer is written where the editor would be.
      stopEditing();
      dispatch(actions.setReplyingSourceMessage(roomId, id));
    };
    return [{ label: t('answer'), icon: 'corner-down-left', onPress: answer }];
  }, [t, dispatch, stopEditing, roomId, message]);
}

export function useForwardMenuItems(roomId: string, message: UserMessage): MessageMenuItems {
  const { t } = useTranslation();
  const selectFor = useSelectFor(roomId, message);
  // `selectFor` keeps its identity while the room and the message id stay the same, so it doesn't
  // rebuild the row on its own.
  return useMemo(() => {
    if (!MessageHelper.isPersisted(message) || !canMessageBeForwarded(message)) return [];
    const forward = () => {
      trackOption(roomId, 'forward');
      selectFor('forward');
    };
    return [{ label: t('forwardMessage'), icon: 'corner-up-right', onPress: forward }];
  }, [t, selectFor, roomId, message]);
}
