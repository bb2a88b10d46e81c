/*
 * Collects the strokes of a finger and makes a JPEG file of them on request. `useTouchHandler`
 * hands over the strokes, which are kept in state and drawn as SVG paths, and the parent hears
 * whether there are any. Through the ref the parent calls `save`, which draws the same strokes on
 * a picture canvas in pixels, or `reset`, which empties the sheet.
 */
import { usePictureCanvas } from 'platform/pictureCanvas';
import { type Ref, useEffect, useImperativeHandle, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedProps } from 'react-native-reanimated';
import { Path, Svg } from 'react-native-svg';
import { fileAllocator, imageHelper, type ModernFile, ModernFileHelper } from 'shared/core/files';
import { getBasename } from 'shared/core/runtime/helpers';
import { Color } from 'shared/uiKit';
import { touchClaims } from 'shared/uiKit/phone/touchClaims';
import { STROKE_WIDTH, type Stroke, toDrawCommands } from './strokes';
import { useTouchHandler } from './useTouchHandler';

/** Of the JPEG, of 100. */
const QUALITY = 70;
const accessor = { name: 'Drawing' };

const AnimatedPath = Animated.createAnimatedComponent(Path);

function StrokePath({ path, color }: { path: Stroke['path']; color: string }) {
  // Reads the shared value inside the worklet, so the line follows its changes without a render of
  // React.
  const animatedProps = useAnimatedProps(() => ({ d: path.get() }));
  return (
    <AnimatedPath
      animatedProps={animatedProps}
      stroke={color}
      strokeWidth={STROKE_WIDTH}
      strokeLinecap="round"
      strokeLinejoin="round"
      fill="none"
    />
  );
}

/**
 * Keyed by the stroke's id, so a new stroke leaves the components of the earlier ones mounted.
 */
export const Paths = ({ paths, color }: { paths: readonly Stroke[]; color: string }) =>
  paths.map(({ id, path }) => <StrokePath key={id} path={path} color={color} />);

export type CanvasState = 'empty' | 'drawn';

export type DrawingHandle = {
  /** As a permanent file of the device. */
  save(): Promise<ModernFile>;
  reset(): void;
};

type DrawingProps = {
  onStateChange: (state: CanvasState) => void;
  disabled?: boolean;
  ref?: Ref<DrawingHandle>;
};

/** A white sheet to draw on with a finger, as large as there is room. */
export function Drawing({ onStateChange, disabled = false, ref }: DrawingProps) {
  const [strokes, setStrokes] = useState<readonly Stroke[]>([]);
  // In points, and zero until the first layout.
  const [{ width, height }, setSize] = useState({ width: 0, height: 0 });
  const { drawJpeg, element } = usePictureCanvas();
  // Adds to the newest list by the updater form, so no stroke is lost where the callback comes
  // from an older render.
  const touchHandler = useTouchHandler((stroke) => setStrokes((before) => [...before, stroke]), disabled);

  const state = strokes.length > 0 ? 'drawn' : 'empty';
  // The second stroke leaves the state at 'drawn', so the parent isn't called again. A new
  // `onStateChange` is called with the current state, so pass one that keeps its identity.
  useEffect(() => onStateChange(state), [onStateChange, state]);

  // Without a dependency list the handle is renewed after each render, so `save` works with the
  // current strokes and size.
  useImperativeHandle(ref, () => ({
    async save() {
      const scale = PixelRatio.get();
      // Rounded to whole pixels: 300 by 300.5 points at a scale of 3 become 900 by 902. The
      // strokes get the same scale, so that they fit the picture.
      const size = { width: Math.round(width * scale), height: Math.round(height * scale) };
      const picture = await drawJpeg({ ...size, commands: toDrawCommands(strokes, scale), quality: QUALITY });
      // If this or the drawing fails, the promise of `save` rejects and the strokes stay in state.
      const path = await fileAllocator.permanentFromData('jpg', picture, accessor);
      return ModernFileHelper.image(getBasename(path), path, { quality: imageHelper.getQualityFromDimension(size) });
    },
    // An empty list also turns the state back to 'empty', which the parent hears through the
    // effect.
    reset: () => setStrokes([]),
  }));
  return (
    <GestureDetector gesture={touchHandler}>
      <View
        ref={touchClaims.area}
        testID="signature-sheet"
        style={styles.sheet}
        onLayout={({ nativeEvent: { layout } }) => setSize(layout)}
      >
        <Svg style={StyleSheet.absoluteFill} width={width} height={height}>
          <Paths paths={strokes} color={disabled ? Color.GREY_FRENCH : Color.BLACK} />
        </Svg>
        {element}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ sheet: { flex: 1, backgroundColor: Color.WHITE } });
