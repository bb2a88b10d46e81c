import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { useMeshContext } from '../hooks';
import { CarouselContext } from './CarouselContext';
import { CAROUSEL_UI_SHOW_HIDE_MS } from './constants';

type CarouselUIProps = {
  /** Of the page that it's on. */
  index: number;
  /** Shown while the bars are hidden, in place of along with them. */
  inverted?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** Something on a page that comes and goes with the bars. */
export function CarouselUI({ inverted = false, style, children }: CarouselUIProps) {
  const isShown = useMeshContext(CarouselContext, ({ displayUi }) => displayUi !== inverted);
  const fade = useAnimatedStyle(
    () => ({ opacity: withTiming(isShown ? 1 : 0, { duration: CAROUSEL_UI_SHOW_HIDE_MS }) }),
    [isShown],
  );
  return (
    <Animated.View style={[style, fade]} pointerEvents={isShown ? 'auto' : 'none'} aria-hidden={!isShown}>
      {children}
    </Animated.View>
  );
}
