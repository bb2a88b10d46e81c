import { useCallback, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import type { ImageSize } from 'shared/core/domain/attachment';
import type { Engine } from '../engine';

/**
 * The box that the photo is fitted into: the canvas as it was at first. A keyboard takes a part of the canvas later, but
 * neither the photo nor what has been drawn on it may move.
 */
export function usePhotoEditorBackground(engine: Engine, photo: ImageSize) {
  const [size, setSize] = useState<ImageSize>();
  const isLaidOut = useRef(false);
  const onLayout = useCallback(
    ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
      const { width, height } = layout;
      if (isLaidOut.current || width <= 0 || height <= 0) return;
      isLaidOut.current = true;
      engine.fitInto({ width, height }, photo);
      setSize({ width, height });
    },
    [engine, photo],
  );
  return { onLayout, size };
}
