import { useEffect, useRef } from 'react';
import { useDispatch } from 'react-redux';
import type { MapMarker } from 'shared/components/map/view';
import type { RoomFilters } from 'shared/core/modules/filter';
import { geolocationContextActions } from 'shared/core/modules/room';

type Results = { filters: RoomFilters; markers: readonly MapMarker[]; isSettled: boolean };

/**
 * Whoever looks for a room sees where it is: with each search the map goes to what was found. It opens on the rooms that
 * are at hand, and shows the others too once all have come, unless somebody has touched it by then. Gives what the view
 * around the map needs to notice that.
 */
export function useFollowResults({ filters, markers, isSettled }: Results) {
  const dispatch = useDispatch();
  const opened = useRef(filters);
  const isTouched = useRef(false);
  const shown = useRef(isSettled && markers.length > 0 ? filters : undefined);
  useEffect(() => {
    if (!isSettled || markers.length === 0 || shown.current === filters) return;
    shown.current = filters;
    if (isTouched.current && filters === opened.current) return;
    const boundsList = markers.map(({ element }) => element.geolocation.coords);
    dispatch(geolocationContextActions({ actions: [{ type: 'zoomOnBounds', boundsList }] }));
  }, [dispatch, filters, markers, isSettled]);
  return {
    onStartShouldSetResponderCapture() {
      isTouched.current = true;
      return false;
    },
  };
}
