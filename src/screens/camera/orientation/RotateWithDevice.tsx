import { useEffect } from 'react';
import type { ViewProps } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { type DeviceOrientation, useDeviceOrientation } from 'shared/components/deviceOrientation';
import { animationDurations } from 'shared/uiKit/theme';
import { useProcessDeviceOrientation } from './useProcessDeviceOrientation';

/** Clockwise, in degrees: what is turned by it stands upright for whoever holds the phone that way. */
const angles: Readonly<Record<DeviceOrientation, number>> = {
  PORTRAIT: 0,
  'LANDSCAPE-LEFT': 90,
  'PORTRAIT-UPSIDEDOWN': 180,
  'LANDSCAPE-RIGHT': -90,
};

type RotateWithDeviceProps = ViewProps & {
  /** Held that way, the children stay as they are. */
  blacklistedOrientation?: readonly DeviceOrientation[];
  disableAnimation?: boolean;
};

/** Keeps its children upright on a screen that doesn't turn with the phone. */
export function RotateWithDevice({
  blacklistedOrientation = [],
  disableAnimation = false,
  style,
  ...viewProps
}: RotateWithDeviceProps) {
  const angle = useProcessDeviceOrientation({
    deviceOrientation: useDeviceOrientation(),
    processor: (orientation) =>
      orientation && !blacklistedOrientation.includes(orientation) ? angles[orientation] : undefined,
    defaultValue: 0,
  });
  const rotation = useSharedValue(0);
  useEffect(() => {
    rotation.set(disableAnimation ? angle : withTiming(angle, { duration: animationDurations.ROTATE_WITH_DEVICE }));
  }, [rotation, angle, disableAnimation]);
  const turned = useAnimatedStyle(() => ({ transform: [{ rotate: `${rotation.get()}deg` }] }));
  return <Animated.View {...viewProps} style={[style, turned]} />;
}
