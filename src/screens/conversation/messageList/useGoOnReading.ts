import { type RefObject, useCallback } from 'react';
import { useStore } from 'react-redux';
import type { DisplayedMessage } from 'shared/core/modules/message';
import type { MessageRows } from 'shared/core/modules/messageWindow';
import { type RoomSlice, selectRoomUserHistory } from 'shared/core/modules/room';
import { useLatest } from 'shared/uiKit/hooks';
import type { BidirectionalListHandle } from './BidirectionalList';
import { findFirstUnread, findPlace, type ReadPosition, toReadPosition } from './unreadLine';

type Options = {
  roomId: string;
  rows: MessageRows;
  list: RefObject<BidirectionalListHandle<DisplayedMessage> | null>;
  showFound: (id: string) => Promise<void>;
  /** Set on the way there: it's no message like any other that was found. */
  placeSought: RefObject<ReadPosition | undefined>;
};

/** Leads to the first unread message, as when the conversation opens, unless that is before the user's eyes. */
export function useGoOnReading({ roomId, rows, list, showFound, placeSought }: Options): () => Promise<void> {
  const store = useStore<RoomSlice>();
  const latestRows = useLatest(rows);
  return useCallback(async () => {
    const position = toReadPosition(selectRoomUserHistory(roomId)(store.getState()));
    if (!position) return;
    const rows = latestRows.current;
    const { messagesToDisplay } = rows;
    const firstUnreadId = findFirstUnread(rows, position);
    const place = { ...position, id: findPlace(rows, position) ?? position.id };
    const isAboveView = (id: string) => list.current?.isAboveView(id) ?? false;
    const newestInView = list.current?.findNewestInView();
    const rowsInView = newestInView ? messagesToDisplay.slice(messagesToDisplay.indexOf(newestInView)) : [];
    const isInView = rowsInView.some(({ id }) => id === firstUnreadId);
    // Of a long one, they may be in the middle.
    if (firstUnreadId && !isAboveView(firstUnreadId) && (isInView || isAboveView(place.id))) return;
    placeSought.current = place;
    await showFound(place.id).finally(() => {
      placeSought.current = undefined;
    });
  }, [latestRows, list, placeSought, roomId, showFound, store]);
}
