/*
 * Gives the phone's position only while it's wanted and location is allowed, even roughly. The
 * permission is held as state and switches usePosition on, whose new positions an effect passes to
 * onChange.
 */
import { useEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { devicePermissions } from '../permissions';
import type { Coordinates } from './contract';
import { usePosition } from './usePosition';

/** Follows what the person says elsewhere: a phone's question lies over the app, which is active again once it's answered. */
function useIsAllowed(): boolean {
  const [isAllowed, setIsAllowed] = useState(false);
  useEffect(() => {
    // A status may arrive after unmounting, and is then dropped.
    let isGone = false;
    const ask = () =>
      devicePermissions.statusOf('location').then(
        (status) => !isGone && setIsAllowed(status === 'granted' || status === 'limited'),
        (error) => console.error('The location permission is unknown', error),
      );
    ask();
    const { remove } = AppState.addEventListener('change', (state) => state === 'active' && ask());
    const unsubscribe = devicePermissions.subscribe?.(ask);
    return () => {
      isGone = true;
      remove();
      unsubscribe?.();
    };
  }, []);
  return isAllowed;
}

export function useUserPosition(isShown: boolean, onChange?: (coordinates: Coordinates) => void) {
  const isAllowed = useIsAllowed();
  const position = usePosition(isShown && isAllowed);
  // Kept in a ref, so that a new function at each render doesn't repeat an unchanged position.
  const latest = useRef(onChange);
  latest.current = onChange;
  useEffect(() => {
    if (position) latest.current?.(position);
  }, [position]);
  // In a browser usePosition keeps its last position after watching ends, so it's withheld here.
  return isShown && isAllowed ? position : undefined;
}
