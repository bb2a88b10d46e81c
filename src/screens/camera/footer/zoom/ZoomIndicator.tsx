/*
 * Lays out one pill for each zoom range of the current lens. The ranges and the displayed factor
 * are derived from the zoom boundaries, while the pills share the live zoom and the `targetedZoom`
 * signal's value. A pressed pill sets that target, and the reaction here clears it once the zoom
 * has arrived.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { type SharedValue, useAnimatedReaction } from 'react-native-reanimated';
import type { ZoomBoundaries } from '../../characteristics';
import { CameraSignalContext, useSafeContext, useSignalValue } from '../../state';
import { ZoomIndicatorPill } from './ZoomIndicatorPill';
import { getAvailableZoomRanges, interpolateZoomForDisplay } from './zoomRanges';

function ZoomPills({ zoom, boundaries }: { zoom: SharedValue<number>; boundaries: ZoomBoundaries }) {
  const targetedZoom = useSignalValue(useSafeContext(CameraSignalContext).targetedZoom);
  const ranges = useMemo(() => getAvailableZoomRanges(boundaries), [boundaries]);
  const zoomInterpolator = useMemo(() => interpolateZoomForDisplay(boundaries), [boundaries]);
  // The comparison is exact, which works because `withTiming` ends on precisely the value it was
  // given. Clearing the target lets the pills go by the zoom again. It also makes the comparison
  // false, and that second run does nothing.
  useAnimatedReaction(
    () => zoom.get() === targetedZoom.get(),
    (hasArrived, before) => {
      if (hasArrived && !before) targetedZoom.set(undefined);
    },
  );
  return (
    <View style={styles.pills} pointerEvents="box-none">
      {ranges.map((zoomRange) => (
        <ZoomIndicatorPill
          key={zoomRange.range.join('-')}
          zoom={zoom}
          zoomRange={zoomRange}
          zoomInterpolator={zoomInterpolator}
          disableHaptics={false}
        />
      ))}
    </View>
  );
}

/** How near the camera sees things, and the way to the usual distances. */
export function ZoomIndicator() {
  const camera = useSafeContext(CameraSignalContext);
  const zoom = useSignalValue(camera.zoom);
  const boundaries = useSignalValue(camera.zoomBoundaries);
  // Both values are needed before the pills mount, so `ZoomPills` can count on them in its hooks.
  return zoom && boundaries ? <ZoomPills zoom={zoom} boundaries={boundaries} /> : null;
}

const styles = StyleSheet.create({ pills: { flexDirection: 'row', justifyContent: 'center' } });
