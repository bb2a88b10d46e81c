import type { ReactElement } from 'react';
import type { GeolocatedElement, MapMarker } from 'shared/components/map/view';
import type { GeolocatedItem } from 'shared/core/domain/geolocation';

type Located = MapMarker['element']['ref'];

/** What a map shows of these things. Those without a place aren't on it. */
export const buildMapMarkers = <Ref extends Located>(
  items: readonly GeolocatedItem<Ref>[],
  look: Pick<MapMarker, 'clusterAffiliation' | 'renderType'>,
  renderMarker: (element: GeolocatedElement<Ref>) => ReactElement,
): MapMarker<Ref>[] =>
  items.filter(hasPlace).map((element) => ({ ...look, key: element.id, element, Marker: renderMarker(element) }));

const hasPlace = <Ref extends Located>(item: GeolocatedItem<Ref>): item is GeolocatedElement<Ref> =>
  item.geolocation?.coords !== undefined;
