import type { Coordinates } from '../runtime/helpers';

export type Geolocation = {
  coords: Coordinates;
  address?: { description: string; googlePlaceId?: string };
};

/** What a map shows. `ref` is the thing that is there. */
export type GeolocatedItem<Ref> = { ref: Ref; id: string; geolocation?: Geolocation };
