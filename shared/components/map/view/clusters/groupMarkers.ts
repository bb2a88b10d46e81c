import Supercluster from 'supercluster';
import type { Bounds } from '../bounds';
import type { ClusterAffiliation, ClusterPoint, MapMarker, MarkerPoint } from '../types';

export type ClusterOptions = { Radius: number; maxZoom: number };

type MarkerProperties = MarkerPoint['properties'];
export type ClusterIndex = Supercluster<MarkerProperties>;

export type MarkerGroups = {
  withAffiliation: ReadonlyMap<ClusterAffiliation, ClusterIndex>;
  withoutAffiliation: readonly MarkerPoint[];
};

export const nothingGrouped: MarkerGroups = { withAffiliation: new Map(), withoutAffiliation: [] };

function toPoint(marker: MapMarker): MarkerPoint {
  const { latitude, longitude } = marker.element.geolocation.coords;
  return {
    type: 'Feature',
    properties: { marker },
    geometry: { type: 'Point', coordinates: [longitude, latitude] },
  };
}

/** Finds out for every zoom which markers would lie on each other. Only those of one affiliation form clusters. */
export function groupMarkers(markers: readonly MapMarker[], { Radius, maxZoom }: ClusterOptions): MarkerGroups {
  const points = new Map<ClusterAffiliation | undefined, MarkerPoint[]>();
  for (const marker of markers) {
    const group = points.get(marker.clusterAffiliation);
    if (group) group.push(toPoint(marker));
    else points.set(marker.clusterAffiliation, [toPoint(marker)]);
  }
  const withAffiliation = new Map<ClusterAffiliation, ClusterIndex>();
  for (const [affiliation, group] of points) {
    // By default the library counts the radius on tiles of 512 pixels.
    const options = { radius: Radius, maxZoom, extent: 256 };
    if (affiliation) withAffiliation.set(affiliation, new Supercluster<MarkerProperties>(options).load(group));
  }
  return { withAffiliation, withoutAffiliation: points.get(undefined) ?? [] };
}

type AffiliationGroup = { markers: readonly (ClusterPoint | MarkerPoint)[]; index: ClusterIndex };

export type GroupedClusters = {
  withAffiliation: Partial<Record<ClusterAffiliation, AffiliationGroup>>;
  withoutAffiliation: readonly MarkerPoint[];
};

/** Of the visible width and height. So far around the map markers are there before a finger brings them into sight. */
const MARGIN = 0.5;

export function findClusters({ withAffiliation }: MarkerGroups, bounds: Bounds, zoom: number) {
  const groups: GroupedClusters['withAffiliation'] = {};
  const [west, south, east, north] = bounds;
  const [width, height] = [(east - west) * MARGIN, (north - south) * MARGIN];
  const surroundings: Bounds = [west - width, south - height, east + width, north + height];
  for (const [affiliation, index] of withAffiliation) {
    const markers = index.getClusters(surroundings, zoom) as (ClusterPoint | MarkerPoint)[];
    groups[affiliation] = { markers, index };
  }
  return groups;
}

/** Also across the date line, where the bounds go on beyond 180 degrees. */
function isWithin([west, south, east, north]: Bounds, { geometry }: MarkerPoint): boolean {
  const [longitude = 0, latitude = 0] = geometry.coordinates;
  const fromWest = (((longitude - west) % 360) + 360) % 360;
  return fromWest <= east - west && latitude >= south && latitude <= north;
}

export function findWithinBounds(groups: MarkerGroups, bounds: Bounds, { maxZoom }: ClusterOptions): MarkerPoint[] {
  const found = groups.withoutAffiliation.filter((point) => isWithin(bounds, point));
  // Beyond the last zoom that has clusters, the library lists every marker by itself.
  for (const index of groups.withAffiliation.values()) {
    for (const point of index.getClusters(bounds, maxZoom + 1)) found.push(point as MarkerPoint);
  }
  return found;
}
