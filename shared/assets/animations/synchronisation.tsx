/*
 * Fades a pair of turning arrows into a tick, both worked out from one shared frame number that
 * comes from outside. The two stay mounted on the same spot, and only their opacity decides which
 * is seen. They overlap from frame 22 to 28: at 25 the arrows are at 0.375 and the tick is at 0.5.
 */
import { StyleSheet } from 'react-native';
import Animated, { interpolate, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Icon } from 'shared/uiKit/icons';

type Moving = { frame: SharedValue<number> };

/**
 * Goes with the inset of 10 in the styles: 10 + 80 / 2 puts the middle of both icons at 50.
 */
const SIZE = 80;

/** Two arrows that run in a circle turn once more, and leave their place to a tick. */
function Synchronisation({ frame }: Moving) {
  const arrowsStyle = useAnimatedStyle(() => ({
    opacity: interpolate(frame.get(), [20, 28], [1, 0], 'clamp'),
    transform: [
      { rotate: `${interpolate(frame.get(), [0, 28], [0, 360], 'clamp')}deg` },
      { scale: interpolate(frame.get(), [16, 28], [1, 0.4], 'clamp') },
    ],
  }));
  const tickStyle = useAnimatedStyle(() => ({
    opacity: interpolate(frame.get(), [22, 28], [0, 1], 'clamp'),
    transform: [{ scale: interpolate(frame.get(), [22, 38, 48, 58], [0.3, 1.15, 0.96, 1], 'clamp') }],
  }));
  return (
    <>
      <Animated.View style={[styles.centred, arrowsStyle]}>
        <Icon name="refresh-cw-01" size={SIZE} color="WHITE" />
      </Animated.View>
      <Animated.View style={[styles.centred, tickStyle]}>
        <Icon name="check" size={SIZE} color="WHITE" />
      </Animated.View>
    </>
  );
}

/**
 * The tick settles at frame 58, so the frames after that hold the finished picture.
 */
export const synchronisation = { frameRate: 60, lastFrame: 67.35, stillFrame: 67.35, Drawing: Synchronisation };

const styles = StyleSheet.create({ centred: { position: 'absolute', top: 10, left: 10 } });
