/*
 * Gives the callback that reports a reaction to analytics and then dispatches it. Both happen
 * inside what `useEnsureOnline` wraps, so a reaction that it holds back isn't counted either.
 */
import { useDispatch, useSelector } from 'react-redux';
import type { UserMessage } from 'shared/core/domain/message';
import { actions } from 'shared/core/modules/message';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { selectRoomIsExternal } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { trackOption } from './items/trackOption';

/** Puts the user's emoji on the message, or takes it away if it's there already. */
export function useReact(roomId: string, { id: messageId, type }: UserMessage): (emoji: string) => void {
  const dispatch = useDispatch();
  const isShared = useSelector(selectRoomIsExternal(roomId));
  return useEnsureOnline(
    (emoji: string) => {
      const reaction = { room_id: roomId, is_shared: isShared, message_type: type, reaction: emoji };
      trackEvent({ eventName: 'React To Message', ...reaction });
      trackOption(roomId, 'react');
      // Nothing here looks at the reactions already there. Whether the emoji is added or removed
      // is settled by whatever handles the action.
      dispatch(actions.reactToMessage({ emoji, roomId, messageId }));
    },
    [dispatch, roomId, messageId],
  );
}
