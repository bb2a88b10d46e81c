import type { ReactElement } from 'react';
import type { GeolocatedElement, MapMarker } from 'shared/components/map/view';
import type { GeolocatedItem } from 'shared/core/domain/geolocation';

type Located = MapMarker['element']['ref'];

/** A flat map ends before the poles, and above its last marker there has to be room for the pin. */
const LAST_LATITUDE = 84.9;

/** A single place without its numbers would take the whole map down. */
const hasPlace = <Ref extends Located>(item: GeolocatedItem<Ref>): item is GeolocatedElement<Ref> =>
  Number.isFinite(item.geolocation?.coords?.latitude) && Number.isFinite(item.geolocation?.coords?.longitude);

/** What lies beyond the edge of the map stands at it. */
function bringOntoMap<Ref extends Located>(element: GeolocatedElement<Ref>): GeolocatedElement<Ref> {
  const { latitude, longitude } = element.geolocation.coords;
  if (Math.abs(latitude) <= LAST_LATITUDE) return element;
  return { ...element, geolocation: { coords: { latitude: Math.sign(latitude) * LAST_LATITUDE, longitude } } };
}

/** What a map shows of these things. Those without a place aren't on it. */
export const buildMapMarkers = <Ref extends Located>(
  items: readonly GeolocatedItem<Ref>[],
  look: Pick<MapMarker, 'clusterAffiliation' | 'renderType'>,
  renderMarker: (element: GeolocatedElement<Ref>) => ReactElement,
): MapMarker<Ref>[] =>
  items
    .filter(hasPlace)
    .map(bringOntoMap)
    .map((element) => ({ ...look, key: element.id, element, Marker: renderMarker(element) }));
