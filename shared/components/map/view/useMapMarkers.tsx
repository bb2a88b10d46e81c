/*
 * Turns markers into the React elements that a map draws, and passes on which of them are within
 * the bounds. The grouping comes from useGroupedClusters; the memo then walks the groups, drawing
 * single markers as they are and clusters through the config of their kind. Markers without
 * affiliation come last.
 */
import { Fragment, type ReactElement, useMemo } from 'react';
import type { Bounds } from './bounds';
import { Cluster } from './clusters/Cluster';
import { useGroupedClusters } from './clusters/useGroupedClusters';
import { isMarkerCluster } from './points';
import type { ClusterAffiliation, ClusterConfig, ClustersConfig, MapMarker } from './types';
import { MAX_MAP_ZOOM } from './zoom';

const clusterOptions = {
  small: { Radius: 43, maxZoom: MAX_MAP_ZOOM },
  big: { Radius: 100, maxZoom: MAX_MAP_ZOOM },
};

/** What lies on a map, and which of the markers are in sight. */
export function useMapMarkers(
  markers: readonly MapMarker[],
  bounds: Bounds | undefined,
  zoom: number | undefined,
  enableClustering = false,
  clustersConfig: ClustersConfig = {},
) {
  // One big marker is enough to give the whole map the wide radius: 100 instead of 43, for the
  // small ones too.
  const renderType = markers.some((marker) => marker.renderType === 'big') ? 'big' : 'small';
  const { groupedClusters, markersWithinBounds } = useGroupedClusters(
    enableClustering,
    markers,
    bounds,
    zoom,
    clusterOptions[renderType],
  );
  const components = useMemo(() => {
    const drawn: ReactElement[] = [];
    const draw = ({ key, Marker }: MapMarker) => drawn.push(<Fragment key={key}>{Marker}</Fragment>);
    for (const [affiliation, { markers: points, index }] of Object.entries(groupedClusters.withAffiliation)) {
      // Each kind's own things are all that its clusters hold.
      const config = clustersConfig[affiliation as ClusterAffiliation] as ClusterConfig | undefined;
      for (const point of points) {
        // A cluster whose kind has no config draws nothing.
        if (!isMarkerCluster(point)) draw(point.properties.marker);
        else if (config) {
          // Each cluster gets the index of its own group, and learns whether the zoom equals
          // MAX_MAP_ZOOM. That comparison is why the memo depends on zoom.
          drawn.push(
            <Cluster
              key={`${affiliation}-${point.id}`}
              cluster={point}
              index={index}
              isMaxAllowedZoom={zoom === MAX_MAP_ZOOM}
              {...config}
            />,
          );
        }
      }
    }
    for (const { properties } of groupedClusters.withoutAffiliation) draw(properties.marker);
    return drawn;
  }, [groupedClusters, clustersConfig, zoom]);
  return { components, markersWithinBounds };
}
