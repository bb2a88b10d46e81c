import {
  Camera,
  type CameraRef,
  Layer,
  Map as MapLibreMap,
  type MapRef,
  RasterSource,
  type ViewStateChangeEvent,
} from '@maplibre/maplibre-react-native';
import { useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Credits } from './Credits';
import type { Coordinates, MapPosition, MapViewHandle, MapViewProps } from './contract';
import { DrawingLayers } from './DrawingLayers';
import { MarkerView } from './MarkerView';
import { PositionDot } from './PositionDot';
import { ground, tileAddress } from './tiles';
import { toBox, toBoxAround } from './toBox';
import { useUserPosition } from './useUserPosition';

export type * from './contract';
export { MarkerView } from './MarkerView';
export { readKml } from './readKml';

/** This library counts zooms on tiles of 512 pixels. */
const zoomShift = 1;

const toCoordinates = ([longitude, latitude]: readonly [number, number]): Coordinates => ({ latitude, longitude });

function readPosition({ center, bounds, zoom }: Pick<ViewStateChangeEvent, 'center' | 'bounds' | 'zoom'>): MapPosition {
  const [west, south, east, north] = bounds;
  return {
    region: { ...toCoordinates(center), latitudeDelta: north - south, longitudeDelta: east - west },
    northEast: { latitude: north, longitude: east },
    southWest: { latitude: south, longitude: west },
    zoom: zoom + zoomShift,
  };
}

const emptyStyle = {
  version: 8 as const,
  sources: {},
  layers: [{ id: 'ground', type: 'background' as const, paint: { 'background-color': ground } }],
};

export function MapView({ ref, type = 'standard', minZoom = 0, maxZoom = 22, ...props }: MapViewProps) {
  const { initialRegion, showsUserPosition = false, onUserPosition, overlays = [], ...events } = props;
  const { onReady, onRegionChange, onPress } = events;
  const userPosition = useUserPosition(showsUserPosition, onUserPosition);
  const map = useRef<MapRef>(null);
  const camera = useRef<CameraRef>(null);

  const isReady = useRef(false);
  function reportReady(): void {
    if (!isReady.current) onReady?.();
    isReady.current = true;
  }

  useImperativeHandle(
    ref,
    (): MapViewHandle => ({
      fitToCoordinates(coordinates, { edges, isAnimated }) {
        if (coordinates.length === 0) return;
        camera.current?.fitBounds(toBoxAround(coordinates), { padding: edges, duration: isAnimated ? 500 : 0 });
      },
      moveTo: (region, duration) => camera.current?.fitBounds(toBox(region), { duration }),
      panTo: ({ latitude, longitude }, duration) => camera.current?.easeTo({ center: [longitude, latitude], duration }),
      async getPosition() {
        try {
          return map.current ? readPosition(await map.current.getViewState()) : undefined;
        } catch {
          // The phone's own view comes later than this one, and may be gone before it.
          return undefined;
        }
      },
    }),
  );

  return (
    <View style={styles.whole}>
      <MapLibreMap
        ref={map}
        mapStyle={emptyStyle}
        touchRotate={false}
        touchPitch={false}
        compass={false}
        logo={false}
        attribution={false}
        // The event for the whole map waits for its tiles, which never come without network.
        onDidFinishLoadingStyle={reportReady}
        onRegionDidChange={({ nativeEvent }) => onRegionChange?.(readPosition(nativeEvent))}
        onPress={({ nativeEvent }) => onPress?.(toCoordinates(nativeEvent.lngLat))}
      >
        <Camera
          ref={camera}
          initialViewState={{ bounds: toBox(initialRegion) }}
          minZoom={minZoom - zoomShift}
          maxZoom={maxZoom - zoomShift}
        />
        <RasterSource key={type} id="tiles" tiles={[tileAddress(type)]} tileSize={256}>
          <Layer id="tiles-layer" type="raster" />
        </RasterSource>
        {overlays.map((drawing, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: drawings have no other name.
          <DrawingLayers key={at} name={`overlay-${at}`} drawing={drawing} />
        ))}
        {userPosition && (
          <MarkerView coordinates={userPosition} centerOffset={{ x: 0, y: 0 }}>
            <PositionDot />
          </MarkerView>
        )}
        {props.children}
      </MapLibreMap>
      <Credits />
    </View>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1, alignSelf: 'stretch' } });
