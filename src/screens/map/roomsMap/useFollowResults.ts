import { useEffect, useRef } from 'react';
import { useDispatch } from 'react-redux';
import type { MapMarker } from 'shared/components/map/view';
import type { RoomFilters } from 'shared/core/modules/filter';
import { geolocationContextActions } from 'shared/core/modules/room';

type Results = { filters: RoomFilters; markers: readonly MapMarker[]; isSettled: boolean };

/** Whoever looks for a room sees where it is: with each search the map goes to what was found. */
export function useFollowResults({ filters, markers, isSettled }: Results): void {
  const dispatch = useDispatch();
  /** The map opens on what there is. */
  const shown = useRef(markers.length > 0 ? filters : undefined);
  useEffect(() => {
    if (!isSettled || markers.length === 0 || shown.current === filters) return;
    shown.current = filters;
    const boundsList = markers.map(({ element }) => element.geolocation.coords);
    dispatch(geolocationContextActions({ actions: [{ type: 'zoomOnBounds', boundsList }] }));
  }, [dispatch, filters, markers, isSettled]);
}
