import { useCurrentPosition } from '@maplibre/maplibre-react-native';
import { useMemo } from 'react';
import type { Coordinates } from './contract';

/** Where the phone is, as long as that's wanted. Asks the person for nothing. */
export function usePosition(isWanted: boolean): Coordinates | undefined {
  const { latitude, longitude } = useCurrentPosition({ enabled: isWanted })?.coords ?? {};
  return useMemo(
    () => (latitude === undefined || longitude === undefined ? undefined : { latitude, longitude }),
    [latitude, longitude],
  );
}
