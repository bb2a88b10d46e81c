import { type ComponentType, useCallback, useId, useMemo, useRef } from 'react';
import type { StyleProp, View, ViewStyle } from 'react-native';
import Animated, { useSharedValue } from 'react-native-reanimated';
import { useLatest } from '../hooks';
import { getSpacingFromSizeValue, PixelSize, type SpacingValue } from '../theme';
import { DragLayer } from './DragLayer';
import { dragging, ORDERABLE_LIST_DRAG_ITEM_TYPE, type OrderableListDragItem, useDrag } from './dragging';
import { getTransition, Handle, OrderableRow, RowContent } from './OrderableRow';
import { getDirectionFromIndexes, type OrderableRows, orderList, type Placement } from './reorder';
import { useDroppableAcceptTypes, useDropZone } from './useDropZone';

type Target = { readonly key: string; readonly placement: Placement };

type OrderableListProps<Row extends { readonly index: number }> = {
  rows: OrderableRows<Row>;
  /** Draws a row from its fields. */
  RowRenderer: ComponentType<Row>;
  /** By which lists know the rows of this one. */
  sourceType?: string;
  /** The rows of other lists that may be put down here. */
  targetType?: string | readonly string[];
  /** A row was put down beside another one. The owner moves it: the list shows what it is given. */
  onRequestReorder?: (sourceKey: string, placement: Placement, targetKey: string) => void;
  /** Another list's row was put down, beside a row or, in an empty list, beside none. */
  onExternalTypeDrop?: (itemType: string, item: OrderableListDragItem, target?: Target) => void;
  onDragStart?: () => void;
  /** Something was put down on this list. */
  onDragEnd?: () => void;
  disabled?: boolean;
  /** Rows are dragged by an icon. Otherwise they are held for a moment and go with the finger. */
  withHandle?: boolean;
  rowContainerStyle?: StyleProp<ViewStyle>;
  grow?: boolean;
  paddingTop?: SpacingValue;
  paddingBottom?: SpacingValue;
  rowGap?: SpacingValue;
  testId?: string;
};

/** The size of a row that can't be measured. */
const UNKNOWN_SIZE = { width: 100, height: 50 };

/** Rows to be put in another order by dragging them, or into another list. */
export function OrderableList<Row extends { readonly index: number }>({
  rows,
  RowRenderer,
  sourceType = 'orderable-list-row',
  targetType,
  onRequestReorder,
  onExternalTypeDrop,
  onDragStart,
  onDragEnd,
  disabled = false,
  withHandle = false,
  rowContainerStyle,
  grow = false,
  testId,
  ...spaces
}: OrderableListProps<Row>) {
  const paddingTop = getSpacingFromSizeValue(spaces.paddingTop ?? 'NONE');
  const paddingBottom = getSpacingFromSizeValue(spaces.paddingBottom ?? 'NONE');
  const rowGap = getSpacingFromSizeValue(spaces.rowGap ?? 'NONE');
  const identifier = useId();
  const list = useRef<View>(null);
  const heights = useRef(new Map<string, number>()).current;
  const travel = useSharedValue({ x: 0, y: 0 });
  const ordered = useMemo(() => orderList(rows), [rows]);

  const drag = useDrag();
  const isDragging = drag !== undefined;
  const held = drag?.item.listIdentifier === identifier ? drag.item : undefined;
  const isOver = drag?.target?.identifier === identifier;
  const hovered = isOver ? drag.target?.row : undefined;

  const latest = useLatest({ ordered, sourceType, onDragStart });
  const pickUp = useCallback(
    (key: string, row: View | null) => {
      const source = latest.current.ordered.find((candidate) => candidate.key === key);
      if (!source) return;
      latest.current.onDragStart?.();
      const box = row?.getBoundingClientRect();
      dragging.start({
        itemType: latest.current.sourceType,
        item: {
          type: ORDERABLE_LIST_DRAG_ITEM_TYPE,
          sourceKey: key,
          sourceIndex: source.computedIndex,
          listIdentifier: identifier,
          placeholderSize: box ? { width: box.width, height: box.height } : UNKNOWN_SIZE,
          data: source.data,
        },
        origin: { x: box?.left ?? 0, y: box?.top ?? 0 },
      });
    },
    [identifier, latest],
  );
  const measure = useCallback((key: string, height: number) => void heights.set(key, height), [heights]);

  useDropZone({
    identifier,
    list,
    acceptedTypes: useDroppableAcceptTypes(sourceType, targetType),
    rows: ordered,
    heights,
    paddingTop,
    rowGap,
    onDrop({ itemType, item, target }) {
      onDragEnd?.();
      const row = target?.row;
      if (item.listIdentifier !== identifier) {
        onExternalTypeDrop?.(itemType, item, row && { key: row.key, placement: row.placement });
      } else if (row) onRequestReorder?.(item.sourceKey, row.placement, row.key);
    },
  });

  const room = drag ? drag.item.placeholderSize.height + rowGap : 0;
  const lastIndex = ordered.length - 1;
  const getShift = (index: number): number => {
    const { index: hoveredIndex, placement } = hovered ?? {};
    const way = getDirectionFromIndexes(index, held?.sourceIndex, hoveredIndex, placement, lastIndex, !held);
    return way ? { up: -room, down: room }[way] : 0;
  };
  // A row of another list needs room that isn't there yet. Behind the last row it's made by lifting all of them.
  const roomBelow = isOver && !held ? room : 0;
  const isLifted = hovered?.placement === 'after' && hovered.index === lastIndex;
  const padding = {
    paddingTop: paddingTop + (isLifted ? roomBelow : 0),
    paddingBottom: paddingBottom + (isLifted ? 0 : roomBelow),
  };
  const rowProps = { RowRenderer: RowRenderer as ComponentType<object>, withHandle };
  return (
    <Animated.View
      ref={list}
      testID={testId}
      style={[
        { minHeight: PixelSize.S8, flexGrow: grow ? 1 : 0, flexShrink: grow ? 1 : 0, gap: rowGap },
        padding,
        getTransition(isDragging, 'paddingTop', 'paddingBottom'),
      ]}
    >
      {ordered.map(({ key, computedIndex, data }) => (
        <OrderableRow
          key={key}
          {...rowProps}
          rowKey={key}
          data={data}
          style={rowContainerStyle}
          disabled={disabled}
          isDragging={isDragging}
          shift={getShift(computedIndex)}
          heldHeight={key === held?.sourceKey ? (drag?.target && !isOver ? 0 : held.placeholderSize.height) : undefined}
          travel={travel}
          onPickUp={pickUp}
          onMeasured={measure}
        />
      ))}
      {held && drag && (
        <DragLayer origin={drag.origin} width={held.placeholderSize.width} travel={travel}>
          {withHandle && <Handle color="FONT_LOW_EMPHASIS" />}
          <RowContent {...rowProps} data={held.data} />
        </DragLayer>
      )}
    </Animated.View>
  );
}
