import { device } from 'platform/device';
import type { MapPosition } from 'platform/mapView';
import { useCallback, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useLatest } from 'shared/uiKit/hooks';
import { type Bounds, expandBoundsByOffsetPixel, getMapZoomFromBounds, type MapSize } from './bounds';
import { MIN_MAP_ZOOM } from './zoom';

type VisibleRegion = { bounds: Bounds; zoom: number };

/** Half the width and the whole height of a photo's marker: it shows while its place is that far outside. */
const markerReach = { left: 39, right: 39, bottom: 86 };

const isSame = (one: VisibleRegion | undefined, other: VisibleRegion) =>
  one?.zoom === other.zoom && one.bounds.every((bound, at) => bound === other.bounds[at]);

/** What the map shows, as far as it matters to its markers. Nothing before it has said so. */
export function useVisibleRegion(onMinZoomReached?: (isMinZoom: boolean) => void) {
  const [visible, setVisible] = useState<VisibleRegion>();
  const size = useRef<MapSize>(undefined);
  const latest = useLatest(onMinZoomReached);

  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    size.current = { width, height };
  }, []);

  const read = useCallback(
    ({ northEast, southWest, zoom: cameraZoom }: MapPosition) => {
      const bounds: Bounds = [southWest.longitude, southWest.latitude, northEast.longitude, northEast.latitude];
      if (size.current) expandBoundsByOffsetPixel(bounds, size.current, markerReach);
      const isCameraExact = device.operatingSystem === 'android';
      const exactZoom = isCameraExact ? cameraZoom : size.current ? getMapZoomFromBounds(bounds, size.current) : 0;
      const zoom = Math.floor(exactZoom);
      latest.current?.(zoom === MIN_MAP_ZOOM);
      setVisible((before) => (isSame(before, { bounds, zoom }) ? before : { bounds, zoom }));
    },
    [latest],
  );
  return { visible, read, onLayout };
}
