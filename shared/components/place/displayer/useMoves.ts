import { useRef } from 'react';
import { getAddressWithOptionalData } from 'shared/core/geocoding';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { wait } from 'shared/core/runtime/sagaHelpers';
import { useLatest } from 'shared/uiKit/hooks';
import type { MapDisplayerProps } from './MapDisplayer';

/** Nobody who confirms a place waits longer for its address. */
const NAMING_MS = 2000;

/** Hands over where somebody moves the map. Only the latest move counts, however late the address of an earlier one comes. */
export function useMoves(setLocation: MapDisplayerProps['setLocation']) {
  const latest = useLatest(setLocation);
  const lastMove = useRef(0);
  const naming = useRef<Promise<unknown>>(undefined);
  const forget = () => {
    lastMove.current += 1;
  };

  async function name(coords: Coordinates): Promise<void> {
    forget();
    const move = lastMove.current;
    // At once: whoever confirms before the address has come means what the map shows.
    latest.current({ coords });
    const address = await getAddressWithOptionalData(coords);
    if (address && move === lastMove.current) latest.current({ coords, address });
  }
  return {
    forget,
    follow(coords: Coordinates) {
      naming.current = name(coords);
    },
    whenNamed: () => Promise.race([naming.current, wait(NAMING_MS)]),
  };
}
