import type { Budgets } from '../limits';
import type { Tile } from './drawing/look';
import type { MapThread } from './thread';
import { createTileServer, enlarge } from './tileServer';

export type MapType = 'standard' | 'hybrid';

/** Addresses with {z}, {x} and {y}, by what their tiles show. */
export type TileServers = Partial<Record<MapType, string>>;

export type Picture = {
  contentType: string;
  content: Uint8Array;
  /** Drawn in place of one that couldn't be had. */
  isStandIn?: true;
};

/** Of some 15 kB each, those of real servers up to 100. */
const mostKept = 1000;
const lastZoom = 22;
/** From here on servers end, each at a zoom of its own. */
const firstMissingZoom = 15;

export const isTile = ({ z, x, y }: Tile) => z <= lastZoom && x < 2 ** z && y < 2 ** z;

/** Squares of the world: those of real servers where there are some, else our own drawings. */
export function createTiles(thread: MapThread, addresses: TileServers, budgets: Budgets) {
  const servers = {
    standard: addresses.standard ? createTileServer(addresses.standard) : undefined,
    hybrid: addresses.hybrid ? createTileServer(addresses.hybrid) : undefined,
  };
  /** The one used longest ago comes first. */
  const kept = new Map<string, Promise<Picture>>();

  /** Whoever looks closer than the server's map goes sees that map larger, not another one. */
  async function readEnlarged(type: MapType, tile: Tile, who: string): Promise<Picture | undefined> {
    const { z, x, y } = tile;
    if (z < firstMissingZoom) return undefined;
    const wider = await read(type, { z: z - 1, x: x >> 1, y: y >> 1 }, who);
    return wider.isStandIn ? undefined : enlarge(wider, tile);
  }

  async function make(type: MapType, tile: Tile, who: string): Promise<Picture> {
    const server = servers[type];
    const fetched = await server?.fetch(tile, who);
    const found = fetched === 'none' ? await readEnlarged(type, tile, who) : fetched;
    if (found) return found;
    const content = await thread.ask('drawTile', tile, who);
    return { contentType: 'image/webp', content, ...(server && { isStandIn: true }) };
  }

  function read(type: MapType, tile: Tile, who: string): Promise<Picture> {
    const name = `${servers[type] ? type : ''}/${tile.z}/${tile.x}/${tile.y}`;
    const known = kept.get(name);
    if (!known) budgets.spend('draw maps', who);
    const picture = known ?? make(type, tile, who);
    kept.delete(name);
    kept.set(name, picture);
    const [oldest = ''] = kept.keys();
    if (kept.size > mostKept) kept.delete(oldest);
    if (!known) {
      const forget = () => void (kept.get(name) === picture && kept.delete(name));
      picture.then(({ isStandIn }) => isStandIn && forget(), forget);
    }
    return picture;
  }
  return { read };
}
export type Tiles = ReturnType<typeof createTiles>;
