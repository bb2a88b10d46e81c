import { FlashList, type FlashListRef, type ListRenderItemInfo } from '@shopify/flash-list';
import {
  type ReactElement,
  type Ref,
  useCallback,
  useEffect,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
} from 'react';
import { StyleSheet, View } from 'react-native';
import type { ScrollInfo } from 'shared/core/modules/messageWindow';
import { ListCell, Spacing } from 'shared/uiKit';
import { dismissNativeKeyboard, useLatest } from 'shared/uiKit/hooks';
import { scrollsUpAndDown } from 'shared/uiKit/phone/scrollsUpAndDown';
import { listenToDrags, type ScrollEvent } from './drags';
import { rowOrder } from './rowOrder';
import { AT_END, usePosition } from './usePosition';

export const CONSIDER_NEAR_BOTTOM_OF_LIST = 300;
/** A list that was let go moves on for a while. */
const SETTLE_MS = 500;
/** Nobody waits longer for a scroll, whatever became of it. */
const LONGEST_SCROLL_MS = 1000;
/** The room of the loader. It's always there, so that nothing moves when the last page takes the loader's place. */
const EARLIER_EDGE_HEIGHT = 68;

const BEGINNING = 'beginning';

const SPACE_AT_END = Spacing.S8;

/** Where a row comes to rest in the view. */
export type ScrollAnchor = 'start' | 'center' | 'end';
const viewPositions = { start: 0, center: 0.5, end: 1 } as const;

/**
 * What stands at the start has been read. Of a long row only the end stays, so that one sees what follows it: all of that,
 * if the view has room for it.
 */
function getReadPart(anchor: ScrollAnchor, rowHeight: number, heightAfter: number, viewHeight: number): number {
  if (anchor !== 'start') return 0;
  const missing = heightAfter <= viewHeight ? rowHeight + heightAfter + SPACE_AT_END - viewHeight : 0;
  return Math.max(0, missing, rowHeight - viewHeight / 2);
}

/** The promises are kept once the list has arrived, and never broken. */
export type BidirectionalListHandle<Item> = {
  /** With `alreadyDisplayed` false, others are about to take the place of all items: the list begins anew with them. */
  scrollToBottomOfList(alreadyDisplayed?: boolean): Promise<void>;
  scrollToElement(id: string, animated: boolean, alreadyDisplayed: boolean, anchor: ScrollAnchor): Promise<void>;
  /** Or on its way there. */
  isNearBottomOfList(): boolean;
  isOnWayToBottom(): boolean;
  /** Whether all that comes after the item can be seen together. */
  doesFitAfter(id: string): boolean;
  /** Whether nothing of the item can be seen any more, and one has to go back for it. */
  isAboveView(id: string): boolean;
  /** The newest item that can be read to its end. */
  findNewestInView(): Item | undefined;
};

type BidirectionalListProps<Item> = {
  handle: Ref<BidirectionalListHandle<Item>>;
  /** Newest first. */
  items: readonly Item[];
  /** Another function draws all rows again. */
  renderItem: (item: Item) => ReactElement;
  getRenderKeyFromItem: (item: Item) => string;
  getItemType: (item: Item) => string;
  /** Of several, the newest one counts. */
  isItemWithId: (id: string) => (item: Item) => boolean;
  /** Shows beyond the oldest item that there may be more. */
  earlierEdgeComponent?: ReactElement;
  /** Stands above the very first item of all. */
  beginning?: ReactElement;
  laterEdgeComponent?: ReactElement;
  /** Of a hand, not of the list itself. */
  onScroll: (info: ScrollInfo) => void;
  /** Takes the distance from the newest end, whenever it may be another. */
  onMove: (distance: number) => void;
  /** Takes the distance from the newest end. */
  onScrollEndDrag?: (distance: number) => void;
};

/** A list that goes away in the middle of a scroll never says that it has arrived. */
const arrive = (scroll: Promise<void> | void): Promise<void> =>
  Promise.race([scroll, new Promise<void>((resolve) => setTimeout(resolve, LONGEST_SCROLL_MS))]);

/** Where the view begins, as the layouts of the rows count. */
const getTop = <Row,>(list: FlashListRef<Row> | null): number =>
  list ? list.getAbsoluteLastScrollOffset() - list.getFirstItemOffset() : 0;

/** The items that the list shows from its first drawing on, and where it begins among them. */
type Opening = { readonly count: number; readonly id?: string; readonly anchor: ScrollAnchor; onArrival?: () => void };

/**
 * A long list that grows at both ends while what one reads stays where it is. It begins at its newest end, or at a given
 * item.
 */
