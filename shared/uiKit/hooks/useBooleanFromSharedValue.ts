import { useState } from 'react';
import { type SharedValue, useAnimatedReaction } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

/** Draws the component again when the flag, which the UI thread may set, changes. */
export function useBooleanFromSharedValue(flag: SharedValue<boolean>): boolean {
  const [value, setValue] = useState(() => flag.get());
  useAnimatedReaction(
    () => flag.get(),
    (next, previous) => {
      if (next !== previous) scheduleOnRN(setValue, next);
    },
  );
  return value;
}
