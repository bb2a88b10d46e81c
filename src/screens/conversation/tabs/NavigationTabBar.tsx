/*
 * Draws the row of tabs above the pages, with a marker that slides behind the titles while the
 * pages are swiped. The marker and the size of the titles are interpolated from the shared
 * position, which counts in tabs (0.5 is halfway between the first two), so they follow the finger
 * without a React render. Colour, weight and the selected state do need a render, so the same
 * position is also rounded to an index kept in state. The tabs must be in the order of the
 * navigator's routes, since a press finds its route by index.
 */
import type { MaterialTopTabBarProps } from '@react-navigation/material-top-tabs';
import { type Ref, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Animated, StyleSheet, View } from 'react-native';
import { NetworkBanner } from 'shared/components/networkBanner';
import { useRegisterPagePosition } from 'shared/components/pagePosition';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ColorStyle, Icon, PixelSize, Pressable, Spacing, styleObject, Text } from 'shared/uiKit';
import { dismissNativeKeyboard } from 'shared/uiKit/hooks';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import type { ConversationTab } from './types';

const INSET = 8;
const INDICATOR_HEIGHT = 36;
/**
 * 36 + 8 = 44: the inset is added once, because the bar has padding below the tabs but none above.
 */
export const TAB_BAR_HEIGHT = INDICATOR_HEIGHT + INSET;

type Position = MaterialTopTabBarProps['position'];

type NavigationTabProps = {
  position: Position;
  idx: number;
  count: number;
  highlightedIdx: number;
  tab: ConversationTab;
  jumpTo: () => void;
  disabled: boolean;
  hasIcon: boolean;
  ref?: Ref<View>;
};

/** In units of the text's size: an icon beside a title would cut it in a narrower tab. */
const LEAST_WIDTH_WITH_ICON = 75;

/** The range from the first tab to the last, with one value for each tab and one for halfway to the next. */
const alternate = (count: number, atTab: number, between: number) => {
  // Three tabs give 5 points: inputs 0, 0.5, 1, 1.5, 2 and outputs atTab, between, atTab, between,
  // atTab. One tab would give a single point, but an interpolation needs at least two.
  const length = Math.max(2, 2 * count - 1);
  return {
    inputRange: Array.from({ length }, (_, step) => step / 2),
    outputRange: Array.from({ length }, (_, step) => (step % 2 === 0 ? atTab : between)),
  };
};

export function NavigationTab({
  position,
  idx,
  count,
  highlightedIdx,
  tab,
  jumpTo,
  disabled,
  hasIcon,
  ref,
}: NavigationTabProps) {
  const { t } = useTranslation();
  const isHighlighted = idx === highlightedIdx;
  // An enlarged title has no room left to grow into.
  const grown = useFontScale() > 1 ? 1 : 1.1;
  // Peaks at this tab and falls to 1 at its neighbours. For the second of three tabs the outputs
  // are 1, 1.1, 1, so halfway through a swipe to it the title stands at 1.05.
  const scale = position.interpolate({
    inputRange: Array.from({ length: Math.max(2, count) }, (_, at) => at),
    outputRange: Array.from({ length: Math.max(2, count) }, (_, at) => (at === idx ? grown : 1)),
  });
  const press = () => {
    dismissNativeKeyboard();
    jumpTo();
    trackEvent({ eventName: tab.pressEvent });
  };
  return (
    <Pressable
      ref={ref}
      accessibilityLabel={tab.name}
      accessibilityRole="tab"
      aria-selected={isHighlighted}
      disabled={disabled}
      hitSlop={INSET / 2}
      onPress={press}
      style={[styles.tab, disabled && styles.disabled]}
    >
      {hasIcon && <Icon name={tab.icon} size="MEDIUM" color="GREEN_LAGOON" />}
      <Animated.View style={[styles.title, { transform: [{ scale }] }]}>
        <Text
          numberOfLines={1}
          weight={isHighlighted ? 'medium' : 'regular'}
          color={isHighlighted ? 'ACTION_CTA' : 'FONT_HIGH_EMPHASIS'}
        >
          {t(tab.title)}
        </Text>
      </Animated.View>
    </Pressable>
  );
}

