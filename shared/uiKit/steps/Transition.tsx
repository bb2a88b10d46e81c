import { memo, type ReactNode, useCallback, useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { AnimationContext, useAnimationContext } from '../sheet/animationContext';

const ANIMATION_DURATION = 200;
const sliding = { duration: ANIMATION_DURATION, easing: Easing.in(Easing.quad) };

/** For what waits until it stands still, as a field that asks for the keyboard does. */
const coming = { animationState: 'entering' } as const;

type Content = { readonly identifier: unknown; readonly key: number; readonly children: ReactNode };
type LayerProps = { content: Content; isLeaving: boolean; onLeft: (key: number) => void };

function Layer({ content: { key, children }, isLeaving, onLeft }: LayerProps) {
  const { width } = useWindowDimensions();
  /** 1 to the right of the window, 0 in place, -1 to the left. */
  const place = useSharedValue(key === 0 ? 0 : 1);
  const [hasCome, setCome] = useState(key === 0);
  const around = useAnimationContext();
  useEffect(() => {
    if (!isLeaving) {
      place.set(
        withTiming(0, sliding, (isFinished) => {
          if (isFinished) scheduleOnRN(setCome, true);
        }),
      );
      return;
    }
    // One that was still coming in snaps into place and leaves from there.
    place.set(0);
    place.set(
      withTiming(-1, sliding, (isFinished) => {
        if (isFinished) scheduleOnRN(onLeft, key);
      }),
    );
  }, [isLeaving, onLeft, key, place]);
  const style = useAnimatedStyle(() => ({
    opacity: 1 - Math.abs(place.get()),
    transform: [{ translateX: place.get() * width }],
  }));
  return (
    <Animated.View
      style={[StyleSheet.absoluteFill, style]}
      pointerEvents={isLeaving ? 'none' : 'auto'}
      aria-hidden={isLeaving}
    >
      <AnimationContext value={hasCome ? around : coming}>{children}</AnimationContext>
    </Animated.View>
  );
}

type TransitionProps = { identifier: unknown; children?: ReactNode };

/**
 * Slides the content of a new step in from the right while the last one leaves to the left. A step keeps the children it
 * came with: what changes within it must read its own state.
 */
export const Transition = memo(function Transition({ identifier, children }: TransitionProps) {
  const [{ current, leaving }, setContents] = useState<{ current: Content; leaving?: Content }>({
    current: { identifier, key: 0, children },
  });
  if (!Object.is(identifier, current.identifier)) {
    const isFirst = current.identifier === undefined || current.identifier === null;
    setContents({
      current: { identifier, key: isFirst ? 0 : current.key + 1, children },
      leaving: isFirst ? undefined : current,
    });
  }
  const drop = useCallback((key: number) => {
    // Another one may be leaving by now.
    setContents((contents) => (contents.leaving?.key === key ? { current: contents.current } : contents));
  }, []);
  return (
    <View style={styles.container}>
      {[leaving, current].map(
        (content) =>
          content && <Layer key={content.key} content={content} isLeaving={content === leaving} onLeft={drop} />,
      )}
    </View>
  );
});

const styles = StyleSheet.create({ container: { position: 'relative', flexGrow: 1, flexShrink: 1, width: '100%' } });
