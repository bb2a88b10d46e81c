/*
 * Describes a looping drawing of a bird beside a wall that builds itself. Everything that moves
 * follows one shared frame number: each brick works out its fall from its index, and the whole
 * wall fades before the loop starts again. The bricks' places are computed once, when the module
 * loads. The exported object hands the drawing and its frame figures to whatever plays it.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { interpolate, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Svg } from 'react-native-svg';
import { Bird } from 'shared/assets/images/crew';
import { Color } from 'shared/uiKit/theme';

type Moving = { frame: SharedValue<number> };

const BRICK = { width: 17, height: 9, gap: 1.5 };
const GROUND = 78;
const FRAMES_BETWEEN_BRICKS = 4;

const colors = [Color.ORANGE_BASIC, Color.RED_TOMATO, Color.YELLOW_EARTH];

/** From the ground up, each course shifted by half a brick. */
const bricks = [0, 1, 2].flatMap((course) =>
  [0, 1, 2].map((place) => {
    // Brick 5 is course 1, place 2: left is 4 + 2 × 18.5 + 8.5 = 49.5 and top is 78 − 2 × 10.5 =
    // 57. Adding the course to the index makes each course begin with a different colour.
    const index = course * 3 + place;
    return {
      index,
      color: colors[(index + course) % colors.length],
      left: 4 + place * (BRICK.width + BRICK.gap) + (course % 2 ? BRICK.width / 2 : 0),
      top: GROUND - (course + 1) * (BRICK.height + BRICK.gap),
    };
  }),
);

function Brick({ frame, index, color, left, top }: Moving & (typeof bricks)[number]) {
  // Brick 0 starts at frame 2 and brick 8, the last, at 34. A brick is opaque after 2 frames,
  // sinks 0.8 too far at 5 and rests at 6, so the wall is whole at frame 40, before stillFrame and
  // the fade.
  const start = 2 + index * FRAMES_BETWEEN_BRICKS;
  const style = useAnimatedStyle(() => ({
    opacity: interpolate(frame.get(), [start, start + 2], [0, 1], 'clamp'),
    transform: [{ translateY: interpolate(frame.get(), [start, start + 5, start + 6], [-26, 0.8, 0], 'clamp') }],
  }));
  return <Animated.View style={[styles.brick, { backgroundColor: color, left, top }, style]} />;
}

function Building({ frame }: Moving) {
  // The wall is gone by the last frame, and at frame 0 the bricks are still transparent, so the
  // restart doesn't show.
  const wallStyle = useAnimatedStyle(() => ({
    opacity: interpolate(frame.get(), [44, 48], [1, 0], 'clamp'),
  }));
  // One hop for every other brick, over the whole loop: it ends where it begins.
  const birdStyle = useAnimatedStyle(() => ({
    transform: [{ translateY: -5 * Math.abs(Math.sin((frame.get() / 8) * Math.PI)) }],
  }));
  return (
    <>
      <Animated.View style={[StyleSheet.absoluteFill, wallStyle]}>
        {bricks.map((brick) => (
          <Brick key={brick.index} frame={frame} {...brick} />
        ))}
      </Animated.View>
      <Animated.View style={[styles.bird, birdStyle]}>
        <Svg viewBox="-20 -30 40 31" width={28} height={21.7}>
          <Bird x={0} y={0} isFlipped />
        </Svg>
      </Animated.View>
      <View style={styles.ground} />
    </>
  );
}

/** A wall grows, brick by brick. */
export const creationLoadingAnimation = {
  frameRate: 24,
  lastFrame: 48,
  stillFrame: 43,
  Drawing: Building,
} as const;

/**
 * The bird's top is the ground less its own height of 21.7, so its picture ends on the ground
 * line.
 */
const styles = StyleSheet.create({
  brick: { position: 'absolute', width: BRICK.width, height: BRICK.height, borderRadius: 1.5 },
  bird: { position: 'absolute', left: 71, top: GROUND - 21.7 },
  ground: {
    position: 'absolute',
    left: 2,
    right: 2,
    top: GROUND,
    height: 2,
    borderRadius: 1,
    backgroundColor: Color.BLUE_LAVENDER,
  },
});
