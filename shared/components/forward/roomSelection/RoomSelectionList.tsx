/*
 * Turns room cards into items of the shared selection list and decides what stands in its place
 * when there are none. The items pass through useSteadyWhileTouched first, whose touch handlers
 * sit on the surrounding view. The selection itself belongs to the caller, who gets changes
 * through setSelected.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSteadyWhileTouched } from 'shared/components/windowedList';
import type { RoomCard } from 'shared/core/modules/roomCard';
import {
  LoadingFooter,
  LoadMoreErrorFooter,
  NoResultFooter,
  type SelectionListItem,
  ZSelectionList,
} from 'shared/uiKit';
import { SimpleRoomCard } from './SimpleRoomCard';

type RoomSelectionListProps = {
  roomCards: readonly RoomCard[];
  searchText: string;
  selected: readonly string[];
  setSelected: (roomIds: readonly string[]) => void;
  isMultiple: boolean;
  minSelection?: number;
  isLoadingMore: boolean;
  hasError: boolean;
  onEndReached: () => void;
};

/**
 * Defined outside the component, so that the list gets the same function on each render. The cast
 * holds because the items below carry their room card as value.
 */
const renderRoom = ({ value }: SelectionListItem) => <SimpleRoomCard roomCard={value as RoomCard} />;

/** The rooms to choose from. Where only one can be chosen, a tap on another one moves the choice. */
export function RoomSelectionList({ roomCards, isLoadingMore, hasError, ...list }: RoomSelectionListProps) {
  const items = useMemo(
    () => roomCards.map((value) => ({ identifier: value.roomId, label: value.title, value })),
    [roomCards],
  );
  // What follows has to read steadyItems and not items, the test for emptiness included, or the
  // placeholder and the rows could disagree. Scrolling also calls the touch cancel handler, as a
  // finger that scrolls isn't choosing a row.
  const [steadyItems, touches] = useSteadyWhileTouched(items);
  if (steadyItems.length === 0) {
    // Loading is tested before the error and the empty result, so nobody reads that there are no
    // rooms while some may still arrive.
    if (isLoadingMore) return <LoadingFooter />;
    return hasError ? <LoadMoreErrorFooter /> : <NoResultFooter />;
  }
  return (
    <View style={styles.area} {...touches}>
      <ZSelectionList
        {...list}
        items={steadyItems}
        selectAll
        renderItem={renderRoom}
        isLoadingMore={isLoadingMore}
        hasError={hasError}
        onScroll={touches.onTouchCancel}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
      />
    </View>
  );
}

const styles = StyleSheet.create({ area: { flex: 1 } });
