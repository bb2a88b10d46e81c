import { useCallback, useState } from 'react';
import type { LayoutChangeEvent, LayoutRectangle } from 'react-native';

/** Gives a box's last layout and the `onLayout` that measures it. */
export function useLayoutMeasurer() {
  const [layout, setLayout] = useState<LayoutRectangle>({ width: 0, height: 0, x: 0, y: 0 });
  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => setLayout(nativeEvent.layout), []);
  return [layout, onLayout] as const;
}

/** Gives a box's last width, `initial` before the first one is known, and the `onLayout` that measures it. */
export function useWidthMeasurer(initial = 0) {
  const [width, setWidth] = useState(initial);
  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width), []);
  return [width, onLayout] as const;
}
