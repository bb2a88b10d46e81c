/*
 * Puts together the device map, its markers, the overlays drawn on it and the buttons above it.
 * When the device map is ready, it is fitted to the initial centre or to all markers, and its
 * position is read back. That position and later region changes go through `read`, and the visible
 * bounds and zoom decide which markers and clusters are drawn and which are reported as visible.
 * The handle in `map` is shared with the commands from the store, the markers and the position
 * button, so each of them can move the map.
 */
import { useIsFocused } from '@react-navigation/native';
import { device } from 'platform/device';
import { MapView as DeviceMap, type MapViewHandle } from 'platform/mapView';
import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { geolocationContextSelect } from 'shared/core/modules/room';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { wait } from 'shared/core/runtime/sagaHelpers';
import { Spacing } from 'shared/uiKit';
import { SelectMapOverlayButton } from '../overlays/SelectMapOverlayButton';
import { useMapOverlayForNativeMap } from '../overlays/useMapOverlayForNativeMap';
import { useOverlayDocuments } from '../overlays/useOverlayDocuments';
import { MyPositionButton } from './MyPositionButton';
import { MapHandleContext } from './mapHandleContext';
import { estimateInitialRegion } from './region';
import type { ClustersConfig, GeolocatedElement, MapMarker, MapTrackingInfo } from './types';
import { fitEdges, useMapCommands } from './useMapCommands';
import { useMapMarkers } from './useMapMarkers';
import { useVisibleRegion } from './useVisibleRegion';
import { MAX_MAP_ZOOM, MIN_MAP_ZOOM } from './zoom';

/**
 * Milliseconds between the fit and the reading of the position. The delay in `show` in the tests
 * has to be longer.
 */
const MOVE_MS = device.operatingSystem === 'android' ? 50 : 0;

export type MapViewProps = {
  markers: readonly MapMarker[];
  /** Where it opens. Otherwise it shows all markers. */
  initialCenter?: Coordinates;
  enableClustering?: boolean;
  clustersConfig?: ClustersConfig;
  /**
   * Should keep its identity between renders, since a new function makes the effect below report
   * again.
   */
  onVisibleMarkersChange?: (elements: GeolocatedElement[]) => void;
  onMinZoomReached?: (isMinZoom: boolean) => void;
  trackingInfo: MapTrackingInfo;
};

/** Shows where things are. It opens on them, and from then on only people move it. */
export function MapView(props: MapViewProps) {
  const { markers, initialCenter, enableClustering, clustersConfig, onVisibleMarkersChange, trackingInfo } = props;
  const map = useRef<MapViewHandle>(null);
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  // Worked out once, from the markers of the first render. Markers that come later don't change
  // it.
  const [initialRegion] = useState(() => estimateInitialRegion(markers, initialCenter));
  // Unset until the device reports a position, and until then there is no button that leads to it.
  const [userPosition, setUserPosition] = useState<Coordinates>();
  const { visible, read, onLayout } = useVisibleRegion(props.onMinZoomReached);
  const { components, markersWithinBounds } = useMapMarkers(
    markers,
    visible?.bounds,
    visible?.zoom,
    enableClustering,
    clustersConfig,
  );
  // The addresses come as one string joined by commas, so an unchanged selection compares equal
  // and isn't read again.
  const overlays = useOverlayDocuments(useMapOverlayForNativeMap());
  useMapCommands(map);

  useEffect(() => {
    onVisibleMarkersChange?.(markersWithinBounds.map(({ properties }) => properties.marker.element));
  }, [markersWithinBounds, onVisibleMarkersChange]);

  const open = useCallback(async () => {
    const places = initialCenter ? [initialCenter] : markers.map(({ element }) => element.geolocation.coords);
    map.current?.fitToCoordinates(places, { edges: fitEdges, isAnimated: false });
    // A phone's map moves beside the app.
    await wait(MOVE_MS);
    // The handle is null once the map is gone, which can happen during the wait. Then there is
    // nothing to read.
    const position = await map.current?.getPosition();
    if (position) read(position);
  }, [initialCenter, markers, read]);

  return (
    <View style={styles.whole} onLayout={onLayout}>
      <DeviceMap
        ref={map}
        initialRegion={initialRegion}
        type="hybrid"
        minZoom={MIN_MAP_ZOOM}
        maxZoom={MAX_MAP_ZOOM}
        // A conversation that was opened from the map may stay over it for hours.
        showsUserPosition={isFocused}
        onUserPosition={setUserPosition}
        overlays={overlays}
        onReady={open}
        onRegionChange={read}
        onPress={() => dispatch(geolocationContextSelect({ selected: false }))}
      >
        <MapHandleContext value={map}>{components}</MapHandleContext>
      </DeviceMap>
      <View style={styles.footer}>
        {userPosition && <MyPositionButton map={map} position={userPosition} />}
        <SelectMapOverlayButton trackingInfo={trackingInfo} />
      </View>
    </View>
  );
}

/**
 * With `box-none` the footer itself takes no touches, so those between its buttons reach the map.
 */
const styles = StyleSheet.create({
  whole: { flex: 1 },
  footer: {
    position: 'absolute',
    right: Spacing.S16,
    bottom: Spacing.S16,
    gap: Spacing.S8,
    pointerEvents: 'box-none',
  },
});
