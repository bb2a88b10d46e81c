/*
 * Two areas of the HTTP server for the app's maps: one sends tiles and their credits, the other
 * answers questions about places. Both accept GET alone and check the path before they start any
 * work. Tiles come from the store of tiles and go out with a cache time, while places come from
 * the given PlaceService after the caller's budget has been charged.
 */
import { sendJson } from '../http/answers';
import { callerOf } from '../http/caller';
import { notFound, Refusal } from '../http/refusal';
import type { Area } from '../http/types';
import type { Budgets } from '../limits';
import type { PlacePath, PlaceService } from './answerPlaces';
import { isTile, type MapType, type Tiles } from './tiles';

const week = 7 * 24 * 60 * 60;
const minute = 60;

/** The pictures that the app's maps are made of. Pictures in a page carry no token, so anybody may ask. */
export function createTileArea(tiles: Tiles, credits: string): Area {
  const path = '/map-tiles/';
  return {
    path,
    async handle({ request, response, url }) {
      if (request.method !== 'GET') throw new Refusal(405, 'MethodNotAllowed');
      if (url.pathname === `${path}credits`) {
        response.writeHead(200, { 'content-type': 'text/plain; charset=utf-8', 'cache-control': 'no-cache' });
        response.end(credits);
        return;
      }
      // A path that does not match gives an empty list, so type is undefined.
      // /map-tiles/hybrid/3/4/2 gives hybrid with z 3, x 4 and y 2.
      const [, type, ...numbers] = /^\/map-tiles\/(standard|hybrid)\/(\d+)\/(\d+)\/(\d+)$/.exec(url.pathname) ?? [];
      const [z = 0, x = 0, y = 0] = numbers.map(Number);
      // Digits alone do not make a tile: isTile also has to accept the numbers before anything is
      // read.
      if (!type || !isTile({ z, x, y })) throw notFound('Tile');
      const picture = await tiles.read(type as MapType, { z, x, y }, callerOf(request));
      const seconds = picture.isStandIn ? minute : week;
      response.writeHead(200, {
        'content-type': picture.contentType,
        'content-length': picture.content.length,
        'cache-control': `public, max-age=${seconds}`,
      });
      response.end(picture.content);
    },
  };
}

const placePaths: readonly PlacePath[] = ['place/autocomplete/json', 'place/details/json', 'geocode/json'];
/** What may be asked. A key of the app's own is of no use here. */
const questions = ['input', 'place_id', 'address', 'latlng', 'language', 'location_type', 'result_type'];

/** Answers like the services for places that apps usually ask. */
export function createPlaceArea(ask: PlaceService, budgets: Budgets): Area {
  const path = '/maps-proxy/';
  return {
    path,
    async handle({ request, response, url }) {
      if (request.method !== 'GET') throw new Refusal(405, 'MethodNotAllowed');
      const asked = placePaths.find((each) => path + each === url.pathname);
      if (!asked) throw notFound('Page');
      const who = callerOf(request);
      // Charged before asking, so a question that fails afterwards costs as well.
      budgets.spend('look for places', who);
      // Other parameters are dropped silently, as are empty ones. If a name occurs twice, the
      // later value remains.
      const question = [...url.searchParams].filter(([name, value]) => questions.includes(name) && value !== '');
      sendJson(response, 200, await ask(asked, Object.fromEntries(question), who));
    },
  };
}
