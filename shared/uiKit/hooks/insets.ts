import { type EdgeInsets, useSafeAreaInsets } from 'react-native-safe-area-context';

export { useSafeAreaInsets };

/** The safe-area insets, each at least as large as given. */
export function useMaxSafeAreaInsets(minimum: Partial<EdgeInsets>): EdgeInsets {
  const insets = useSafeAreaInsets();
  const atLeast = (edge: keyof EdgeInsets) => Math.max(insets[edge], minimum[edge] ?? 0);
  return { top: atLeast('top'), bottom: atLeast('bottom'), left: atLeast('left'), right: atLeast('right') };
}
