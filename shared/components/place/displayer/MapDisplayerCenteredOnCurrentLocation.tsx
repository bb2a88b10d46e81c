import { useEffect, useRef } from 'react';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { Geocoding } from 'shared/core/geocoding';
import { i18n } from 'shared/core/localisation';
import { wait } from 'shared/core/runtime/sagaHelpers';
import { useCombinedRefs, useLatest } from 'shared/uiKit/hooks';
import { hasCurrentGPSLocation, useCurrentGPSLocation } from '../useCurrentGPSLocation';
import { MapDisplayer, type MapDisplayerHandle, type MapDisplayerProps } from './MapDisplayer';

/** Longer than that, nobody is kept from sending where they are for want of its address. It may still come. */
const ADDRESS_MS = 3000;

/** Starts where the phone is. Without any other place, that is the place. */
export function MapDisplayerCenteredOnCurrentLocation({ ref, ...props }: MapDisplayerProps) {
  const map = useRef<MapDisplayerHandle>(null);
  const currentLocation = useCurrentGPSLocation();
  const isFetched = hasCurrentGPSLocation(currentLocation);
  const { coordinates } = currentLocation;
  const latest = useLatest(props);
  const sharedRef = useCombinedRefs(map, ref);

  useEffect(() => {
    if (!isFetched || latest.current.location) return;
    if (!coordinates) return latest.current.setLocation(undefined);
    let isOver = false;
    // A position that came late finds the map elsewhere.
    map.current?.focusOnLocation({ coords: coordinates });
    let proposed: Geolocation | undefined;
    const propose = (place: Geolocation) => {
      // Somebody may have chosen another place meanwhile.
      if (isOver || latest.current.location !== proposed) return;
      proposed = place;
      latest.current.setLocation(place);
    };
    void Geocoding.getGeolocationFromCoordinates(coordinates, i18n.language).then(propose);
    void wait(ADDRESS_MS).then(() => proposed ?? propose({ coords: coordinates }));
    return () => {
      isOver = true;
    };
  }, [isFetched, coordinates, latest]);

  return (
    <MapDisplayer
      {...props}
      ref={sharedRef}
      forceSkeleton={props.forceSkeleton || !isFetched}
      centerOnCoordinates={props.centerOnCoordinates ?? coordinates}
    />
  );
}
