/*
 * Draws a small disc with an edge around it, centred on a point of its element. A shared point is
 * read inside the animated style, so the disc follows a drag without a new render.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Color } from 'shared/uiKit';
import type { Point } from '../engine';

const RADIUS = 8;
const EDGE = 1;
/**
 * 2 * (8 + 1) = 18, so the style takes 9 off each coordinate to bring the middle onto the point.
 */
const SIDE = 2 * (RADIUS + EDGE);

type HandleProps = { position: Point | SharedValue<Point> };

/** Marks the ends and corners of the selected element. */
export function Handle({ position }: HandleProps) {
  const style = useAnimatedStyle(() => {
    // A plain point has no `get`, which tells the two kinds apart.
    const { x, y } = 'get' in position ? position.get() : position;
    return { transform: [{ translateX: x - SIDE / 2 }, { translateY: y - SIDE / 2 }] };
  });
  return (
    <Animated.View style={[styles.edge, style]}>
      <View style={styles.disc} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  edge: {
    position: 'absolute',
    width: SIDE,
    height: SIDE,
    padding: EDGE,
    borderRadius: SIDE / 2,
    backgroundColor: Color.WHITE,
  },
  disc: { flex: 1, borderRadius: RADIUS, backgroundColor: Color.BLUE_AZURE },
});
