import { useEffect, useRef } from 'react';
import { isSharedValue, type SharedValue, useSharedValue } from 'react-native-reanimated';

/** The number as the UI thread can read it, whether that is where it comes from or not. */
export function usePossiblySharedValue(value: number | SharedValue<number>): SharedValue<number> {
  const shared = isSharedValue<number>(value) ? value : undefined;
  const plain = shared ? undefined : (value as number);
  const own = useSharedValue(plain ?? 0);
  const wasShared = useRef(Boolean(shared)).current;
  if (shared && !wasShared) throw new Error('Cannot change from primitive value to shared value');
  if (!shared && wasShared) throw new Error('Cannot change from shared value to primitive value');
  useEffect(() => {
    if (plain !== undefined) own.set(plain);
  }, [plain, own]);
  return shared ?? own;
}
