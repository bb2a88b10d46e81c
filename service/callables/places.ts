/*
 * Looks up a place by its address, or an address by its coordinates, through the maps service.
 * Both calls do their asking in prepare by way of findPlace, and run merely hands on the result,
 * which is null when nothing was found.
 */
import type { RawGeolocation } from 'shared/core/backend/raw';
import { z } from 'zod';
import type { Question } from '../maps/answerPlaces';
import { coordinates, shortText } from './payloads';
import { prepared, serve } from './serve';
import type { PreparationContext } from './types';

type Context = PreparationContext;

async function findPlace({ maps, budgets, user }: Context, question: Question): Promise<RawGeolocation | null> {
  // Charged to the user before the question is asked, so a search without a result counts too.
  budgets.spend('look for places', user.userId);
  const { results = [] } = await maps.askForPlaces('geocode/json', question, user.userId);
  // Only the first result is used, however many come back.
  const [found] = results;
  if (!found) return null;
  const { lat: latitude, lng: longitude } = found.geometry.location;
  return {
    coords: { latitude, longitude },
    address: { description: found.formatted_address, googlePlaceId: found.place_id },
  };
}

export const placeCallables = serve<'geocode' | 'reverseGeocode'>({
  geocode: prepared({
    payload: z.object({ address: shortText }),
    prepare: (context, { address }) => findPlace(context, { address }),
    run: (_context, _payload, place) => place,
  }),

  reverseGeocode: prepared({
    payload: z.object({ coords: coordinates, language: shortText }),
    async prepare(context, { coords, language }) {
      // The service takes both numbers in one text, latitude first: 48.5 and 2.25 become
      // "48.5,2.25".
      const place = await findPlace(context, { latlng: `${coords.latitude},${coords.longitude}`, language });
      // The address is that of the nearest house or town, the place stays where it is.
      return place && { ...place, coords };
    },
    run: (_context, _payload, place) => place,
  }),
});
