import { useId, useMemo } from 'react';
import { useSelector } from 'react-redux';
import { useRoomCards } from 'shared/components/roomCard';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import type { RoomFilters } from 'shared/core/modules/filter';
import { type RoomCard, RoomCardUtils, selectAllRoomCards } from 'shared/core/modules/roomCard';

type SelectableRooms = {
  poolId: string | undefined;
  chosenFilters: Omit<RoomFilters, 'searchText'>;
  searchText: string;
  hiddenRoomIds: readonly string[];
};

const lastEventOf = ({ lastEventAt }: RoomCard) => lastEventAt?.getTime() ?? 0;

/** The user's rooms in the workspace: the pinned ones, then those in which something has happened last. */
export function useSelectableRooms({ poolId, chosenFilters, searchText, hiddenRoomIds }: SelectableRooms) {
  const filters = useMemo(() => ({ ...chosenFilters, searchText }), [chosenFilters, searchText]);
  // Another selection may wait under this one, where people look for something else.
  const filterIdPrefix = `roomSelection${useId()}`;
  const { pinnedRoomCards, otherRoomCards, loadMore, ...state } = useRoomCards({ poolId, filters, filterIdPrefix });
  const isOnline = useSelector(selectIsInternetReachable);
  const knownRoomCards = useSelector(selectAllRoomCards);
  const roomCards = useMemo(() => {
    // Further pages only come from the back end. Other lists may have brought their rooms before.
    const others = isOnline
      ? otherRoomCards
      : Object.values(knownRoomCards)
          .filter((roomCard) => roomCard.poolId === poolId)
          .filter(RoomCardUtils.filter({ filters, pinned: false }))
          .sort((one, other) => lastEventOf(other) - lastEventOf(one));
    return [...pinnedRoomCards, ...others].filter(({ roomId }) => !hiddenRoomIds.includes(roomId));
  }, [pinnedRoomCards, otherRoomCards, isOnline, knownRoomCards, filters, poolId, hiddenRoomIds]);
  return {
    roomCards,
    loadMore,
    isLoading: isOnline && (state.isLoading || state.isLoadingMore || state.isTyping),
    /** There may be more rooms than these. */
    hasError: !isOnline || state.hasError,
  };
}
