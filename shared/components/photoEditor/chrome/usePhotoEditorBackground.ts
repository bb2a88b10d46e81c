import { useCallback, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import type { ImageSize } from 'shared/core/domain/attachment';
import type { Engine } from '../engine';

/**
 * The box that the photo is fitted into: the canvas as it was at first. A keyboard takes a part of the canvas later, but
 * neither the photo nor what has been drawn on it may move.
 */
export function usePhotoEditorBackground(engine: Engine) {
  const [size, setSize] = useState<ImageSize | undefined>(engine.canvasSize.width > 0 ? engine.canvasSize : undefined);
  const onLayout = useCallback(
    ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
      const { width, height } = layout;
      if (engine.canvasSize.width > 0 || width <= 0 || height <= 0) return;
      engine.setCanvasSize({ width, height });
      setSize({ width, height });
    },
    [engine],
  );
  return { onLayout, size };
}
