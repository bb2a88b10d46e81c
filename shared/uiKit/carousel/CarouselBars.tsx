/*
 * Draws a bar at the top with the close button and title, and one at the bottom with caption, tool
 * and whatever else the pages put there. The contents come in through the slot hosts, so the bars
 * know nothing about them. Two things hide the bars: displayUi turning false, and translationY
 * leaving 0 while the pages are dragged down.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { Spacing } from '../theme';
import { CarouselIconButton } from './CarouselIconButton';
import { CAROUSEL_UI_BACKGROUND, CAROUSEL_UI_SHOW_HIDE_MS } from './constants';
import { ResizingGroup } from './ResizingGroup';
import type { SlotHosts } from './slots';
import { useAppearing } from './useAppearing';

const TOP_BAR_HEIGHT = 60;
const SIDE = Spacing.S8;

export type CarouselInsets = { top?: number; bottom?: number; left?: number; right?: number };

type CarouselUiProps = {
  displayUi: boolean;
  translationY: SharedValue<number>;
  hosts: SlotHosts;
  insets?: CarouselInsets;
  onClose?: () => void;
};

/** The bars above and below the pages. */
export function CarouselUi({ displayUi, translationY, hosts, insets = {}, onClose }: CarouselUiProps) {
  const { top = 0, bottom = 0, left = 0, right = 0 } = insets;
  // The height includes the padding, so the inset is added to both: with a top inset of 44 the bar
  // is 104 high and still leaves 60 for the buttons and title.
  const topInsets = {
    height: TOP_BAR_HEIGHT + top,
    paddingTop: top,
    paddingLeft: SIDE + left,
    paddingRight: SIDE + right,
  };
  // No height here: the bar is as high as its two resizing groups, and the inset only pushes them
  // up from the edge.
  const bottomInsets = { paddingBottom: Spacing.S8 + bottom, paddingLeft: left, paddingRight: right };
  const appearing = useAppearing(CAROUSEL_UI_SHOW_HIDE_MS);
  const appearingBelow = useAppearing(CAROUSEL_UI_SHOW_HIDE_MS);
  // The opacity takes its time, but the background goes at once when a drag begins and returns
  // only when translationY is exactly 0. displayUi is a plain value captured by the worklet, so it
  // has to be a dependency; the shared value is read afresh.
  const barStyle = useAnimatedStyle(() => {
    const isAtRest = translationY.get() === 0;
    return {
      opacity: withTiming(displayUi && isAtRest ? 1 : 0, { duration: CAROUSEL_UI_SHOW_HIDE_MS }),
      backgroundColor: isAtRest ? CAROUSEL_UI_BACKGROUND : 'transparent',
    };
  }, [displayUi]);
  const closeButton = <CarouselIconButton icon="x-close" accessibilityLabel="close" onPress={onClose} />;
  // Hidden bars are still mounted, only transparent. Without 'none' their buttons would go on
  // taking taps meant for the page below, and without aria-hidden a screen reader would still find
  // them.
  return (
    <Animated.View
      style={[StyleSheet.absoluteFill, appearing]}
      pointerEvents={displayUi ? 'box-none' : 'none'}
      aria-hidden={!displayUi}
    >
      <Animated.View style={[styles.top, topInsets, barStyle]}>
        {onClose && closeButton}
        {hosts.title}
        {onClose && (
          // As wide as the one on the other side, so that the title is in the middle.
          <View style={styles.twin} pointerEvents="none" aria-hidden importantForAccessibility="no-hide-descendants">
            {closeButton}
          </View>
        )}
      </Animated.View>
      <Animated.View style={[styles.bottom, bottomInsets, barStyle]}>
        <Animated.View style={[styles.foremost, appearingBelow]} pointerEvents="box-none">
          <ResizingGroup>
            {hosts.caption}
            {hosts.tool}
          </ResizingGroup>
        </Animated.View>
        <ResizingGroup>{hosts.bottom}</ResizingGroup>
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  top: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: Spacing.S8,
  },
  twin: { opacity: 0 },
  // Buttons answer touches around them too, but a slider's dot close above them is harder to hit.
  foremost: { zIndex: 1 },
  bottom: { position: 'absolute', bottom: 0, left: 0, right: 0 },
});
