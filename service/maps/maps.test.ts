/*
 * Runs the maps behind a real HTTP server and checks tiles, searches, addresses and pictures as a
 * client gets them. `start` builds such a service and remembers it for closing at the end. `own`
 * has no services outside and draws and finds by itself; tests about real servers start another
 * one that points to `outside`, a local server standing in for them. The switches and the list of
 * requests beside `outside` are shared, so the tests have to run one after another.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import sharp from 'sharp';
import { type HttpServer, startHttpServer } from '../http/server';
import { createBudgets } from '../limits';
import { limits } from '../limits/figures';
import { createMaps, type MapSettings, type Maps } from '.';

type Asked = { maps: Maps; ask(path: string): Promise<Response> };

const open: { maps: Maps; server: HttpServer }[] = [];
/**
 * Port 0 lets the system choose a free one, so several services can run at once. Passing `budgets`
 * in lets a test use them up from outside.
 */
async function start(settings: MapSettings = {}, budgets = createBudgets()): Promise<Asked> {
  const maps = createMaps(settings, budgets);
  const server = await startHttpServer({ host: '127.0.0.1', port: 0 }, () => ({ areas: maps.areas }));
  open.push({ maps, server });
  return { maps, ask: (path) => fetch(`${server.url}${path}`) };
}

/** Has tiles down to some zoom, and answers questions about places, until it's told to fail. */
let outside: Server;
/**
 * Whichever test changes this or `placeStatus` sets it back, since later tests count on a server
 * that works.
 */
let isBroken = false;
let placeStatus = 'OK';
const lastOutsideZoom = 16;
/**
 * Paths in the order of their arrival, from any service that asks `outside`. Tests that compare it
 * after others have run empty it first.
 */
const asked: string[] = [];
const outsideUrl = () => `http://127.0.0.1:${(outside.address() as AddressInfo).port}`;

let own: Asked;
beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  // Water in the east, land in the west.
  const land = await sharp({ create: { width: 128, height: 256, channels: 3, background: '#db9' } })
    .extend({ right: 128, background: '#9bd' })
    .png()
    .toBuffer();
  outside = createServer((request, response) => {
    const { url = '' } = request;
    asked.push(url);
    // Cutting the connection makes `fetch` throw, which counts as a silence. A 503 is an answer
    // and sets that count back to 0.
    if (url.startsWith('/silent')) response.destroy();
    else if (isBroken) response.writeHead(503).end('busy');
    else if (url.includes('/json')) {
      response.writeHead(200, { 'content-type': 'application/json' });
      response.end(JSON.stringify({ status: placeStatus, results: [] }));
    } else if (Number(/\/(\d+)\/\d+\/\d+/.exec(url)?.[1]) > lastOutsideZoom) response.writeHead(404).end('no tile');
    else response.writeHead(200, { 'content-type': 'image/png' }).end(land);
  });
  await new Promise<void>((listening) => outside.listen(0, '127.0.0.1', listening));
  own = await start();
});
afterAll(async () => {
  for (const { maps, server } of open) await Promise.all([maps.close(), server.close()]);
  outside.close();
});

/** The share of a tile that is blue. */
async function measureWater(path: string, { ask } = own, size = 512): Promise<number> {
  const answer = await ask(path);
  expect(answer.status).toBe(200);
  const image = sharp(Buffer.from(await answer.arrayBuffer()))
    .removeAlpha()
    .raw();
  const { data, info } = await image.toBuffer({ resolveWithObject: true });
  expect(info).toMatchObject({ width: size, height: size });
  let blue = 0;
  // A pixel counts as blue if its blue is more than 12 above its red. Water drawn here, #cfe0ea,
  // has 234 against 207 and counts; land, #f5f2ec, has 236 against 245 and doesn't.
  for (let at = 0; at < data.length; at += info.channels) if ((data[at] ?? 0) + 12 < (data[at + 2] ?? 0)) blue++;
  return blue / (info.width * info.height);
}

// Each row gives a tile as zoom, column and row, then the least and the most water it may show.
// The bounds are loose, so that small changes to a drawing don't matter.
test.each([
  ['the world', '0/0/0', 0.5, 0.85],
  ['the Pacific', '6/2/28', 0.98, 1],
  ['France, far from any sea', '8/130/90', 0, 0.1],
  ['the edge of the world, beside the date line', '4/15/7', 0.9, 1],
  ['a street', '18/133290/87812', 0, 0.01],
])('a tile shows %s', async (_name, tile, least, most) => {
  const share = await measureWater(`/map-tiles/hybrid/${tile}`);
  expect(share).toBeGreaterThanOrEqual(least);
  expect(share).toBeLessThanOrEqual(most);
});

