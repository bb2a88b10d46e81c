import { MapView, type MapViewHandle, MarkerView, type Region } from 'platform/mapView';
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { wait } from 'shared/core/runtime/sagaHelpers';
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

  const isElsewhere = (region: Region) => isEditing && !isCentredOn(location?.coords ?? initialRegion, region);
  const compare = useLatest(() => {
    if (shown.current && isElsewhere(shown.current)) follow(centreOf(shown.current));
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

  /** Whoever confirms a place while the map still glides means what is in its middle: it stops there. */
  async function settle(): Promise<void> {
    const region = (await map.current?.getPosition())?.region;
    if (!region || !isElsewhere(region)) return;
    // The map may just be on its way to a place that was searched for.
    if (ignoring.current !== undefined) return wait(IGNORE_MS);
    // Where it came to rest was compared then.
    if (isCentredOn(shown.current ?? initialRegion, region)) return;
    map.current?.panTo(region, 0);
    note(region);
  }

  useImperativeHandle(ref, () => ({
    focusOnLocation: ({ coords }) => moveTo(closerRegion(coords, shown.current)),
    whenNamed: () => settle().then(whenNamed),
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
