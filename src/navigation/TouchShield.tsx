import { type Ref, useCallback, useEffect, useImperativeHandle, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** In milliseconds: a second tap comes sooner, a next one that is meant comes later. */
const DOUBLE_TAP_TIME = 300;

export type TouchShieldHandle = { raise(): void };

/**
 * Keeps touches from a stack of screens for a moment after one has been left. The second tap of a hasty finger on "back"
 * would press what lies in the same place on the screen behind: the button of the menu, on the home screen.
 */
export function TouchShield({ ref }: { ref: Ref<TouchShieldHandle> }) {
  const [timesRaised, setTimesRaised] = useState(0);
  const raise = useCallback(() => setTimesRaised((times) => times + 1), []);
  useImperativeHandle(ref, () => ({ raise }), [raise]);
  useEffect(() => {
    if (timesRaised === 0) return;
    const timer = setTimeout(() => setTimesRaised(0), DOUBLE_TAP_TIME);
    return () => clearTimeout(timer);
  }, [timesRaised]);
  // A touch that it has caught must also end on it.
  return timesRaised > 0 && <View style={StyleSheet.absoluteFill} onTouchStart={raise} />;
}
