import { memo, useCallback, useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { RoomCardConnector, type RoomCardHandlers, useRoomCards } from 'shared/components/roomCard';
import { recenterOpenRow } from 'shared/components/swipeRow';
import { WindowedList, type WindowedListHandle } from 'shared/components/windowedList';
import { ColorStyle, LoadingFooter, LoadMoreErrorFooter, NoResultFooter, Spacing, styleObject } from 'shared/uiKit';
import { useOnScrollRoomList } from './RoomListContext';
import { buildRoomListRows, getRowHeight, getRowKey, type RoomListRow } from './roomListRows';
import { useAppRoomFilters } from './useAppRoomFilters';
import { useSteadyWhileTouched } from './useSteadyWhileTouched';

type RoomListProps = { onItemPress: RoomCardHandlers['onPress']; onItemLongPress?: RoomCardHandlers['onLongPress'] };

type FooterProps = Pick<ReturnType<typeof useRoomCards>, 'isLoading' | 'isLoadingMore' | 'isTyping' | 'hasError'>;

function RoomListFooter({ isEmpty, ...state }: FooterProps & { isEmpty: boolean }) {
  if (state.isLoading || state.isLoadingMore || state.isTyping) return <LoadingFooter />;
  if (state.hasError) return <LoadMoreErrorFooter />;
  return isEmpty && <NoResultFooter />;
}

/** The rooms of the current pool: the pinned ones, then those in which something has happened last. */
export const RoomList = memo(function RoomList({ onItemPress, onItemLongPress }: RoomListProps) {
  const { poolId, filters } = useAppRoomFilters();
  const { pinnedRoomCards, otherRoomCards, loadMore, ...state } = useRoomCards({ poolId, filters });
  const { isLoading } = state;
  const rows = useMemo(
    () => (isLoading ? [] : buildRoomListRows(pinnedRoomCards, otherRoomCards)),
    [isLoading, pinnedRoomCards, otherRoomCards],
  );
  const [steadyRows, touchProps] = useSteadyWhileTouched(rows);

  const list = useRef<WindowedListHandle>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other filters are another list
  useEffect(() => list.current?.scrollToTop(), [filters]);

  const noteDirection = useOnScrollRoomList();
  const renderRow = useCallback(
    (row: RoomListRow) => {
      if (row.kind === 'band') return <View style={styles.band} />;
      return (
        <>
          <RoomCardConnector roomCard={row.roomCard} onPress={onItemPress} onLongPress={onItemLongPress} />
          {!row.isLastOfSection && <View style={styles.line} />}
        </>
      );
    },
    [onItemPress, onItemLongPress],
  );
  return (
    <View style={styles.area} {...touchProps}>
      <WindowedList
        ref={list}
        nativeID="rooms-list"
        rows={steadyRows}
        keyOf={getRowKey}
        heightOf={getRowHeight}
        renderRow={renderRow}
        footer={<RoomListFooter {...state} isEmpty={rows.length === 0} />}
        onNearEnd={loadMore}
        onScroll={(event) => {
          touchProps.onTouchCancel();
          recenterOpenRow();
          noteDirection(event);
        }}
        contentContainerStyle={styles.content}
      />
    </View>
  );
});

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
