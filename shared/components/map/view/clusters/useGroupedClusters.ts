import { useMemo } from 'react';
import type { Bounds } from '../bounds';
import type { ClusterAffiliation, ClusterPoint, MapMarker, MarkerPoint } from '../types';
import {
  type ClusterIndex,
  type ClusterOptions,
  findWithinBounds,
  groupMarkers,
  type MarkerGroups,
  nothingGrouped,
} from './groupMarkers';

type AffiliationGroup = { markers: readonly (ClusterPoint | MarkerPoint)[]; index: ClusterIndex };

export type GroupedClusters = {
  withAffiliation: Partial<Record<ClusterAffiliation, AffiliationGroup>>;
  withoutAffiliation: readonly MarkerPoint[];
};

/** Of the visible width and height. So far around the map markers are there before a finger brings them into sight. */
const MARGIN = 0.5;

function findClusters({ withAffiliation }: MarkerGroups, bounds: Bounds | undefined, zoom: number) {
  const groups: GroupedClusters['withAffiliation'] = {};
  if (!bounds) return groups;
  const [west, south, east, north] = bounds;
  const [width, height] = [(east - west) * MARGIN, (north - south) * MARGIN];
  const surroundings: Bounds = [west - width, south - height, east + width, north + height];
  for (const [affiliation, index] of withAffiliation) {
    const markers = index.getClusters(surroundings, zoom) as (ClusterPoint | MarkerPoint)[];
    groups[affiliation] = { markers, index };
  }
  return groups;
}

/** What to draw instead of markers that would lie on each other. Nothing, before the map has said what it shows. */
export function useGroupedClusters(
  enabled: boolean,
  markers: readonly MapMarker[],
  bounds: Bounds | undefined,
  zoom: number | undefined,
  options: ClusterOptions,
) {
  const groups = useMemo(() => {
    const each = enabled ? markers : markers.map((marker) => ({ ...marker, clusterAffiliation: undefined }));
    return each.length > 0 ? groupMarkers(each, options) : nothingGrouped;
  }, [enabled, markers, options]);
  const groupedClusters = useMemo(
    (): GroupedClusters => ({
      withAffiliation: findClusters(groups, bounds, zoom ?? 0),
      withoutAffiliation: groups.withoutAffiliation,
    }),
    [groups, bounds, zoom],
  );
  const markersWithinBounds = useMemo(
    () => (bounds ? findWithinBounds(groups, bounds, options) : []),
    [groups, bounds, options],
  );
  return { groupedClusters, markersWithinBounds };
}
