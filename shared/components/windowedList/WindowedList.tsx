import { device } from 'platform/device';
import {
  type ComponentType,
  memo,
  type ReactNode,
  type Ref,
  useCallback,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  type ScrollViewProps,
  StyleSheet,
  View,
} from 'react-native';
import { useLatest } from 'shared/uiKit/hooks';
import { dismissKeyboardOnDrag } from 'shared/uiKit/phone/dragDismissal';
import { scrollsUpAndDown } from 'shared/uiKit/phone/scrollsUpAndDown';
import { findRows, findShift, type Placed, type Placement, placeRows } from './placement';

/** The drawn part moves by such steps: a frame then has a row or two to draw, and not a dozen. */
const STEP = 150;
/** Until the height of the view is known. */
const FIRST_DRAWN = 800;
/** Somebody this near to the top wants to see what comes in there. */
const AT_TOP = 40;
/** Farther down than any list reaches. */
const BEYOND = 1_000_000;

export type WindowedListHandle<Row = unknown> = {
  scrollToTop(isAnimated?: boolean): void;
  /** At once, by so many pixels. */
  scrollBy(distance: number): void;
  /** The row that shows so many pixels below the upper edge of the view, with its top measured from there. */
  findRowAt(distance: number): Placed<Row> | undefined;
};

type WindowedListProps<Row> = Pick<
  ScrollViewProps,
  'nativeID' | 'onScroll' | 'contentContainerStyle' | 'scrollEnabled'
> & {
  ref?: Ref<WindowedListHandle<Row>>;
  rows: readonly Row[];
  keyOf: (row: Row) => string;
  /** In pixels. Nothing is measured, so it has to be right. */
  heightOf: (row: Row) => number;
  /** Another function draws all rows again. */
  renderRow: (row: Row) => ReactNode;
  header?: ReactNode;
  footer?: ReactNode;
  /** Called whenever less than another view's height is left, also again and again. */
  onNearEnd?: () => void;
  /** In place of the platform's own. */
  ScrollComponent?: ComponentType<ScrollViewProps & { ref?: Ref<ScrollView> }>;
};

/**
 * A long list of rows that change places, such as rooms that move up with every message. The rows' heights are known,
 * so it can tell where each one is without drawing it: only those around the view exist, a row that moves stays the
 * same row, and what somebody looks at stays where it is.
 */
export function WindowedList<Row>(props: WindowedListProps<Row>) {
  const { ref, rows, keyOf, heightOf, renderRow, header, footer, onNearEnd, onScroll, ...others } = props;
  const { ScrollComponent = ScrollView, ...scrollProps } = others;
  const scroller = useRef<ScrollView>(null);
  /** In pixels: how far it is scrolled, how much of it shows, and where the rows begin below the header. */
  const view = useRef({ scroll: 0, height: 0, start: 0 });
  const [drawn, setDrawn] = useState({ from: 0, to: FIRST_DRAWN });

  const placement = useMemo(() => placeRows(rows, keyOf, heightOf), [rows, keyOf, heightOf]);
  const drift = useDrift(placement, view.current);
  useLayoutEffect(() => {
    if (drift.last === 0) return;
    // The rows may move again before the list has told that it was scrolled.
    view.current.scroll += drift.last;
    if (device.isBrowser) scroller.current?.scrollTo({ y: view.current.scroll, animated: false });
  }, [drift]);

  const latest = useLatest({ onNearEnd, placement });
  const lookAround = useCallback(() => {
    const { scroll, height, start } = view.current;
    const top = scroll - start;
    // As much again is drawn above and below.
    const from = Math.floor((top - height) / STEP) * STEP;
    // Whoever waits for an empty list to fill gets the rows in view first, and those below them right after.
    const isEmpty = latest.current.placement.height === 0;
    const to = isEmpty ? top + height : Math.ceil((top + 2 * height) / STEP) * STEP;
    setDrawn((before) => (before.from === from && before.to === to ? before : { from, to }));
    if (height > 0 && top + 2 * height >= latest.current.placement.height) latest.current.onNearEnd?.();
  }, [latest]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the end may have come nearer
  useEffect(lookAround, [lookAround, placement]);

  const handleScroll = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement } = event.nativeEvent;
    // A browser's last word of a scroll may come when another screen hides the list already, which then seems to be at its top.
    if (layoutMeasurement.height === 0) return;
    view.current.scroll = contentOffset.y;
    lookAround();
    onScroll?.(event);
  };
  useImperativeHandle(
    ref,
    () => ({
      scrollToTop: (isAnimated = false) => scroller.current?.scrollTo({ y: 0, animated: isAnimated }),
      scrollBy: (distance) =>
        scroller.current?.scrollTo({ y: Math.max(0, view.current.scroll + distance), animated: false }),
      findRowAt(distance) {
        const above = view.current.scroll - view.current.start;
        const from = above + distance;
        const [placed] = findRows(latest.current.placement, { from, to: from + 1 });
        return placed && { ...placed, top: placed.top - above };
      },
    }),
    [latest],
  );
  return (
    <ScrollComponent
      style={scrollsUpAndDown}
      {...scrollProps}
      ref={scroller}
      onScroll={handleScroll}
      scrollEventThrottle={1}
      onLayout={({ nativeEvent }) => {
        view.current.height = nativeEvent.layout.height;
        lookAround();
      }}
      maintainVisibleContentPosition={device.isBrowser ? undefined : keepAnchor}
      keyboardShouldPersistTaps="handled"
      {...dismissKeyboardOnDrag}
    >
      {!device.isBrowser && <View style={[styles.anchor, { top: BEYOND + drift.total }]} />}
      {header}
      <View
        style={{ height: placement.height }}
        onLayout={({ nativeEvent }) => {
          view.current.start = nativeEvent.layout.y;
        }}
      >
        {findRows(placement, drawn).map(({ row, key, top, height }) => (
          <WindowedRow key={key} row={row} top={top} height={height} renderRow={renderRow as RenderRow} />
        ))}
      </View>
      {footer}
    </ScrollComponent>
  );
}

/**
 * A phone keeps the first of the list's parts that isn't above the view in its place, which is always the anchor: as far
 * as that moves, the phone scrolls, in the very frame in which the rows move.
 */
const keepAnchor = { minIndexForVisible: 0 };

type Drift = { readonly last: number; readonly total: number };

/** How far the rows in view have moved with the last change, and with all changes. */
function useDrift<Row>(placement: Placement<Row>, view: { scroll: number; height: number; start: number }): Drift {
  const known = useRef<{ placement: Placement<Row>; drift: Drift }>({ placement, drift: { last: 0, total: 0 } });
  const { placement: before, drift } = known.current;
  if (before !== placement) {
    const from = view.scroll - view.start;
    const last = view.scroll > AT_TOP ? findShift(before, placement, { from, to: from + view.height }) : 0;
    known.current = { placement, drift: { last, total: drift.total + last } };
  }
  return known.current.drift;
}

type RenderRow = (row: unknown) => ReactNode;
type WindowedRowProps = { row: unknown; top: number; height: number; renderRow: RenderRow };

const WindowedRow = memo(function WindowedRow({ row, top, height, renderRow }: WindowedRowProps) {
  return <View style={[styles.row, { top, height }]}>{renderRow(row)}</View>;
});

const styles = StyleSheet.create({
  anchor: { position: 'absolute', height: 0 },
  row: { position: 'absolute', left: 0, right: 0 },
});
