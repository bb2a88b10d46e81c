/*
 * Draws a cluster at its coordinates and hands its markers to the renderer and, when pressed, to
 * `onPress`, along with whether zooming in further could still part them.
 */
import { MarkerView } from 'platform/mapView';
import { useMemo, useState } from 'react';
import { Pressable } from 'shared/uiKit';
import { getClusterId, getMarkerCoordinates } from '../points';
import type { ClusterConfig, ClusterPoint, MarkerPoint } from '../types';
import type { ClusterIndex } from './groupMarkers';

type ClusterProps = ClusterConfig & {
  cluster: ClusterPoint;
  /**
   * Must be the index that the cluster came from, since its id means nothing in another.
   */
  index: ClusterIndex;
  isMaxAllowedZoom: boolean;
};

/** One marker in place of several. */
export function Cluster({ cluster, index, isMaxAllowedZoom, ClusterRenderer, onPress }: ClusterProps) {
  const [isPressed, setPressed] = useState(false);
  const id = getClusterId(cluster) ?? 0;
  // The library returns ten leaves unless told otherwise, and the count shown is the length of
  // this list.
  const leaves = useMemo(() => index.getLeaves(id, Number.POSITIVE_INFINITY) as MarkerPoint[], [index, id]);
  // What lies at one and the same place never parts.
  const isMaxZoom = () => isMaxAllowedZoom || index.getClusterExpansionZoom(id) > index.options.maxZoom;

  return (
    <MarkerView coordinates={getMarkerCoordinates(cluster)}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={String(leaves.length)}
        onPress={() => onPress(leaves, isMaxZoom())}
        onPressIn={() => setPressed(true)}
        onPressOut={() => setPressed(false)}
      >
        <ClusterRenderer isHovered={isPressed} markerCount={leaves.length} markers={leaves} />
      </Pressable>
    </MarkerView>
  );
}
