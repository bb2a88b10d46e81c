import { type ReactNode, type Ref, useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { useDismissal, useMeshContextSetup, useUpdate } from '../hooks';
import { touchClaims } from '../phone/touchClaims';
import { usePortalKey } from '../portal';
import { Color } from '../theme';
import { type CarouselInsets, CarouselUi } from './CarouselBars';
import { CarouselContext, Page } from './CarouselContext';
import { CarouselPages } from './CarouselPages';
import { useWidthMeasurer } from './measurers';
import { createSlots } from './slots';
import { useAppearing } from './useAppearing';
import { useDrag } from './useDrag';
import { type CarouselHandle, useFocus } from './useFocus';

const DISTANCE_TO_TRANSPARENT_ON_DISMISS = 300;
const PAGES_FADE_MS = 500;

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
}: OpenCarouselProps<Item> & { width: number }) {
  const carouselId = `carousel-${usePortalKey()}`;
  const [{ slots, hosts }] = useState(() => createSlots(carouselId));
  const [displayUi, setDisplayUi] = useState(!disableUi);
  const count = items.length;
  // Counted in pages, so that a turned phone, whose pages have another width, shows the same one.
  const position = useSharedValue(initialIndex);
  const translationY = useSharedValue(0);
  const { gesture, jumpTo } = useDrag({ position, translationY, width, lastPage: count - 1, onClose });
  const focused = useFocus({ position, items, keyExtractor, jumpTo, handle, onFocusedChange });
  const context = useMeshContextSetup({ focused, displayUi, Page, ...slots });

  const toggleUi = useCallback(() => {
    if (!disableUi) setDisplayUi((isShown) => !isShown);
  }, [disableUi]);
  useUpdate(() => {
    if (count === 0) onClose?.();
  }, [count]);
  useDismissal(onClose !== undefined, () => onClose?.());

  const backdropStyle = useAnimatedStyle(() => ({
    opacity: Math.max(0, 1 - translationY.get() / DISTANCE_TO_TRANSPARENT_ON_DISMISS),
  }));
  const appearing = useAppearing(PAGES_FADE_MS);
  const pagesStyle = useAnimatedStyle(
    () => ({ transform: [{ translateX: -position.get() * width }, { translateY: translationY.get() }] }),
    [width],
  );
  return (
    <CarouselContext value={context}>
      <Animated.View style={[StyleSheet.absoluteFill, styles.black, backdropStyle]} pointerEvents="none" />
      <GestureDetector gesture={gesture}>
        <Animated.View ref={touchClaims.area} style={[StyleSheet.absoluteFill, styles.window, appearing]}>
          <Animated.View style={[StyleSheet.absoluteFill, pagesStyle]}>
            <CarouselPages
              items={items}
              focused={focused}
              width={width}
              keyExtractor={keyExtractor}
              renderItem={renderItem}
              onPress={toggleUi}
            />
          </Animated.View>
        </Animated.View>
      </GestureDetector>
      {!disableUi && (
        <CarouselUi displayUi={displayUi} translationY={translationY} hosts={hosts} insets={insets} onClose={onClose} />
      )}
    </CarouselContext>
  );
}

/** Pages are as wide as the box around them, which is only known once it's there. */
function CarouselWidthProvider<Item>({ initialIndex = 0, ...props }: OpenCarouselProps<Item>) {
  const [width, onLayout] = useWidthMeasurer(-1);
  const isMeasured = width > -1;
  return (
    <View style={[styles.box, !isMeasured && styles.black]} pointerEvents="box-none" onLayout={onLayout}>
      {isMeasured && <OpenCarousel {...props} width={width} initialIndex={Math.max(0, initialIndex)} />}
    </View>
  );
}

/** Photos and videos, one to a page, over the whole screen. A tap hides the bars, a flick downwards closes it all. */
export const Carousel = <Item,>({ open, ...props }: OpenCarouselProps<Item> & { open: boolean }) =>
  open ? <CarouselWidthProvider {...props} /> : null;

const styles = StyleSheet.create({
  box: { flexGrow: 1 },
  window: { overflow: 'hidden' },
  black: { backgroundColor: Color.BLACK },
});
