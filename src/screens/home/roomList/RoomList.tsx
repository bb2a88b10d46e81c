/*
 * Draws the rooms of the current pool as one windowed list. The filters go into useRoomCards,
 * whose pinned and other cards become rows; these are held still under a finger, and a deferred
 * copy covers the moment when they are taken away. What is left of the loading state goes to the
 * footer, which chooses between a spinner, an error and a reason for the emptiness. Scrolling runs
 * the other way: it ends the hold, recentres an open row and reports the direction to the context.
 */
import { memo, useCallback, useDeferredValue, useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { getRoomCardHeight, RoomCardConnector, RoomCardFollower, useRoomCards } from 'shared/components/roomCard';
import { useAppRoomFilters } from 'shared/components/roomFilters';
import { recenterOpenRow } from 'shared/components/swipeRow';
import { useSteadyWhileTouched, WindowedList, type WindowedListHandle } from 'shared/components/windowedList';
import { GuardHooks } from 'shared/core/modules/actor';
import { getActiveFiltersCountAndText } from 'shared/core/modules/filter';
import type { RoomCard } from 'shared/core/modules/roomCard';
import {
  ColorStyle,
  EmptyState,
  LoadingFooter,
  LoadMoreErrorFooter,
  NoResultFooter,
  NoRoomForGuestFooter,
  Spacing,
  styleObject,
} from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { ListHeader } from './ListHeader';
import { useOnScrollRoomList } from './RoomListContext';
import { buildRoomListRows, getRowKey, type RoomListRow } from './roomListRows';

/**
 * Both should keep their identity between drawings. A new function gets past the memo and makes a
 * new renderRow as well.
 */
type RoomListProps = {
  onItemPress: (roomCard: RoomCard) => void;
  onItemLongPress: (roomCard: RoomCard) => void;
};

/** Always the same element: it has nothing to draw again when the rooms change. */
const header = <ListHeader />;

type FooterProps = Pick<ReturnType<typeof useRoomCards>, 'isLoading' | 'isLoadingMore' | 'isTyping' | 'hasError'>;

function RoomListFooter({ isEmpty, ...state }: FooterProps & { isEmpty: boolean }) {
  const { filters } = useAppRoomFilters();
  const mayCreateRoom = GuardHooks.use('Room.create');
  const isNarrowed = Boolean(filters.searchText) || getActiveFiltersCountAndText(filters).activeFiltersCount > 0;
  // The order counts. An empty list that is still loading, or has failed, must not claim that
  // there are no results, so emptiness comes last.
  if (state.isLoading || state.isLoadingMore || state.isTyping) return <LoadingFooter />;
  if (state.hasError) return <LoadMoreErrorFooter />;
  if (!isEmpty) return null;
  if (isNarrowed) return <NoResultFooter />;
  // Nobody has looked for anything: they have just joined, or founded the workspace.
  return mayCreateRoom ? <EmptyState type="roomList" /> : <NoRoomForGuestFooter />;
}

/** The rooms of the current pool: the pinned ones, then those in which something has happened last. */
export const RoomList = memo(function RoomList({ onItemPress, onItemLongPress }: RoomListProps) {
  const { poolId, filters } = useAppRoomFilters();
  const { pinnedRoomCards, otherRoomCards, loadMore, ...state } = useRoomCards({ poolId, filters });
  const { isLoading } = state;
  // While a first page loads there are no rows, even if cards are at hand, so rooms found by
  // earlier filters don't pass for results. Loading a further page sets isLoadingMore instead and
  // leaves the rows alone.
  const rows = useMemo(
    () => (isLoading ? [] : buildRoomListRows(pinnedRoomCards, otherRoomCards)),
    [isLoading, pinnedRoomCards, otherRoomCards],
  );
  const [steadyRows, touches] = useSteadyWhileTouched(rows);
  // The question for other rooms leaves before the old ones are taken away, which takes a while.
  const earlierRows = useDeferredValue(steadyRows);
  // Say 40 rows become none after a change of filters. The urgent drawing still has 40 in
  // earlierRows and shows those; the deferred one follows with none and empties the list. New rows
  // that arrive aren't held back, because steadyRows is then no longer empty.
  const areRowsLeaving = steadyRows.length === 0 && earlierRows.length > 0;

  const list = useRef<WindowedListHandle<RoomListRow>>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other filters are another list
  useEffect(() => list.current?.scrollToTop(), [filters]);

  const fontScale = useFontScale();
  // The list relies on these heights, so they have to agree with what renderRow draws. Cards grow
  // with the font scale of the phone; the band doesn't.
  const heightOf = useCallback(
    ({ kind }: RoomListRow) => (kind === 'room' ? getRoomCardHeight(fontScale) : Spacing.S8),
    [fontScale],
  );
  const noteDirection = useOnScrollRoomList();
  const openRoom = useCallback(
    (roomCard: RoomCard) => {
      // A row that was swiped aside goes back to its place, or it would still be open on return.
      recenterOpenRow();
      onItemPress(roomCard);
    },
    [onItemPress],
  );
  const renderRow = useCallback(
    (row: RoomListRow) => {
      if (row.kind === 'band') return <View style={styles.band} />;
      return (
        <>
          <RoomCardConnector roomCard={row.roomCard} onPress={openRoom} onLongPress={onItemLongPress} />
          {row.isFollowedAlone && <RoomCardFollower roomId={row.roomCard.roomId} />}
          {!row.isLastOfSection && <View style={styles.line} />}
        </>
      );
    },
    [openRoom, onItemLongPress],
  );
  // Rows on their way out take no touches: a press would open a room that the new filters may
  // exclude.
  return (
    <View style={styles.area} pointerEvents={areRowsLeaving ? 'none' : 'auto'} {...touches}>
      <WindowedList
        ref={list}
        nativeID="rooms-list"
        rows={areRowsLeaving ? earlierRows : steadyRows}
        keyOf={getRowKey}
        heightOf={heightOf}
        renderRow={renderRow}
        header={header}
        footer={<RoomListFooter {...state} isEmpty={rows.length === 0} />}
        onNearEnd={loadMore}
        onScroll={(event) => {
          // A finger that scrolls isn't pressing, so the hold ends here. Otherwise new rows would
          // wait until it lifts or the hold runs out.
          touches.onTouchCancel();
          recenterOpenRow();
          noteDirection(event);
        }}
        contentContainerStyle={styles.content}
      />
    </View>
  );
});

/**
 * The line between rooms lies over the card in absolute position, so it adds nothing to the height
 * that heightOf gives.
 */
const styles = StyleSheet.create({
  area: { flex: 1 },
  // The last room can be scrolled out from under the button that floats over the list.
  content: { paddingBottom: Spacing.S128 },
  band: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  line: {
    ...styleObject.borderBottom,
    position: 'absolute',
    bottom: 0,
    left: Spacing.S72,
    right: 0,
    pointerEvents: 'none',
  },
});
