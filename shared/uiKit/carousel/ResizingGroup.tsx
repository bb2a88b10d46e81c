/*
 * Animates its height towards that of its children. The content lies absolutely at the bottom of
 * the box, so its measured height doesn't depend on the box, and while the two differ it's the
 * upper edge that doesn't match.
 */
import { type ReactNode, useRef } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

const RESIZE_MS = 250;

/** Takes its time to become as high as its content, which keeps its shape meanwhile. */
export function ResizingGroup({ children }: { children: ReactNode }) {
  const height = useSharedValue(0);
  const isMeasured = useRef(false);
  const style = useAnimatedStyle(() => ({ height: height.get() }));
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    // The first height applies at once, so nothing unfolds from 0 on opening. Later, going from 40
    // to 100 takes 250 ms.
    height.set(isMeasured.current ? withTiming(layout.height, { duration: RESIZE_MS }) : layout.height);
    isMeasured.current = true;
  };
  return (
    <Animated.View style={style} pointerEvents="box-none">
      <View style={styles.content} pointerEvents="box-none" onLayout={onLayout}>
        {children}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({ content: { position: 'absolute', left: 0, right: 0, bottom: 0 } });
