/*
 * Draws the browser's map with Leaflet inside a React tree. The first render gives only an empty
 * element; an effect builds the map in it and keeps it in state, and the render after that adds
 * tiles, drawings and markers, which all wait for the map. Leaflet's events go out through the
 * latest props, and calls from outside come in through the handle on `ref`.
 */
import L from 'leaflet';
import { useEffect, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Credits } from './Credits';
import type { Coordinates, Edges, MapPosition, MapViewProps } from './contract';
import { LeafletDrawing } from './LeafletDrawing';
import { addLeafletStyle } from './leafletStyle';
import { MarkerView } from './MarkerView';
import { type MarkerLayer, MarkerLayerContext } from './markerLayer';
import { PositionDot } from './PositionDot';
import { ground, tileAddress } from './tiles';
import { type Box, lastLatitude, toBox, toBoxAround } from './toBox';
import { useUserPosition } from './useUserPosition';

const retryMs = 3000;

const toCoordinates = ({ lat: latitude, lng: longitude }: L.LatLng): Coordinates => ({ latitude, longitude });
/**
 * A box names longitude first, Leaflet latitude first.
 */
const toBounds = ([west, south, east, north]: Box) => L.latLngBounds([south, west], [north, east]);

function readPosition(map: L.Map): MapPosition {
  const bounds = map.getBounds();
  return {
    region: {
      ...toCoordinates(map.getCenter()),
      latitudeDelta: bounds.getNorth() - bounds.getSouth(),
      longitudeDelta: bounds.getEast() - bounds.getWest(),
    },
    northEast: toCoordinates(bounds.getNorthEast()),
    southWest: toCoordinates(bounds.getSouthWest()),
    zoom: map.getZoom(),
  };
}

const toPadding = ({ top, right, bottom, left }: Edges) => ({
  paddingTopLeft: L.point(left, top),
  paddingBottomRight: L.point(right, bottom),
});

/**
 * The limits and the region are read once, when the map is built; later changes of these props
 * don't reach it.
 */
function createMap(element: HTMLElement, { initialRegion, minZoom = 0, maxZoom = 22 }: MapViewProps): L.Map {
  addLeafletStyle();
  const map = L.map(element, {
    minZoom,
    maxZoom,
    // Between whole zooms as a pinch left it, like a phone's map.
    zoomSnap: 0,
    zoomControl: false,
    attributionControl: false,
    worldCopyJump: true,
    maxBounds: [
      [-lastLatitude, Number.NEGATIVE_INFINITY],
      [lastLatitude, Number.POSITIVE_INFINITY],
    ],
    maxBoundsViscosity: 1,
  });
  // Leaflet can't tell its centre or bounds before it has a view, so this comes before anything
  // reads them.
  map.fitBounds(toBounds(toBox(initialRegion)), { animate: false });
  return map;
}

const createMarkerLayer =
  (map: L.Map): MarkerLayer =>
  (element, { latitude, longitude }, zIndex) => {
    // The empty class name keeps Leaflet's white default box away. With no size, the icon is just
    // a point, and the element shifts itself from there.
    const icon = L.divIcon({ html: element, className: '', iconSize: [0, 0] });
    const marker = L.marker([latitude, longitude], { icon, zIndexOffset: zIndex, keyboard: false });
    // Across the date line the map goes on, and so do the places on it.
    const place = () => {
      // With the map's middle at 190 and a place at -175, 365 / 360 rounds to 1, so the marker
      // goes to 185, beside the middle.
      const rounds = Math.round((map.getCenter().lng - longitude) / 360);
      marker.setLatLng([latitude, longitude + rounds * 360]);
    };
    place();
    marker.addTo(map);
    map.on('moveend', place);
    return () => {
      map.off('moveend', place);
      marker.remove();
    };
  };

