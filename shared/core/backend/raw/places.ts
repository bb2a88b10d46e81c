import type { RawCoordinates } from './value';

/**
 * What the back end answers below `/maps-proxy`, in the format that services for places have made common:
 * `place/autocomplete/json?input=`, `place/details/json?place_id=` and `geocode/json?address=`, each with `key` and
 * `language`.
 */
export type RawPlaceAnswers = {
  'place/autocomplete/json': { status: string; predictions?: readonly RawPlaceSuggestion[] };
  'place/details/json': { status: string; result?: RawPlaceDetails };
  'geocode/json': { status: string; results?: readonly RawGeocodingResult[] };
};

export type RawPlaceSuggestion = {
  description: string;
  place_id: string;
  matched_substrings?: readonly { offset: number; length: number }[];
};

type RawPosition = { lat: RawCoordinates['latitude']; lng: RawCoordinates['longitude'] };

export type RawPlaceDetails = { geometry: { location: RawPosition } };

export type RawGeocodingResult = RawPlaceDetails & {
  address_components?: readonly { long_name: string }[];
  formatted_address: string;
  place_id: string;
};
