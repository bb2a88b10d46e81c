import sharp from 'sharp';
import { createTurns } from '../limits/turns';
import type { Tile } from './drawing/look';
import type { Picture } from './tiles';

const longestWaitMs = 10_000;
/** A server that is silent so many times in a row isn't waited for again by everybody who moves a map. */
const mostSilences = 3;
const restMs = 30_000;
/** Each holds a connection: there are only so many for the whole back end. */
const fetchesAtOnce = 40;
/** How servers say that they have no such square. */
const noneStatuses = [204, 400, 404, 410];

/** A square, that there is none so near, or nothing while the server fails. */
export type Fetched = Picture | 'none' | undefined;

export function createTileServer(address: string) {
  const takeTurn = createTurns(fetchesAtOnce);
  let silences = 0;
  let restsUntil = 0;

  async function ask({ z, x, y }: Tile): Promise<Fetched> {
    if (Date.now() < restsUntil) return undefined;
    const url = address.replace('{z}', `${z}`).replace('{x}', `${x}`).replace('{y}', `${y}`);
    try {
      const answer = await fetch(url, { signal: AbortSignal.timeout(longestWaitMs) });
      const contentType = answer.headers.get('content-type') ?? '';
      const content = new Uint8Array(await answer.arrayBuffer());
      silences = 0;
      if (noneStatuses.includes(answer.status)) return 'none';
      if (answer.ok && contentType.startsWith('image/')) return { contentType, content };
      console.warn(`The server of map tiles answers ${answer.status}`);
    } catch (error) {
      silences += 1;
      if (silences >= mostSilences) restsUntil = Date.now() + restMs;
      console.warn('The server of map tiles gives no answer', error instanceof Error ? error.name : '');
    }
    return undefined;
  }
  return { fetch: (tile: Tile, who: string) => takeTurn(who, () => ask(tile)) };
}
export type TileServer = ReturnType<typeof createTileServer>;

/** The quarter of a square that the next zoom shows by itself. */
export async function enlarge({ content }: Picture, { x, y }: Tile): Promise<Picture> {
  const { width, height } = await sharp(content).metadata();
  const half = { width: Math.floor(width / 2), height: Math.floor(height / 2) };
  const enlarged = await sharp(content)
    .extract({ left: (x % 2) * half.width, top: (y % 2) * half.height, ...half })
    .resize(width, height)
    .webp({ quality: 82, effort: 2 })
    .toBuffer();
  return { contentType: 'image/webp', content: enlarged };
}
