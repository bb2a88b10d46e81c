/*
 * Reads coordinates and cluster ids from GeoJSON points, where longitude comes before latitude.
 */
import type { Coordinates } from 'shared/core/runtime/helpers';
import type { ClusterPoint, MarkerPoint } from './types';

export function getMarkerCoordinates({ geometry }: ClusterPoint | MarkerPoint): Coordinates {
  const [longitude = 0, latitude = 0] = geometry.coordinates;
  return { longitude, latitude };
}

export const isMarkerCluster = (point: ClusterPoint | MarkerPoint): point is ClusterPoint =>
  'cluster' in point.properties && point.properties.cluster;

/**
 * '12' gives 12, while a missing id or 0 gives undefined.
 */
export const getClusterId = ({ id }: { id?: string | number }): number | undefined =>
  id ? Number.parseInt(String(id), 10) : undefined;
