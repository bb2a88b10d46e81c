import type { Region } from 'platform/mapView/contract';
import { useEffect, useState } from 'react';
import { FRANCE_COORDINATES } from 'shared/core/domain/constants';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { getDeviceTimeZoneGeoLocation } from 'shared/core/geocoding';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { wait } from 'shared/core/runtime/sagaHelpers';
import { useLatest } from 'shared/uiKit/hooks';
import { closeRegion, wideRegion } from './regions';

type Start = {
  location?: Geolocation;
  /** Something better than a guess may still come. */
  isWaiting: boolean;
  centerOnCoordinates?: Coordinates;
  /** Told once when the map starts without a place. */
  onGuess: () => void;
};

/** Nobody waits longer for a map that only starts nearer. */
const GUESS_MS = 2000;

async function guessRegion(): Promise<Region> {
  const finding = getDeviceTimeZoneGeoLocation().catch((error) => {
    console.error('Cannot find the city of the time zone', error);
    return undefined;
  });
  const city = await Promise.race([finding, wait(GUESS_MS).then(() => undefined)]);
  return wideRegion(city?.coords ?? FRANCE_COORDINATES);
}

/** What the map shows first, once that is known. */
export function useStartRegion({ location, isWaiting, centerOnCoordinates, onGuess }: Start): Region | undefined {
  const [region, setRegion] = useState<Region>();
  const latest = useLatest(onGuess);
  // A place may be searched for before there is a map.
  if (!region && location) setRegion(closeRegion(location.coords));
  const isNeeded = !region && !location && !isWaiting;

  useEffect(() => {
    if (!isNeeded) return;
    let isOver = false;
    const start = (found: Region) => {
      if (isOver) return;
      setRegion(found);
      latest.current();
    };
    if (centerOnCoordinates) start(closeRegion(centerOnCoordinates));
    else void guessRegion().then(start);
    return () => {
      isOver = true;
    };
  }, [isNeeded, centerOnCoordinates, latest]);
  return region;
}
