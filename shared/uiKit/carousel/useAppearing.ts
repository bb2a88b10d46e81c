import { useEffect } from 'react';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

/** The style of something that fades in when it's first drawn. */
export function useAppearing(duration: number) {
  const opacity = useSharedValue(0);
  useEffect(() => {
    opacity.set(withTiming(1, { duration }));
  }, [opacity, duration]);
  return useAnimatedStyle(() => ({ opacity: opacity.get() }));
}
