/*
 * Animates one scale value, kept for the component's whole life, between 1 and selectedScale.
 */
import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

const GROW_MS = 100;
const SHRINK_MS = 75;

/** A marker grows while it is selected. */
export function useSelectionScale(isSelected: boolean, selectedScale: number): Animated.Value {
  const [scale] = useState(() => new Animated.Value(1));
  useEffect(() => {
    const change = Animated.timing(scale, {
      toValue: isSelected ? selectedScale : 1,
      duration: isSelected ? GROW_MS : SHRINK_MS,
      useNativeDriver: false,
    });
    change.start();
    // Ends a change that is still running, so the next one goes on from the scale reached.
    return () => change.stop();
  }, [scale, isSelected, selectedScale]);
  return scale;
}