export function BidirectionalList<Item extends object>(props: BidirectionalListProps<Item>) {
  const { handle, items, renderItem, beginning, earlierEdgeComponent, laterEdgeComponent } = props;
  const { getRenderKeyFromItem, getItemType, isItemWithId, onMove } = props;
  type Row = Item | typeof BEGINNING;

  const list = useRef<FlashListRef<Row>>(null);
  /** Another part of the items is another list: jumping there means beginning there. */
  const [opening, setOpening] = useState<Opening>({ count: 0, anchor: 'end' });

  const hasBeginning = beginning !== undefined;
  const rows = useMemo((): readonly Row[] => {
    const oldestFirst = [...items].reverse();
    return hasBeginning ? [BEGINNING, ...oldestFirst] : oldestFirst;
  }, [items, hasBeginning]);
  const findRow = (id: string) => {
    const isSought = isItemWithId(id);
    return rows.findLastIndex((row) => row !== BEGINNING && isSought(row));
  };

  const isDragging = useRef(false);
  const newestKey = items[0] && getRenderKeyFromItem(items[0]);
  const position = usePosition(list, newestKey, (distance) => {
    onMove(distance);
    if (isDragging.current) props.onScroll(position.getScrollInfo());
  });
  const settling = useRef<ReturnType<typeof setTimeout>>(undefined);
  const getHeightAfter = (index: number): number => {
    const [row, last] = [index, rows.length - 1].map((at) => list.current?.getLayout(at));
    return row && last ? last.y + last.height - row.y - row.height : 0;
  };
  /** Photos far below the view are only guessed before they are drawn, and by far too low: nothing follows from that. */
  const getMeasuredHeightAfter = (index: number): number => {
    const isMeasured = rows.every((_, at) => at <= index || list.current?.getLayout(at)?.isHeightMeasured);
    return isMeasured ? getHeightAfter(index) : Number.POSITIVE_INFINITY;
  };
  const start = opening.id === undefined ? -1 : findRow(opening.id);
  const getViewHeight = () => list.current?.getWindowSize().height ?? 0;
  /** From the top of the row at which the list begins to that of the view. At its end, that of its last row is in sight. */
  const getStartOffset = (viewHeight = getViewHeight()): number => {
    if (start < 0) {
      const lastHeight = list.current?.getLayout(rows.length - 1)?.height ?? 0;
      return Math.max(0, lastHeight + SPACE_AT_END - viewHeight);
    }
    const height = list.current?.getLayout(start)?.height ?? 0;
    const space = Math.max(0, viewHeight - height) * viewPositions[opening.anchor];
    return getReadPart(opening.anchor, height, getMeasuredHeightAfter(start), viewHeight) - space;
  };
  /** The lower edge stays where it was when the list opened, also above a keyboard. */
  const showStart = (heightAtOpening: number) => {
    const row = list.current?.getLayout(start);
    const offset = (row?.y ?? 0) + getStartOffset(heightAtOpening) + heightAtOpening - getViewHeight();
    if (row) list.current?.scrollToOffset({ offset, animated: false, skipFirstItemOffset: false });
  };
  const latest = useLatest({ ...props, rows, findRow, getHeightAfter, getMeasuredHeightAfter, showStart });

  const begin = useCallback(
    (id: string | undefined, anchor: ScrollAnchor) => {
      position.restart(id === undefined);
      const arrival = new Promise<void>((onArrival) =>
        setOpening(({ count }) => ({ count: count + 1, id, anchor, onArrival })),
      );
      return arrive(arrival);
    },
    [position],
  );
  useImperativeHandle(
    handle,
    () => ({
      scrollToBottomOfList: (alreadyDisplayed = true) =>
        alreadyDisplayed ? arrive(position.goToEnd()) : begin(undefined, 'end'),
      scrollToElement(id, animated, alreadyDisplayed, anchor) {
        if (!alreadyDisplayed) return begin(id, anchor);
        const scroll = () => {
          const { findRow, getMeasuredHeightAfter } = latest.current;
          const index = findRow(id);
          const { contentHeight } = position.getScrollInfo();
          const height = list.current?.getLayout(index)?.height ?? 0;
          const viewOffset = getReadPart(anchor, height, getMeasuredHeightAfter(index), contentHeight);
          const viewPosition = viewPositions[anchor];
          return list.current?.scrollToIndex({ index, animated, viewPosition, viewOffset });
        };
        return arrive(position.leaveEnd(scroll)).then(position.look);
      },
      isOnWayToBottom: position.isOnWayToEnd,
      isNearBottomOfList: () => position.isOnWayToEnd() || position.getDistance() < CONSIDER_NEAR_BOTTOM_OF_LIST,
      doesFitAfter(id) {
        const { findRow, getHeightAfter } = latest.current;
        return getHeightAfter(findRow(id)) <= position.getScrollInfo().contentHeight;
      },
      isAboveView(id) {
        const flashList = list.current;
        const row = flashList?.getLayout(latest.current.findRow(id));
        return row !== undefined && row.y + row.height <= getTop(flashList);
      },
      findNewestInView() {
        const { rows } = latest.current;
        const flashList = list.current;
        if (!flashList?.getLayout(0)) return undefined;
        const end = getTop(flashList) + position.getScrollInfo().contentHeight;
        for (let index = flashList.computeVisibleIndices().endIndex; index >= 0; index -= 1) {
          const layout = flashList.getLayout(index);
          const row = rows[index];
          if (layout && layout.y + layout.height <= end + AT_END) return row === BEGINNING ? undefined : row;
        }
        return undefined;
      },
    }),
    [begin, latest, position],
  );

  const handleScroll = ({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }: ScrollEvent) => {
    position.follow({
      contentHeight: layoutMeasurement.height,
      scrollHeight: contentSize.height,
      scroll: contentOffset.y,
    });
    settle();
  };
  const dragProps = useMemo(
    () =>
      listenToDrags({
        onBeginDrag() {
          // Where a drag begins tells which way it goes, also when the first that is heard of it is its end.
          if (!isDragging.current) latest.current.onScroll(position.getScrollInfo());
          isDragging.current = true;
          position.stop();
          dismissNativeKeyboard();
        },
        onEndDrag: () => latest.current.onScrollEndDrag?.(position.getDistance()),
      }),
    [latest, position],
  );

  const renderRow = useCallback(
    ({ item }: ListRenderItemInfo<Row>) => (
      <View {...rowOrder.rowProps}>{item === BEGINNING ? beginning : renderItem(item)}</View>
    ),
    [renderItem, beginning],
  );

  const area = useRef<View>(null);
  const settle = useCallback(() => {
    clearTimeout(settling.current);
    settling.current = setTimeout(() => {
      isDragging.current = false;
      rowOrder.sortRows(area.current);
    }, SETTLE_MS);
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other rows come in another order
  useEffect(settle, [settle, rows]);
  const [placed, setPlaced] = useState<Opening>();
  /**
   * While the list measures its first rows, it guesses anew how high those above the start are, and moves the start, but
   * nothing after it: that would stand above the start, and the list end there.
   */
  const placeRowsAfterStart = () => {
    if (start < 0 || placed === opening) return;
    let row = list.current?.getLayout(start);
    for (let index = start + 1; row; index += 1) {
      const next = list.current?.getLayout(index);
      if (next) next.y = row.y + row.height;
      row = next;
    }
    // Draws them there before anybody sees them.
    setPlaced(opening);
  };
  const handleLoad = () => {
    const isAtStart = start >= 0 && !isDragging.current;
    const viewHeight = getViewHeight();
    position.open(isAtStart ? () => latest.current.showStart(viewHeight) : undefined);
    opening.onArrival?.();
  };
  return (
    <View
      ref={area}
      style={styles.area}
      onLayout={position.onAreaLayout}
      onTouchStart={position.onTouchStart}
      onTouchEnd={position.onTouchEnd}
      onTouchCancel={position.onTouchEnd}
    >
      {rows.length === 0 ? (
        <View style={styles.empty}>{laterEdgeComponent}</View>
      ) : (
        <FlashList
          key={opening.count}
          ref={list}
          data={rows}
          renderItem={renderRow}
          keyExtractor={(row) => (row === BEGINNING ? BEGINNING : getRenderKeyFromItem(row))}
          getItemType={(row) => (row === BEGINNING ? BEGINNING : getItemType(row))}
          CellRendererComponent={ListCell}
          ListHeaderComponent={<View style={styles.earlierEdge}>{earlierEdgeComponent}</View>}
          ListFooterComponent={laterEdgeComponent}
          overrideProps={scrollerProps}
          contentContainerStyle={styles.content}
          maintainVisibleContentPosition={{ startRenderingFromBottom: true }}
          initialScrollIndex={start < 0 ? undefined : start}
          initialScrollIndexParams={{
            // Read when the rows have been measured.
            get viewOffset() {
              return getStartOffset();
            },
          }}
          onCommitLayoutEffect={placeRowsAfterStart}
          onLoad={handleLoad}
          onScroll={handleScroll}
          onMomentumScrollEnd={handleScroll}
          scrollEventThrottle={1}
          onContentSizeChange={position.onContentSizeChange}
          keyboardShouldPersistTaps="handled"
          {...dragProps}
        />
      )}
    </View>
  );
}

/**
 * The list's own style would go to the view around what scrolls, where a browser doesn't look for it. Whoever scrolls by
 * keys sees no frame around all messages.
 */
const scrollerProps = { style: { ...scrollsUpAndDown, outlineStyle: 'solid', outlineWidth: 0 } as const };

const styles = StyleSheet.create({
  area: { flex: 1 },
  content: { paddingBottom: SPACE_AT_END },
  empty: { flex: 1, justifyContent: 'flex-end' },
  earlierEdge: { height: EARLIER_EDGE_HEIGHT },
});
