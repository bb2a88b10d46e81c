import { useDispatch, useSelector } from 'react-redux';
import { useSelectedMessages } from 'shared/components/message';
import { actions } from 'shared/core/modules/message';
import { selectRoomIsExternal } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useBooleanState } from 'shared/uiKit/hooks';

/** Sends the chosen messages of a room on, once. */
export function useForwardSelection(roomId: string) {
  const dispatch = useDispatch();
  const { messages, isAllLoaded } = useSelectedMessages(roomId);
  const isExternal = useSelector(selectRoomIsExternal(roomId));

  const [isForwarding, begin] = useBooleanState();
  /** Captions that nobody could be asked about stay where they are. */
  function forwardTo(destRoomId: string, preserveCaptions = !isAllLoaded): void {
    if (isForwarding) return;
    begin();
    trackEvent({
      eventName: 'Forward Messages',
      room_id: roomId,
      is_shared: isExternal,
      message_count: messages.length,
      target_room_id: destRoomId,
    });
    dispatch(actions.forwardMessageSelection({ roomId, destRoomId, preserveCaptions }));
  }
  return { forwardTo, isForwarding };
}
