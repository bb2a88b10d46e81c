/*
 * Runs the image proxy behind a real HTTP server, with its files in a temporary folder and its
 * database in memory, and checks the answers by decoding them. The samples are written once, and
 * the tests that use the server share them and the cache folder. One test restarts the server and
 * replaces the `server` variable; the helpers read it at each call, so they go on with the new
 * one. The last test needs no server: it checks alone how turns are given out.
 */
import { mkdirSync, mkdtempSync, readdirSync, rmdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import sharp from 'sharp';
import { type Database, openDatabase } from '../database';
import { createFileStore } from '../files';
import { type HttpServer, startHttpServer } from '../http/server';
import { createTurns } from '../limits/turns';
import { createImageProxy } from '.';

const folder = mkdtempSync(join(tmpdir(), 'images-'));
/**
 * Small enough that the tests overfill it, yet each single copy has to fit, or the proxy fails the
 * request.
 */
const maximumCacheBytes = 20_000;
let database: Database;
let server: HttpServer & { files: ReturnType<typeof createFileStore> };

/**
 * Starting again uses the same folders and database, so a second server finds what the first one
 * left.
 */
const start = () =>
  startHttpServer({ host: '127.0.0.1', port: 0 }, (publicUrl) => {
    const files = createFileStore({ folder: join(folder, 'files'), database, publicUrl });
    return {
      files,
      areas: [...files.areas, createImageProxy({ files, folder: join(folder, 'copies'), maximumCacheBytes })],
    };
  });

/**
 * The signed address has a query of its own; unless encoded, its parts would mix with the proxy's.
 */
const ask = (address: string, query = '') => fetch(`${server.url}/images?url=${encodeURIComponent(address)}&${query}`);
const askFor = (file: string, query?: string) => ask(server.files.downloadUrl(file), query);
const read = async (answer: Response) => sharp(Buffer.from(await answer.arrayBuffer()));
const paint = (width: number, height: number, background = '#E9824F') =>
  sharp({ create: { width, height, channels: 4, background } });

beforeAll(async () => {
  database = openDatabase(':memory:');
  server = await start();
  const { files } = server;
  await files.write('Étage 3/photo.jpg', await paint(800, 600).jpeg().toBuffer());
  // Held upright, a phone writes the pixels lying and notes the turn beside them.
  await files.write('turned.jpg', await paint(800, 600).withMetadata({ orientation: 6 }).jpeg().toBuffer());
  await files.write('clear.png', await paint(800, 600, '#E9824F80').png().toBuffer());
  await files.write('text.jpg', Buffer.from('This only claims to be a picture.'));
  await files.write('drawing.png', Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'));
  // The first 60 bytes keep the PNG signature, so this passes the look at the beginning and fails
  // only when decoded.
  await files.write('cut.png', (await paint(800, 600).png().toBuffer()).subarray(0, 60));
  // These are 256 million pixels, above the 220 million that `copyPicture` admits; one plain
  // colour packs into a small file.
  await files.write(
    'bomb.png',
    await sharp({ create: { width: 16000, height: 16000, channels: 3, background: 'red' } })
      .png()
      .toBuffer(),
  );
});
afterAll(async () => {
  await server.close();
  database.close();
  rmSync(folder, { recursive: true });
});

// With containMax the picture fits inside the box, with coverMax around it: 800 × 600 becomes 256
// × 192 or, from 800 · 256 / 600, 341 × 256. The turned one counts as 600 × 800 by then. AVIF is
// reported by sharp as heif.
test.each([
  ['Étage 3/photo.jpg', '', 'jpeg', 800, 600],
  ['Étage 3/photo.jpg', 'containMax=256x256', 'jpeg', 256, 192],
  ['Étage 3/photo.jpg', 'coverMax=256x256', 'jpeg', 341, 256],
  ['Étage 3/photo.jpg', 'containMax=4032x4032&quality=1', 'jpeg', 800, 600],
  ['Étage 3/photo.jpg', 'containMax=100x100&format=png&debug=true', 'png', 100, 75],
  ['Étage 3/photo.jpg', 'containMax=0.5x0.5', 'jpeg', 1, 1],
  ['turned.jpg', 'containMax=256x256', 'jpeg', 192, 256],
  ['clear.png', 'containMax=100x100', 'webp', 100, 75],
  ['clear.png', 'format=avif&coverMax=75x75', 'heif', 100, 75],
])('%s for "%s" is a %s of %i × %i', async (file, query, format, width, height) => {
  const answer = await askFor(file, query);
  expect(answer.status).toBe(200);
  expect(await (await read(answer)).metadata()).toMatchObject({ format, width, height });
});

test('a copy says where the picture was taken', async () => {
  const copy = await read(await askFor('Étage 3/photo.jpg', 'lat=-48.8566&lon=2.3522'));
  const { exif } = await copy.metadata();
  // The latitude's direction, then 48° 51′ 23.76″ as three fractions.
  expect(exif?.includes('S\0')).toBe(true);
  // The array takes the machine's own byte order, so the bytes match only where that is also the
  // order of the Exif data.
  const numbers = [48, 1, 51, 1, 23760, 1000].map((value) => Buffer.from(new Uint32Array([value]).buffer));
  expect(exif?.includes(Buffer.concat(numbers))).toBe(true);
});

// A 415 comes from two places: the text and the drawing fail by their first bytes, the cut and the
// huge picture only in the conversion.
test.each([
  ['somebody else’s address', () => ask('http://example.org/a.jpg'), 403],
  ['an address of this machine', () => ask(`${server.url}/console`), 403],
  ['a picture without its signature', () => ask(server.files.downloadUrl('turned.jpg').replace(/\?.*/, '')), 403],
  [
    'a picture with the signature of another',
    () => ask(server.files.downloadUrl('turned.jpg').replace('turned', 'clear')),
    403,
  ],
  ['a file of the disk', () => ask('file:///etc/passwd'), 403],
  ['nothing', () => ask(''), 400],
  ['a size in words', () => askFor('turned.jpg', 'containMax=bigxsmall'), 400],
  ['a picture that is gone', () => askFor('gone.jpg'), 404],
  ['a text', () => askFor('text.jpg', 'containMax=9x9'), 415],
  ['a text as it is', () => askFor('text.jpg'), 415],
  ['a drawing', () => askFor('drawing.png', 'containMax=9x9'), 415],
  ['half a picture', () => askFor('cut.png', 'containMax=9x9'), 415],
  ['a picture that would fill the memory', () => askFor('bomb.png', 'containMax=9x9'), 415],
])('%s is refused, without a word of where it lies', async (_, request, status) => {
  const answer = await request();
  expect(answer.status).toBe(status);
  expect(await answer.text()).not.toContain(folder);
});

test('a copy that can not be kept leaves nothing behind', async () => {
  const copies = join(folder, 'copies');
  const before = readdirSync(copies);
  await askFor('turned.jpg', 'coverMax=99x99');
  const [name = ''] = readdirSync(copies).filter((copy) => !before.includes(copy));
  rmSync(join(copies, name));
  // A folder under the copy's name can't be sent or replaced by a file, so the copy is made again
  // and storing it fails.
  mkdirSync(join(copies, name));
  const log = jest.spyOn(console, 'error').mockImplementation();
  expect((await askFor('turned.jpg', 'coverMax=99x99')).status).toBe(500);
  log.mockRestore();
  expect(readdirSync(copies)).toEqual(expect.not.arrayContaining([expect.stringMatching(/part$/)]));
  rmdirSync(join(copies, name));
});

test('many requests at once are all answered, from a cache that stays small', async () => {
  // Thirty sizes from 100 to 390, each asked for twice, so that requests also meet for the same
  // copy. Upright, the picture is narrower than high, so its width is the side asked for.
  const sides = Array.from({ length: 60 }, (_, index) => 100 + (index % 30) * 10);
  const answers = await Promise.all(sides.map((side) => askFor('turned.jpg', `coverMax=${side}x${side}`)));
  const widths = await Promise.all(answers.map(async (answer) => (await (await read(answer)).metadata()).width));
  expect(widths).toEqual(sides);
  expect(readdirSync(join(folder, 'copies')).length).toBeLessThan(30);

  await server.close();
  server = await start();
  expect((await askFor('turned.jpg', 'coverMax=390x390')).status).toBe(200);
});

test('one caller leaves a place to the others, and the last to come is next', async () => {
  const takeTurn = createTurns(3);
  const started: string[] = [];
  const ends: (() => void)[] = [];
  const ask = (who: string, name: string) =>
    takeTurn(who, () => {
      started.push(name);
      return new Promise<void>((end) => ends.push(end));
    });
  const turns = ['a1', 'a2', 'a3', 'a4', 'b1', 'b2'].map((name) => ask(name.charAt(0), name));
  // A timer fires only after the waiting promise callbacks, so the turns have been given by then.
  const settle = () => new Promise((resolve) => setTimeout(resolve));
  await settle();
  expect(started).toEqual(['a1', 'a2', 'b1']);
  while (started.length < turns.length) {
    ends.shift()?.();
    await settle();
  }
  // Ending a1, a2 and b1 in this order lets in the newest one waiting each time; a4 came after a3
  // and so goes first.
  expect(started.slice(3)).toEqual(['b2', 'a4', 'a3']);
  for (const end of ends) end();
  await Promise.all(turns);
});
