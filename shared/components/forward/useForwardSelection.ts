/*
 * Prepares the chosen messages of a room for forwarding and dispatches the forward itself. On the
 * way it compares the chosen ids with the messages that are loaded, and requests the missing ones,
 * since captions can only be known from loaded messages. Callers get forwardTo and a flag that
 * stays set from the first forward on.
 */
import { useEffect, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { actions, selectors } from 'shared/core/modules/message';
import { selectRoomIsExternal } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useBooleanState } from 'shared/uiKit/hooks';

/** Sends the chosen messages of a room on, once. */
export function useForwardSelection(roomId: string) {
  const dispatch = useDispatch();
  const messageIds = useSelector(selectors.selectMessageSelectionAsArray(roomId));
  const messages = useSelector(selectors.selectMessageSelectionAsMessageList(roomId));
  const isExternal = useSelector(selectRoomIsExternal(roomId));
  const isOnline = useSelector(selectIsInternetReachable);
  // With five ids chosen and three messages loaded this is false, and the effect below asks for
  // the other two.
  const isAllLoaded = messages.length === messageIds.length;

  // A gallery shows photos whose messages the phone has never seen, nor their captions.
  const hasAsked = useRef(false);
  // Being offline leaves hasAsked untouched, so the request goes out once the connection is back.
  // It is set before the dispatch, because messages that arrive run the effect again and would
  // otherwise cause a second request while some are still missing.
  useEffect(() => {
    if (isAllLoaded || !isOnline || hasAsked.current) return;
    hasAsked.current = true;
    const loadedIds = new Set(messages.map(({ id }) => id));
    dispatch(actions.fetchUnknownMessages({ roomId, messageIds: messageIds.filter((id) => !loadedIds.has(id)) }));
  }, [dispatch, roomId, messageIds, messages, isAllLoaded, isOnline]);

  // Nothing here resets the flag, not even a failed forward. Another attempt needs the component
  // to be mounted anew.
  const [isForwarding, begin] = useBooleanState();
  /** Captions that nobody could be asked about stay where they are. */
  function forwardTo(destRoomId: string, preserveCaptions = !isAllLoaded): void {
    // If preserveCaptions is left out, it follows from what is loaded at that time: true while
    // messages are missing, false once all are there.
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
