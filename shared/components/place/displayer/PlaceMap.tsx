import { MapView, type MapViewHandle, MarkerView, type Region } from 'platform/mapView';
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLatest, useUpdate } from 'shared/uiKit/hooks';
import { CENTER_HEADER_HEIGHT, CenterMarker } from './CenterMarker';
import type { MapDisplayerProps } from './MapDisplayer';
import { centreOf, closeRegion, closerRegion, isCentredOn } from './regions';
import { useMoves } from './useMoves';

/** By then, a move made by the program has been reported, with whatever the map passed on its way. */
const IGNORE_MS = 1100;

type PlaceMapProps = Omit<MapDisplayerProps, 'forceSkeleton' | 'centerOnCoordinates'> & { startRegion: Region };

/** The map itself, which is loaded once somebody needs it. */
export function PlaceMap({ ref, location, setLocation, isEditing, centerMarker, startRegion }: PlaceMapProps) {
  const map = useRef<MapViewHandle>(null);
  const shown = useRef<Region>(undefined);
  const ignoring = useRef<ReturnType<typeof setTimeout>>(undefined);
  const { follow, forget, whenNamed } = useMoves({ location, setLocation });
  const [initialRegion] = useState(() => (location ? closeRegion(location.coords) : startRegion));

  const compare = useLatest(() => {
    const region = shown.current;
    if (isEditing && region && !isCentredOn(location?.coords ?? initialRegion, region)) follow(centreOf(region));
  });
  function note(region: Region): void {
    shown.current = region;
    if (ignoring.current === undefined) compare.current();
  }
  function moveTo(region: Region): void {
    forget();
    shown.current = region;
    clearTimeout(ignoring.current);
    ignoring.current = setTimeout(() => {
      ignoring.current = undefined;
      // Somebody may have moved the map on meanwhile.
      compare.current();
    }, IGNORE_MS);
    map.current?.moveTo(region, 0);
  }
  useEffect(() => () => clearTimeout(ignoring.current), []);

  useImperativeHandle(ref, () => ({
    focusOnLocation: ({ coords }) => moveTo(closerRegion(coords, shown.current)),
    whenNamed,
  }));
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

const styles = StyleSheet.create({
  map: { flex: 1 },
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
});
