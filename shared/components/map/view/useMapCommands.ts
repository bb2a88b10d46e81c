import { useIsFocused } from '@react-navigation/native';
import type { MapViewHandle } from 'platform/mapView';
import { type RefObject, useEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import { selectGeolocationContext } from 'shared/core/modules/room';

/** Room for the markers, which stand above their places. */
export const fitEdges = { top: 100, bottom: 100, left: 50, right: 50 };

/** Does what a press on a cluster has asked for. Only new wishes count, and only on the map that is looked at. */
export function useMapCommands(map: RefObject<MapViewHandle | null>): void {
  const { actions } = useSelector(selectGeolocationContext);
  const isFocused = useIsFocused();
  const done = useRef(actions);
  useEffect(() => {
    if (done.current === actions) return;
    done.current = actions;
    if (!isFocused) return;
    for (const action of actions ?? []) {
      if (action.type !== 'zoomOnBounds') continue;
      map.current?.fitToCoordinates(action.boundsList, { edges: fitEdges, isAnimated: true });
    }
  }, [actions, isFocused, map]);
}
