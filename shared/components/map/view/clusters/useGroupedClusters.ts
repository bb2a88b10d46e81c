/*
 * Groups markers in two stages: the costly index is built from the markers and options, and moving
 * the map only queries it with new bounds and zoom.
 */
import { useMemo } from 'react';
import type { Bounds } from '../bounds';
import type { MapMarker } from '../types';
import {
  type ClusterOptions,
  findClusters,
  findWithinBounds,
  type GroupedClusters,
  groupMarkers,
  nothingGrouped,
} from './groupMarkers';

/** What to draw instead of markers that would lie on each other. Nothing, before the map has said what it shows. */
export function useGroupedClusters(
  enabled: boolean,
  markers: readonly MapMarker[],
  bounds: Bounds | undefined,
  zoom: number | undefined,
  options: ClusterOptions,
) {
  // `options` needs a stable identity, or every render builds the index anew.
  const groups = useMemo(() => {
    // Without an affiliation no marker enters an index, so each is drawn by itself.
    const each = enabled ? markers : markers.map((marker) => ({ ...marker, clusterAffiliation: undefined }));
    return each.length > 0 ? groupMarkers(each, options) : nothingGrouped;
  }, [enabled, markers, options]);
  const groupedClusters = useMemo(
    (): GroupedClusters => ({
      withAffiliation: bounds ? findClusters(groups, bounds, zoom ?? 0) : {},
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
