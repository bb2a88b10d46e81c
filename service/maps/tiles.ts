import type { Budgets } from '../limits';
import { createTurns } from '../limits/turns';
import type { Tile } from './drawing/look';
import type { MapThread } from './thread';

export type MapType = 'standard' | 'hybrid';

/** Addresses with {z}, {x} and {y}, by what their tiles show. */
export type TileServers = Partial<Record<MapType, string>>;

export type Picture = {
  contentType: string;
  content: Uint8Array;
  /** Drawn in place of one that couldn't be had. */
  isStandIn?: true;
};

const longestWaitMs = 10_000;
/** Of some 15 kB each, those of real servers up to 100. */
const mostKept = 1000;
const lastZoom = 22;
/** While one becomes a picture, the next is drawn. */
const tilesAtOnce = 3;

export const isTile = ({ z, x, y }: Tile) => z <= lastZoom && x < 2 ** z && y < 2 ** z;

async function fetchTile(server: string, { z, x, y }: Tile): Promise<Picture | undefined> {
  const address = server.replace('{z}', `${z}`).replace('{x}', `${x}`).replace('{y}', `${y}`);
  try {
    const answer = await fetch(address, { signal: AbortSignal.timeout(longestWaitMs) });
    const contentType = answer.headers.get('content-type') ?? '';
    if (answer.ok && contentType.startsWith('image/')) {
      return { contentType, content: new Uint8Array(await answer.arrayBuffer()) };
    }
    console.warn(`The server of map tiles answers ${answer.status}`);
  } catch (error) {
    console.warn('The server of map tiles gives no answer', error instanceof Error ? error.name : '');
  }
  return undefined;
}

/** Squares of the world: those of real servers where there are some, else our own drawings. */
export function createTiles(thread: MapThread, servers: TileServers, budgets: Budgets) {
  const takeTurn = createTurns(tilesAtOnce);
  /** The one used longest ago comes first. */
  const kept = new Map<string, Promise<Picture>>();

  async function make(type: MapType, tile: Tile, who: string): Promise<Picture> {
    const server = servers[type];
    const fetched = server && (await fetchTile(server, tile));
    if (fetched) return fetched;
    const content = await takeTurn(who, () => thread.ask('drawTile', tile));
    return { contentType: 'image/webp', content, ...(server && { isStandIn: true }) };
  }

  return {
    read(type: MapType, tile: Tile, who: string): Promise<Picture> {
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
    },
  };
}
export type Tiles = ReturnType<typeof createTiles>;