// At zoom 3 columns run from 0 to 7, so 8 is one too far, and zoom 23 is one deeper than the last.
// The others have a negative column, an unknown type, a number too many or nothing at all.
test.each(['standard/3/8/0', 'standard/23/0/0', 'standard/3/-1/0', 'satellite/3/1/1', 'standard/3/1/1/1', ''])(
  'there is no tile "%s"',
  async (tile) => expect((await own.ask(`/map-tiles/${tile}`)).status).toBe(404),
);

test('tiles come from real servers, and are drawn here only while these fail', async () => {
  const server = (type: string) => `${outsideUrl()}/${type}/{z}/{x}/{y}.png?key=secret`;
  const { ask } = await start({ tileServers: { hybrid: server('hybrid') }, credits: 'Cartographers' });
  const read = async (tile: string) => {
    const { headers } = await ask(`/map-tiles/${tile}`);
    return [headers.get('content-type'), headers.get('cache-control')];
  };
  isBroken = true;
  expect(await read('hybrid/3/4/2')).toEqual(['image/webp', 'public, max-age=60']);
  isBroken = false;
  expect(await read('hybrid/3/4/2')).toEqual(['image/png', 'public, max-age=604800']);
  expect(await read('hybrid/3/4/2')).toEqual(['image/png', 'public, max-age=604800']);
  // Three reads make two requests: the failed one and the one that got the picture, which then
  // answers the third read from memory. The list isn't emptied before, as no earlier test asks
  // `outside`.
  expect(asked).toEqual(Array(2).fill('/hybrid/3/4/2.png?key=secret'));
  expect(await read('standard/3/4/2')).toEqual(['image/webp', 'public, max-age=604800']);
  expect(await (await ask('/map-tiles/credits')).text()).toBe('Cartographers');
});

test('closer than a real server goes, its last tiles are shown larger', async () => {
  const outsideMap = await start({ tileServers: { hybrid: `${outsideUrl()}/{z}/{x}/{y}` } });
  const measure = (tile: string) => measureWater(`/map-tiles/hybrid/${tile}`, outsideMap, 256);
  expect(await measure('16/100/100')).toBeCloseTo(0.5);
  // Zooms 18 and 17 give 404, so both tiles are cut from 16/100/100. Column 401 comes from 200,
  // the western half, which is land; 402 comes from 201, the eastern half, which is water.
  // Rounding allows for lossy compression.
  expect([await measure('18/401/401'), await measure('18/402/402')].map(Math.round)).toEqual([0, 1]);
});

test('a server that is silent is not waited for again with each tile', async () => {
  const { ask } = await start({ tileServers: { hybrid: `${outsideUrl()}/silent/{z}/{x}/{y}` } });
  asked.length = 0;
  for (const tile of ['3/1/1', '3/1/2', '3/1/3', '3/1/4', '3/1/5']) {
    expect((await ask(`/map-tiles/hybrid/${tile}`)).headers.get('cache-control')).toBe('public, max-age=60');
  }
  // After three silences in a row the server rests for 30 seconds, so the last two tiles are drawn
  // without asking it.
  expect(asked).toHaveLength(3);
});

type Suggestion = { description: string; place_id: string; matched_substrings: { offset: number; length: number }[] };
const suggest = async (input: string, language: string): Promise<Suggestion[]> => {
  const answer = await own.ask(`/maps-proxy/place/autocomplete/json?${new URLSearchParams({ input, language })}`);
  return (await answer.json()).predictions;
};

// The last column is the part of the description that the match must mark. For "quai du w" it
// starts at 3, behind the house number, and is 9 long.
test.each([
  ['saint etienne', 'fr', 'Saint-Étienne, France', 'Saint-Étienne'],
  ['Lille, Fra', 'de', 'Lille, Frankreich', 'Lille, Fra'],
  ['New York', 'en', 'New York City, United States', 'New York'],
  ['quai du w', 'en', '12 Quai du Wault, 59800 Lille', 'Quai du W'],
])('"%s" (%s) is first of all %s', async (input, language, description, match) => {
  const [first] = await suggest(input, language);
  const [{ offset = 0, length = 0 } = {}] = first?.matched_substrings ?? [];
  expect(first?.description).toBe(description);
  expect(description.slice(offset, offset + length)).toBe(match);
  // The id alone must lead back to coordinates. If they were missing, both comparisons below would
  // be false.
  const details = await own.ask(`/maps-proxy/place/details/json?place_id=${first?.place_id}`);
  const { lat, lng } = (await details.json()).result.geometry.location;
  expect([Math.abs(lat) <= 90, Math.abs(lng) <= 180]).toEqual([true, true]);
});

test('of towns with one name in one country, the largest is suggested', async () => {
  const names = (await suggest('lyon', 'en')).map(({ description }) => description);
  // `find` skips a town whose description is in the list already, and larger towns come first, so
  // only the largest Lyons of a country remains.
  expect(names).toContain('Lyons, United States');
  expect(new Set(names).size).toBe(names.length);
});

