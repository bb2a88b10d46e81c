/*
 * Suggests places for a text and then finds the coordinates of the one chosen. Both requests go
 * through the maps proxy, whose errors reach the caller, so an empty list or undefined means that
 * nothing was found.
 */
import type { RawPlaceSuggestion } from '../backend/raw/places';
import type { Geolocation } from '../domain/geolocation';
import { i18n } from '../localisation';
import { askMapsProxy } from './mapsProxy';

export type PlaceSuggestion = RawPlaceSuggestion;

const getLanguage = () => i18n.t('language');

/** The places that somebody may mean who has written so much. */
export async function fetchPlaceSuggestions(input: string): Promise<readonly PlaceSuggestion[]> {
  const { predictions = [] } = await askMapsProxy('place/autocomplete/json', { input, language: getLanguage() });
  return predictions;
}

export async function fetchPlace({ place_id, description }: PlaceSuggestion): Promise<Geolocation | undefined> {
  const { result } = await askMapsProxy('place/details/json', { place_id, language: getLanguage() });
  if (!result) return undefined;
  const { lat: latitude, lng: longitude } = result.geometry.location;
  // Keeps the description that was picked; only the coordinates come from the details.
  return { coords: { latitude, longitude }, address: { description, googlePlaceId: place_id } };
}
