import { useEffect, useRef } from 'react';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { getAddressWithOptionalData } from 'shared/core/geocoding';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { wait } from 'shared/core/runtime/sagaHelpers';
import { useLatest } from 'shared/uiKit/hooks';
import type { MapDisplayerProps } from './MapDisplayer';

/** Nobody who confirms a place waits longer for its address. */
const NAMING_MS = 2000;

/** Hands over where somebody moves the map. Only the latest move counts, however late the address of an earlier one comes. */
export function useMoves({ location, setLocation }: Pick<MapDisplayerProps, 'location' | 'setLocation'>) {
  const latest = useLatest(setLocation);
  const lastMove = useRef(0);
  const naming = useRef<Promise<unknown>>(undefined);
  const reportDrawn = useRef<() => void>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the owner has been drawn with the new place
  useEffect(() => reportDrawn.current?.(), [location]);
  const tell = (place: Geolocation) =>
    new Promise<void>((resolve) => {
      reportDrawn.current = resolve;
      latest.current(place);
    });
  const forget = () => {
    lastMove.current += 1;
    naming.current = undefined;
  };

  async function name(coords: Coordinates): Promise<void> {
    forget();
    const move = lastMove.current;
    // At once: whoever confirms before the address has come means what the map shows.
    const isTold = tell({ coords });
    const address = await getAddressWithOptionalData(coords);
    // Whoever waits for this wants to find it with the owner.
    await isTold;
    if (address && move === lastMove.current) await tell({ coords, address });
  }
  return {
    forget,
    follow(coords: Coordinates) {
      naming.current = name(coords);
    },
    whenNamed: () => Promise.race([naming.current, wait(NAMING_MS)]),
  };
}
