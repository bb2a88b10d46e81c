import { useEffect, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { actions, selectors } from 'shared/core/modules/message';

/**
 * The messages that are selected in a room, for a dialog that acts on them. A gallery shows photos whose messages the
 * phone has never seen: it fetches them, and until they are there `isAllLoaded` is false.
 */
export function useSelectedMessages(roomId: string) {
  const dispatch = useDispatch();
  const messageIds = useSelector(selectors.selectMessageSelectionAsArray(roomId));
  const messages = useSelector(selectors.selectMessageSelectionAsMessageList(roomId));
  const isOnline = useSelector(selectIsInternetReachable);
  const isAllLoaded = messages.length === messageIds.length;

  const hasAsked = useRef(false);
  useEffect(() => {
    if (isAllLoaded || !isOnline || hasAsked.current) return;
    hasAsked.current = true;
    const loadedIds = new Set(messages.map(({ id }) => id));
    dispatch(actions.fetchUnknownMessages({ roomId, messageIds: messageIds.filter((id) => !loadedIds.has(id)) }));
  }, [dispatch, roomId, messageIds, messages, isAllLoaded, isOnline]);
  return { messages, isAllLoaded };
}
