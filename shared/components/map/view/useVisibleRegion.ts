import { device } from 'platform/device';
import type { MapPosition } from 'platform/mapView';
import { useCallback, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useLatest } from 'shared/uiKit/hooks';
import { type Bounds, expandBoundsByOffsetPixel, getMapZoomFromBounds, type MapSize } from './bounds';
import { MAX_MAP_ZOOM, MIN_MAP_ZOOM } from './zoom';

type VisibleRegion = { bounds: Bounds; zoom: number };

/** Half the width and the whole height of a photo's marker: it shows while its place is that far outside. */
const markerReach = { left: 39, right: 39, bottom: 86 };

const isSame = (one: VisibleRegion | undefined, other: VisibleRegion) =>
  one?.zoom === other.zoom && one.bounds.every((bound, at) => bound === other.bounds[at]);

/** A phone reckons with heights above the ground, and misses its last zoom by as much. */
const ZOOM_TOLERANCE = 0.001;

/** A whole one, at which markers form clusters. */
function readZoom(cameraZoom: number, bounds: Bounds, size?: MapSize): number {
  const wholeZoom = Math.floor(cameraZoom + ZOOM_TOLERANCE);
  // Where the map comes no closer, its clusters have to lead on in another way.
  if (device.operatingSystem === 'android' || wholeZoom >= MAX_MAP_ZOOM) return wholeZoom;
  return size ? Math.floor(getMapZoomFromBounds(bounds, size)) : 0;
}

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
      const zoom = readZoom(cameraZoom, bounds, size.current);
      latest.current?.(zoom === MIN_MAP_ZOOM);
      setVisible((before) => (isSame(before, { bounds, zoom }) ? before : { bounds, zoom }));
    },
    [latest],
  );
  return { visible, read, onLayout };
}