// Spaces, a comma and an emoji leave no words to look for. Without its early return, `find` would
// then take each known address for a match, as any text includes the empty one.
test.each(['', '   ', ',', 'zzzzzz', '😀', 'a'.repeat(9000)])('"%.10s" is nowhere', async (input) => {
  expect(await suggest(input, 'en')).toEqual([]);
});

// At the poles a degree of longitude shrinks to nothing, so `name` counts the circle there as at
// least 0.05 of the equator. That keeps the search within 0.015 of the world's width.
test.each([
  ['a known house', 50.63531, 3.05221, '12 Quai du Wault, 59800 Lille'],
  ['a suburb', 50.69, 3.18, 'Roubaix, France'],
  ['the sea', 40, -40, undefined],
  ['the north pole', 90, 0, undefined],
  ['the south pole', -90, 180, undefined],
  ['the date line', -16.8, 179.98, undefined],
  ['nowhere on earth', 91, 0, undefined],
])('the address of %s', async (_name, latitude, longitude, description) => {
  const answer = await own.ask(`/maps-proxy/geocode/json?latlng=${latitude},${longitude}`);
  const { results } = await answer.json();
  expect(results[0]?.formatted_address).toBe(description);
});

test('a real service for places is asked with its own key, and never with one from outside', async () => {
  const { ask } = await start({ placeService: `${outsideUrl()}/maps/api?key=secret` });
  asked.length = 0;
  const answer = await ask('/maps-proxy/geocode/json?address=Lille&key=stolen&callback=evil');
  expect(await answer.json()).toEqual({ status: 'OK', results: [] });
  // Only the address is passed on: the caller's key and callback are gone, and the key from the
  // settings is used.
  expect(asked).toEqual(['/maps/api/geocode/json?key=secret&address=Lille']);
  isBroken = true;
  expect((await ask('/maps-proxy/geocode/json?address=Lille')).status).toBe(502);
  isBroken = false;
  // That would read as if there were no such place.
  placeStatus = 'OVER_QUERY_LIMIT';
  expect((await ask('/maps-proxy/geocode/json?address=Lille')).status).toBe(502);
  placeStatus = 'OK';
});

test('whoever asks for hundreds of places keeps nobody else waiting', async () => {
  let answered = 0;
  // No country starts with "zz0", so `find` compares the whole list of towns in vain, which makes
  // each job slow. The numbers make each question different.
  const flood = Array.from({ length: 300 }, async (_, at) => {
    await own.maps.askForPlaces('geocode/json', { address: `s, zz${at}` }, 'stranger');
    answered += 1;
  });
  await own.maps.askForPlaces('geocode/json', { address: 'Lille' }, 'ann');
  // All 300 were asked before this one. Had they been served in order, nearly all would be
  // answered by now.
  expect(answered).toBeLessThan(30);
  await Promise.all(flood);
});

test('a stranger who has asked for too much gets only what is there already', async () => {
  const budgets = createBudgets();
  const { ask } = await start(
    { placeService: outsideUrl(), tileServers: { hybrid: `${outsideUrl()}/{z}/{x}/{y}` } },
    budgets,
  );
  const statusOf = async (path: string) => (await ask(path)).status;
  expect(await statusOf('/map-tiles/hybrid/3/1/1')).toBe(200);
  // Uses up the whole allowance of the address that these requests come from. The tile read before
  // is still in memory and costs nothing; another one would have to be paid for.
  for (const use of ['draw maps', 'look for places'] as const) budgets.charge(use, '127.0.0.1', limits[use].amount);
  expect(await statusOf('/map-tiles/hybrid/3/1/1')).toBe(200);
  expect(await statusOf('/map-tiles/hybrid/3/1/2')).toBe(429);
  expect(await statusOf('/maps-proxy/geocode/json?address=Lille')).toBe(429);
});

// Longitude 180 lies right on the edge of the world, where x is 1. A latitude of 90 would be
// infinitely far away, so `toWorld` stops at 85.0511.
test.each([
  ['a town', 50.63, 3.05],
  ['the date line', 10, 180],
  ['a pole', 90, 0],
])('%s has a picture', async (_name, latitude, longitude) => {
  const picture = await own.maps.drawPicture({ latitude, longitude }, { width: 640, height: 412 });
  expect(await sharp(picture).metadata()).toMatchObject({ format: 'jpeg', width: 640, height: 412 });
});

test('put away while nobody needs it, the map is there again for the next one', async () => {
  const { maps, ask } = await start();
  expect((await ask('/map-tiles/standard/5/1/1')).status).toBe(200);
  await maps.close();
  // This has to be another tile: the first would come from memory and prove nothing about a new
  // worker being started.
  expect((await ask('/map-tiles/standard/5/1/2')).status).toBe(200);
});
