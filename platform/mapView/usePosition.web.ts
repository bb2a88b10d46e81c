import { useEffect, useState } from 'react';
import type { Coordinates } from './contract';

export function usePosition(isWanted: boolean): Coordinates | undefined {
  const [position, setPosition] = useState<Coordinates>();
  useEffect(() => {
    if (!isWanted) return;
    const watch = navigator.geolocation.watchPosition(
      ({ coords: { latitude, longitude } }) => setPosition({ latitude, longitude }),
      () => setPosition(undefined),
      // Who has just asked for the position elsewhere is told nothing anew until it changes.
      { maximumAge: 60_000 },
    );
    return () => navigator.geolocation.clearWatch(watch);
  }, [isWanted]);
  return position;
}
