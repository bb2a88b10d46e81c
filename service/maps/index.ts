import type { Area } from '../http/types';
import type { Budgets } from '../limits';
import { createOutsidePlaceService, createOwnPlaceService, type PlaceService } from './answerPlaces';
import { createPlaceArea, createTileArea } from './areas';
import type { Tile } from './drawing/look';
import { drawPicture } from './drawPicture';
import type { Place } from './geometry';
import { createMapThread } from './thread';
import { createTiles, type TileServers } from './tiles';

/** Real services in place of the little that this machine knows of the world. */
export type MapSettings = {
  tileServers?: TileServers;
  /** Who made those tiles, as their licence wants it said. */
  credits?: string;
  placeService?: string;
};

type Size = { width: number; height: number };

export type Maps = {
  readonly areas: readonly Area[];
  /** A picture of the map around a place, as JPEG. */
  drawPicture(place: Place, size: Size, who?: string): Promise<Buffer>;
  readonly askForPlaces: PlaceService;
  close(): Promise<void>;
};

const ownCredits = 'Natural Earth, GeoNames';

export function createMaps({ tileServers = {}, placeService, ...settings }: MapSettings, budgets: Budgets): Maps {
  const thread = createMapThread();
  const credits = settings.credits ?? (tileServers.standard || tileServers.hybrid ? '' : ownCredits);
  const tiles = createTiles(thread, tileServers, budgets);
  // Without streets to show, a town and its neighbours tell more.
  const pictureZoom = tileServers.standard ? 15 : 10;
  const askForPlaces = placeService ? createOutsidePlaceService(placeService) : createOwnPlaceService(thread);
  return {
    areas: [createTileArea(tiles, credits), createPlaceArea(askForPlaces, budgets)],
    drawPicture: (place, size, who = 'the back end itself') => {
      const readTile = (tile: Tile) => tiles.read('standard', tile, who);
      return drawPicture(readTile, place, { ...size, zoom: pictureZoom });
    },
    askForPlaces,
    close: thread.close,
  };
}