/** The tutorial points at the folder. */
function FolderTab(props: NavigationTabProps) {
  return <NavigationTab {...props} ref={useRegisterPagePosition('FolderTab')} />;
}

/** Follows a swipe before it has ended. */
function useHighlightedIndex(position: Position, count: number, index: number): number {
  // Holds for the first render, until the effect below puts in the real index. With three tabs it
  // is the middle one, 1.
  const [highlighted, setHighlighted] = useState(() => Math.floor(count / 2));
  useEffect(() => setHighlighted(index), [index]);
  // Rounds to the nearest tab: 0.49 gives 0 and 0.5 gives 1. A swipe that is given up leaves the
  // index as it was, so it's this listener that takes the highlight back. Setting the same number
  // again changes nothing, so the many steps of a swipe cost few renders.
  useEffect(() => {
    const node = position as Animated.Value;
    const listener = node.addListener(({ value }) => setHighlighted(Math.floor(value + 0.5)));
    return () => node.removeListener(listener);
  }, [position]);
  return highlighted;
}

type NavigationTabBarProps = Pick<MaterialTopTabBarProps, 'layout' | 'position' | 'state' | 'jumpTo'> & {
  tabs: readonly ConversationTab[];
  disabled: boolean;
};

export function NavigationTabBar({ layout, position, state, jumpTo, tabs, disabled }: NavigationTabBarProps) {
  const count = tabs.length;
  // A layout 376 wide with three tabs gives (376 - 16) / 3 = 120 for each.
  const tabWidth = (layout.width - 2 * INSET) / count;
  // Larger text needs more room: a tab of 120 counts as 80 at a font scale of 1.5 and keeps its
  // icon, but as 60 at a scale of 2 and loses it.
  const hasIcons = tabWidth / useFontScale() >= LEAST_WIDTH_WITH_ICON;
  const highlightedIdx = useHighlightedIndex(position, count, state.index);
  // Two points are enough, as an interpolation goes on in a straight line beyond its range: with
  // tabs of 120, position 2 gives 8 + 2 * 120 = 248.
  const translateX = position.interpolate({ inputRange: [0, 1], outputRange: [INSET, INSET + tabWidth] });
  // Between two tabs the marker is stretched to 1.1 of its width and flattened to 0.7 of its
  // height. The shift comes before both scales in the transform, so they don't alter the distance.
  const scaleX = position.interpolate(alternate(count, 1, 1.1));
  const scaleY = position.interpolate(alternate(count, 1, 0.7));
  return (
    <View style={styles.abovePages}>
      <View style={styles.bar} accessibilityRole="tablist">
        <Animated.View
          style={[styles.indicator, { width: tabWidth, transform: [{ translateX }, { scaleX }, { scaleY }] }]}
        />
        {tabs.map((tab, idx) => {
          // A hook can't be called for one tab of the loop alone, so the folder has a component of
          // its own that registers its position. Both are defined outside the render: one made in
          // here would be mounted anew each time.
          const Tab = tab.name === 'ConversationFolder' ? FolderTab : NavigationTab;
          return (
            <Tab
              key={tab.name}
              tab={tab}
              idx={idx}
              count={count}
              highlightedIdx={highlightedIdx}
              position={position}
              jumpTo={() => jumpTo(state.routes[idx]?.key ?? '')}
              disabled={disabled}
              hasIcon={hasIcons}
            />
          );
        })}
      </View>
      <NetworkBanner />
    </View>
  );
}

const styles = StyleSheet.create({
  abovePages: { zIndex: 1 },
  bar: {
    ...styleObject.borderBottom,
    flexDirection: 'row',
    height: TAB_BAR_HEIGHT,
    paddingBottom: INSET,
    paddingHorizontal: INSET,
    backgroundColor: ColorStyle.BACKGROUND_LIGHT,
  },
  indicator: {
    position: 'absolute',
    top: 0,
    left: 0,
    height: INDICATOR_HEIGHT,
    borderRadius: 48,
    backgroundColor: ColorStyle.ACTION_SELECTED,
  },
  tab: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.S4,
    minHeight: PixelSize.S36,
  },
  // It grows away from its icon.
  title: { flexShrink: 1, transformOrigin: 'left' },
  disabled: { opacity: 0.6 },
});
