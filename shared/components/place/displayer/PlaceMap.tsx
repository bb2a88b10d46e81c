import { MapView, type MapViewHandle, MarkerView, type Region } from 'platform/mapView';
import { useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { areGeoCoordinatesDifferent, getAddressWithOptionalData } from 'shared/core/geocoding';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { useLatest, useUpdate } from 'shared/uiKit/hooks';
import { CENTER_HEADER_HEIGHT, CenterMarker } from './CenterMarker';
import type { MapDisplayerProps } from './MapDisplayer';
import { centreOf, closeRegion, closerRegion, isCentredOn } from './regions';

/** By then, a move made by the program has been reported. */
const IGNORE_MS = 1100;

/** Hands over where somebody moves the map. Only the latest move counts, however late the address of an earlier one comes. */
function useMoves(location: Geolocation | undefined, setLocation: MapDisplayerProps['setLocation']) {
  const latest = useLatest({ location, setLocation });
  const lastMove = useRef(0);
  const forget = () => {
    lastMove.current += 1;
  };

  async function follow(coords: Coordinates): Promise<void> {
    forget();
    const move = lastMove.current;
    // At once: whoever confirms before the address has come means what the map shows.
    latest.current.setLocation({ coords });
    const address = await getAddressWithOptionalData(coords);
    if (address && move === lastMove.current) latest.current.setLocation({ coords, address });
  }
  return { follow, forget };
}

export function PlaceMap({ ref, location, setLocation, isEditing, centerMarker, startRegion }: PlaceMapProps) {
  const map = useRef<MapViewHandle>(null);
  const shown = useRef<Region>(undefined);
  const target = useRef<{ coords: Coordinates; until: number }>(undefined);
  const { follow, forget } = useMoves(location, setLocation);
  const [initialRegion] = useState(() => (location ? closeRegion(location.coords) : startRegion));

  function moveTo(region: Region): void {
    forget();
    target.current = { coords: region, until: performance.now() + IGNORE_MS };
    map.current?.moveTo(region, 0);
  }

  function note(region: Region): void {
    shown.current = region;
    const { coords, until } = target.current ?? {};
    const isOwnMove = coords && until && performance.now() < until && isCentredOn(coords, region);
    const centre = centreOf(region);
    if (isEditing && !isOwnMove && areGeoCoordinatesDifferent(centre, location?.coords)) void follow(centre);
  }

  useImperativeHandle(ref, () => ({ focusOnLocation: ({ coords }) => moveTo(closerRegion(coords, shown.current)) }));
  useUpdate(() => {
    forget();
    if (location && shown.current) moveTo({ ...shown.current, ...location.coords });
  }, [isEditing]);

  return (
    <View style={styles.map}>
      <MapView
        ref={map}
        initialRegion={initialRegion}
        type="hybrid"
        showsUserPosition
        onRegionChange={({ region }) => note(region)}
      >
        {!isEditing && location && (
          <MarkerView coordinates={location.coords} zIndex={2}>
            <CenterMarker height={CENTER_HEADER_HEIGHT} bottom={0} />
          </MarkerView>
        )}
      </MapView>
      {isEditing && (
        <View style={styles.centre}>{centerMarker ?? <CenterMarker color="GREY" height={CENTER_HEADER_HEIGHT} />}</View>
      )}
    </View>
  );
}

type PlaceMapProps = Omit<MapDisplayerProps, 'forceSkeleton' | 'centerOnCoordinates'> & { startRegion: Region };

const styles = StyleSheet.create({
  map: { flex: 1 },
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
});