export default function LeafletMap(props: MapViewProps) {
  const { ref, type = 'standard', showsUserPosition = false, onUserPosition, overlays = [], children } = props;
  const container = useRef<HTMLDivElement>(null);
  const [map, setMap] = useState<L.Map>();
  // The map's listeners are attached once. Through this ref they call the handlers of the newest
  // render, not those of the first.
  const latest = useRef(props);
  latest.current = props;
  const userPosition = useUserPosition(showsUserPosition, onUserPosition);
  const markerLayer = useMemo(() => map && createMarkerLayer(map), [map]);

  useEffect(() => {
    const element = container.current;
    if (!element) return;
    const created = createMap(element, latest.current);
    // Attached after `createMap`, so that showing the initial region is not reported as a move.
    created.on('moveend', () => latest.current.onRegionChange?.(readPosition(created)));
    created.on('click', ({ latlng }) => latest.current.onPress?.(toCoordinates(latlng)));
    // A sheet around the map would follow the finger too.
    const keepTouch = (event: PointerEvent) => event.stopPropagation();
    element.addEventListener('pointerdown', keepTouch);
    // Leaflet remembers the size of its element and would leave new space without tiles when the
    // layout changes.
    const watcher = new ResizeObserver(() => created.invalidateSize({ animate: false }));
    watcher.observe(element);
    setMap(created);
    return () => {
      watcher.disconnect();
      element.removeEventListener('pointerdown', keepTouch);
      created.remove();
    };
  }, []);

  useEffect(() => {
    if (!map) return;
    const layer = L.tileLayer(tileAddress(type), { maxZoom: 22, keepBuffer: 3, updateWhenZooming: false });
    // Leaflet itself asks once: without network, the map would stay empty until somebody moves it.
    layer.on('tileerror', ({ tile, coords }) => {
      // A try that fails too raises the error again, so this goes on every three seconds until the
      // tile loads or has left the page.
      setTimeout(() => {
        if (tile.isConnected) (tile as HTMLImageElement).src = layer.getTileUrl(coords);
      }, retryMs);
    });
    layer.addTo(map);
    return () => void layer.remove();
  }, [map, type]);

  useImperativeHandle(
    ref,
    () => ({
      fitToCoordinates(coordinates, { edges, isAnimated }) {
        // For no places, `toBoxAround` would give the box it starts from, with west at 180 and
        // east at -180.
        if (coordinates.length === 0) return;
        map?.fitBounds(toBounds(toBoxAround(coordinates)), { ...toPadding(edges), animate: isAnimated });
      },
      // Leaflet counts in seconds: 500 milliseconds become 0.5, and 0 moves the map without
      // animation.
      moveTo: (region, milliseconds) =>
        void map?.fitBounds(toBounds(toBox(region)), { animate: milliseconds > 0, duration: milliseconds / 1000 }),
      panTo: ({ latitude, longitude }, milliseconds) =>
        void map?.panTo([latitude, longitude], { animate: milliseconds > 0, duration: milliseconds / 1000 }),
      getPosition: async () => map && readPosition(map),
    }),
    [map],
  );

  // The handle is rebuilt with the map before this effect runs, so `onReady` can already move the
  // map through `ref`.
  useEffect(() => {
    if (map) latest.current.onReady?.();
  }, [map]);

  return (
    <View style={styles.whole}>
      <div ref={container} style={{ position: 'absolute', inset: 0, zIndex: 0, background: ground, font: 'inherit' }}>
        {map &&
          // biome-ignore lint/suspicious/noArrayIndexKey: drawings have no other name.
          overlays.map((drawing, at) => <LeafletDrawing key={at} map={map} drawing={drawing} />)}
        <MarkerLayerContext value={markerLayer}>
          {markerLayer && children}
          {markerLayer && userPosition && (
            <MarkerView coordinates={userPosition} centerOffset={{ x: 0, y: 0 }}>
              <PositionDot />
            </MarkerView>
          )}
        </MarkerLayerContext>
      </div>
      <Credits />
    </View>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1, alignSelf: 'stretch' } });
