/*
 * Picks out the records that have a position and wraps items for a map, keeping each whole item as
 * `ref`.
 */
import type { GeolocatedItem, Geolocation } from '../geolocation';

type Located = { id: string; geolocation?: Geolocation };

export const getModularFolderGeolocation = (record: Located) => record.geolocation;

export const modularFolderHasGeolocation = (record: Located) => Boolean(record.geolocation);

export const getGeolocatedModularFolders = <Item extends Located>(records: readonly Item[]) =>
  records.filter(modularFolderHasGeolocation);

/**
 * Filters nothing: an item without a position comes through with an undefined `geolocation`, so
 * callers filter first if they need one.
 */
const toGeolocatedItems = <Item extends Located>(items: readonly Item[]): GeolocatedItem<Item>[] =>
  items.map((ref) => ({ ref, id: ref.id, geolocation: ref.geolocation }));

export const formatGeolocatedModularFolders = toGeolocatedItems;
export const formatGeolocatedModularFolderAttachments = toGeolocatedItems;
