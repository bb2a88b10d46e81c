/*
 * Joins the cluster settings for a map of pins with the state of a list panel, so that one press
 * can lead to either. The caller gets both back and has to render the panel itself.
 */
import { useMemo } from 'react';
import { useDispatch } from 'react-redux';
import { type ClusterConfig, getMarkerBounds } from 'shared/components/map/view';
import type { ModularFolder } from 'shared/core/domain/record/types';
import { geolocationContextActions } from 'shared/core/modules/room';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { SimpleCluster } from './SimpleCluster';
import { useClusterPanel } from './useClusterPanel';

/** A press on a cluster of pins leads nearer to them, and where no map can part them to a list. */
export function usePinClusters<Item extends ModularFolder | RoomCard>() {
  const dispatch = useDispatch();
  const { open, panel } = useClusterPanel<Item>();
  const clusterConfig = useMemo(
    (): ClusterConfig<Item> => ({
      ClusterRenderer: SimpleCluster,
      // At the last zoom level the elements behind all the leaves go to the panel. Before that
      // only their bounds go to the store, as a zoomOnBounds action, and the panel stays shut.
      onPress(leaves, isMaxZoom) {
        if (isMaxZoom) return open(leaves.map(({ properties }) => properties.marker.element.ref));
        const boundsList = getMarkerBounds(leaves);
        dispatch(geolocationContextActions({ actions: [{ type: 'zoomOnBounds', boundsList }] }));
      },
    }),
    [dispatch, open],
  );
  return { clusterConfig, panel };
}
