/*
 * Drops a bird onto a round ground, lets it bounce and sends confetti out from behind it. One
 * shared frame number drives it all: each animated style reads it and finds its values between
 * keyframes, so nothing here keeps time itself. The last keyframe is 46, so the picture stands
 * still from there to frame 53. Everything is laid out around the point 50, 50.
 */
import { StyleSheet } from 'react-native';
import Animated, { interpolate, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Svg } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';
import { Bird } from '../images/crew';

type Moving = { frame: SharedValue<number> };

const colors = [Color.YELLOW_ZELFOR, Color.RED_TOMATO, Color.BLUE_AZURE, Color.GREEN_LAGOON, Color.ORANGE_BASIC];

/** They end on a ring around the bird, near and far in turn. */
const confetti = Array.from({ length: 15 }, (_, index) => {
  const angle = (index / 15) * 2 * Math.PI;
  // The ground has a radius of 34, so both distances end outside it. As 15 is odd, the last piece
  // and the first are neighbours that both get 41.
  const distance = index % 2 ? 46 : 41;
  return {
    color: colors[index % colors.length],
    x: Math.cos(angle) * distance,
    y: Math.sin(angle) * distance,
    turn: 90 + index * 47,
  };
});

function Piece({ frame, color, x, y, turn }: Moving & (typeof confetti)[number]) {
  const style = useAnimatedStyle(() => {
    // The share of the way out. A piece with x 41 is at 8.2 up to frame 14 and at 34.85 by frame
    // 24, then creeps to its end.
    const way = interpolate(frame.get(), [14, 24, 34, 46], [0.2, 0.85, 0.98, 1], 'clamp');
    // Thrown up a little, they sink into their places.
    const height = interpolate(frame.get(), [14, 24, 46], [0, -8, 0], 'clamp');
    // The moves come before the turn, so a piece spins about its own middle; the other way round,
    // the turn would swing its path as well.
    return {
      opacity: interpolate(frame.get(), [13, 15], [0, 1], 'clamp'),
      transform: [{ translateX: x * way }, { translateY: y * way + height }, { rotate: `${turn * way}deg` }],
    };
  });
  return <Animated.View style={[styles.piece, { backgroundColor: color }, style]} />;
}

function Congratulation({ frame }: Moving) {
  const groundStyle = useAnimatedStyle(() => ({
    transform: [{ scale: interpolate(frame.get(), [0, 8, 11], [0, 1.06, 1], 'clamp') }],
  }));
  // The squashes follow the landings: down at frame 14, flattest at 15; down again at 24, flattest
  // at 25. The origin at the bottom keeps the feet from lifting meanwhile.
  const birdStyle = useAnimatedStyle(() => ({
    opacity: interpolate(frame.get(), [4, 7], [0, 1], 'clamp'),
    transform: [
      { translateY: interpolate(frame.get(), [4, 14, 19, 24, 28, 32], [-44, 0, -12, 0, -4, 0], 'clamp') },
      { scaleY: interpolate(frame.get(), [13, 15, 17, 23, 25, 27], [1, 0.86, 1, 1, 0.94, 1], 'clamp') },
    ],
  }));
  return (
    <>
      <Animated.View style={[styles.ground, groundStyle]} />
      {confetti.map((piece) => (
        <Piece key={piece.turn} frame={frame} {...piece} />
      ))}
      <Animated.View style={[styles.bird, birdStyle]}>
        <Svg viewBox="-20 -30 40 32" width={60} height={48}>
          <Bird x={1} y={0} />
        </Svg>
      </Animated.View>
    </>
  );
}

/** The bird jumps for joy. */
export const congratulationAnimation = {
  frameRate: 24,
  lastFrame: 53,
  stillFrame: 53,
  Drawing: Congratulation,
} as const;

const styles = StyleSheet.create({
  ground: {
    position: 'absolute',
    left: 16,
    top: 16,
    width: 68,
    height: 68,
    borderRadius: 34,
    backgroundColor: Color.BLUE_COOL,
  },
  bird: { position: 'absolute', left: 20, top: 24, transformOrigin: 'bottom' },
  piece: { position: 'absolute', left: 47, top: 48.5, width: 6, height: 3, borderRadius: 1 },
});
