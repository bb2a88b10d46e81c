import { type ReactNode, type Ref, useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { useAndroidBackHandler, useMeshContextSetup, useUpdate } from '../hooks';
import { touchClaims } from '../phone/touchClaims';
import { usePortalKey } from '../portal';
import { Color } from '../theme';
import { type CarouselInsets, CarouselUi } from './CarouselBars';
import { CarouselContext, Page } from './CarouselContext';
import { CarouselList } from './CarouselList';
import { useLayoutMeasurer } from './measurers';
import { createSlots } from './slots';
import { useAppearing } from './useAppearing';
import { useDismissal } from './useDismissal';
import { type CarouselHandle, useFocus } from './useFocus';

const DISTANCE_TO_TRANSPARENT_ON_DISMISS = 300;
const LIST_FADE_MS = 500;

type OpenCarouselProps<Item> = {
  items: readonly Item[];
  keyExtractor: (item: Item) => string;
  renderItem: (page: { item: Item; index: number }) => ReactNode;
  /** Lets the owner turn the pages. */
  handle?: Ref<CarouselHandle>;
  /** The first page where it's negative: that of an item which wasn't found. */
  initialIndex?: number;
  /** What the bars have to keep clear of. */
  insets?: CarouselInsets;
  /** Asks the owner to close. Without it the carousel can't be closed from inside. */
  onClose?: () => void;
  onFocusedChange?: (index: number) => void;
  /** Pages without bars. */
  disableUi?: boolean;
};

function OpenCarousel<Item>({
  items,
  keyExtractor,
  renderItem,
  handle,
  initialIndex = 0,
  insets,
  onClose,
  onFocusedChange,
  disableUi = false,
  width,
  height,
}: OpenCarouselProps<Item> & { width: number; height: number }) {
  const carouselId = `carousel-${usePortalKey()}`;
  const [{ slots, hosts }] = useState(() => createSlots(carouselId));
  const [displayUi, setDisplayUi] = useState(!disableUi);
  const count = items.length;
  const { listRef, focused, onScroll } = useFocus<Item>({ count, width, initialIndex, handle, onFocusedChange });
  const context = useMeshContextSetup({ focused, displayUi, Page, ...slots });

  const toggleUi = useCallback(() => {
    if (!disableUi) setDisplayUi((isShown) => !isShown);
  }, [disableUi]);
  useUpdate(() => {
    if (count === 0) onClose?.();
  }, [count]);
  useAndroidBackHandler(
    onClose &&
      (() => {
        onClose();
        return true;
      }),
  );

  const translationY = useSharedValue(0);
  const dismissal = useDismissal(translationY, onClose);
  const backdropStyle = useAnimatedStyle(() => ({
    opacity: Math.max(0, 1 - translationY.get() / DISTANCE_TO_TRANSPARENT_ON_DISMISS),
  }));
  const appearing = useAppearing(LIST_FADE_MS);
  const listStyle = useAnimatedStyle(() => ({ transform: [{ translateY: translationY.get() }] }));
  return (
    <CarouselContext value={context}>
      <Animated.View style={[StyleSheet.absoluteFill, styles.black, backdropStyle]} pointerEvents="none" />
      <GestureDetector gesture={dismissal} touchAction="pan-x">
        <Animated.View ref={touchClaims.area} style={[StyleSheet.absoluteFill, listStyle, appearing]}>
          <CarouselList
            listRef={listRef}
            items={items}
            width={width}
            height={height}
            initialIndex={initialIndex}
            keyExtractor={keyExtractor}
            renderItem={renderItem}
            onScroll={onScroll}
            onPress={toggleUi}
          />
        </Animated.View>
      </GestureDetector>
      {!disableUi && (
        <CarouselUi displayUi={displayUi} translationY={translationY} hosts={hosts} insets={insets} onClose={onClose} />
      )}
    </CarouselContext>
  );
}

/** Pages are as large as the box around them, which is only known once it's there. */
function CarouselWidthProvider<Item>({ initialIndex = 0, ...props }: OpenCarouselProps<Item>) {
  const [{ width, height }, onLayout] = useLayoutMeasurer();
  const isMeasured = width > 0;
  return (
    <View style={[styles.box, !isMeasured && styles.black]} pointerEvents="box-none" onLayout={onLayout}>
      {isMeasured && <OpenCarousel {...props} width={width} height={height} initialIndex={Math.max(0, initialIndex)} />}
    </View>
  );
}

/** Photos and videos, one to a page, over the whole screen. A tap hides the bars, a flick downwards closes it all. */
export const Carousel = <Item,>({ open, ...props }: OpenCarouselProps<Item> & { open: boolean }) =>
  open ? <CarouselWidthProvider {...props} /> : null;

const styles = StyleSheet.create({
  box: { flexGrow: 1 },
  black: { backgroundColor: Color.BLACK },
});
