/*
 * Runs the file store behind a real HTTP server on the loopback address, with an in-memory
 * database and a temporary folder. `start` builds a new server and store over the same database
 * and folder, so closing and starting again plays a restart in which the secret, the upload
 * records and the pieces survive. Tests share the `server` variable, and one that restarts it has
 * to leave a running server behind. After each test the files on the disk go, while the database
 * rows stay.
 */
import { mkdirSync, mkdtempSync, readdirSync, rmdirSync, rmSync } from 'node:fs';
import { request as httpRequest } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import timers from 'node:timers';
import { type Database, openDatabase } from '../database';
import { type HttpServer, startHttpServer } from '../http/server';
import { createFileStore } from '.';

const folder = mkdtempSync(join(tmpdir(), 'files-'));
const filesFolder = join(folder, 'files');
let database: Database;
let server: HttpServer & { files: ReturnType<typeof createFileStore> };

/**
 * Port 0 lets the system pick a free port, so the address may differ after each start. The limit
 * of 1000 bytes lets a body of 1001 stand for a file that is too large.
 */
async function start(options: { uploadLifetimeMs?: number } = {}) {
  server = await startHttpServer({ host: '127.0.0.1', port: 0 }, (publicUrl) => {
    const files = createFileStore({ folder: filesFolder, database, publicUrl, maximumBytes: 1000, ...options });
    return { files, areas: files.areas };
  });
}

/** Files that are complete, and the parts of those on their way. */
const stored = () =>
  readdirSync(filesFolder, { recursive: true }).filter((name) => !['incoming', 'pieces'].includes(String(name)));
/**
 * Has no limit of its own: a condition that never comes true shows up as a test that runs out of
 * time.
 */
const until = async (isTrue: () => boolean) => {
  while (!isTrue()) await new Promise((resolve) => setTimeout(resolve, 5));
};
const put = (url: string, body: BodyInit) => fetch(url, { method: 'PUT', body });

beforeAll(async () => {
  database = openDatabase(':memory:');
  await start();
});
afterEach(() => {
  // `stored` leaves out the two working folders themselves, which `rmSync` would refuse without
  // `recursive`, but lists what lies in them, so leftovers there go too.
  for (const name of stored()) rmSync(join(filesFolder, String(name)));
});
afterAll(async () => {
  await server.close();
  database.close();
  rmSync(folder, { recursive: true });
});

// The names try separators, control characters, dots alone and characters that mean something in
// an address. The last is half a surrogate pair, on which `encodeURIComponent` would throw had
// `toSegment` not replaced it first.
test.each([
  'plan.pdf',
  'Étage 3 (50%) #2?.jpg',
  '..',
  '../../../etc/passwd',
  '/etc/passwd',
  '..\\boot.ini',
  'a\u0000b\n.txt',
  '\ud800.txt',
])('a file named %j is stored inside the folder and read back', async (filename) => {
  const { storagePath, uploadUrl } = server.files.createUploadTarget('rooms/1', filename);
  expect(server.files.exists(storagePath)).toBe(false);
  expect((await put(uploadUrl, 'content')).status).toBe(200);
  expect(server.files.exists(storagePath)).toBe(true);
  // One entry also means that the temporary file in `incoming` is gone.
  expect(stored()).toHaveLength(1);
  expect(await (await fetch(server.files.downloadUrl(storagePath))).text()).toBe('content');
});

test('a storage path that a client made up names nothing', async () => {
  // Each path is looked up by its hash, so even `incoming`, which does exist as a folder, isn't
  // found.
  for (const path of ['../test.db', '/etc/passwd', 'incoming', '', '\u0000', '.']) {
    expect(server.files.exists(path)).toBe(false);
    await expect(server.files.read(path)).rejects.toMatchObject({ status: 404 });
  }
});

test('an address serves one file, one purpose and, for uploads, one day', async () => {
  await server.files.write('rooms/1/a.txt', Buffer.from('a'));
  await server.files.write('rooms/1/b.txt', Buffer.from('b'));
  const download = server.files.downloadUrl('rooms/1/a.txt');
  const { uploadUrl } = server.files.createUploadTarget('rooms/1', 'c.txt');
  const expires = new URL(uploadUrl).searchParams.get('expires');
  // In turn: another file's path, no signature, a download signature used for PUT, an upload
  // signature used for GET, another name, and an expiry moved by one millisecond. Each changes the
  // text that was signed, or lacks the signature.
  const refused = [
    fetch(download.replace('a.txt', 'b.txt')),
    fetch(download.replace(/\?.*/, '')),
    put(download, 'changed'),
    fetch(uploadUrl),
    put(uploadUrl.replace('c.txt', 'd.txt'), 'd'),
    put(uploadUrl.replace(String(expires), String(Number(expires) + 1)), 'late'),
  ];
  expect((await Promise.all(refused)).map(({ status }) => status)).toEqual(refused.map(() => 403));
  expect(stored()).toHaveLength(2);

  await server.close();
  // Addresses are now born expired: the signature is right, so the 403 comes from the check of the
  // time.
  await start({ uploadLifetimeMs: -1 });
  expect((await put(server.files.createUploadTarget('rooms/1', 'e.txt').uploadUrl, 'e')).status).toBe(403);
  // Swaps only the host and port. The signature covers the method and the path, and the secret
  // comes from the same database, so the old address still holds.
  const movedDownload = download.replace(/http:..[^/]*/, server.url);
  expect(await (await fetch(movedDownload)).text()).toBe('a');
  await server.close();
  await start();
});

test('an upload address takes one file, and a deleted one does not come back', async () => {
  const { storagePath, uploadUrl } = server.files.createUploadTarget('rooms/1', 'plan.pdf');
  const send = async (content: string) => (await put(uploadUrl, content)).status;
  expect(await send('first')).toBe(200);
  // Sent one after the other: different content meets the recorded digest and gets 409, the same
  // content again gets 200.
  expect([await send('other'), await send('first')]).toEqual([409, 200]);
  expect(await (await fetch(server.files.downloadUrl(storagePath))).text()).toBe('first');

  const remove = (isKept: boolean) =>
    database.transaction(() => {
      server.files.delete(storagePath);
      // Throwing undoes the transaction, and the noted removal with it, so the file has to
      // survive.
      if (isKept) throw new Error('undone');
    });
  expect(() => remove(true)).toThrow('undone');
  expect(server.files.exists(storagePath)).toBe(true);
  remove(false);
  // The record of the upload outlives the file. The same content is therefore accepted without
  // being put in place again, and the download stays a 404.
  await send('first');
  expect((await fetch(server.files.downloadUrl(storagePath))).status).toBe(404);
});

test('an upload that could not be put in its place is taken when it comes again', async () => {
  const { storagePath, uploadUrl } = server.files.createUploadTarget('rooms/1', 'plan.pdf');
  const obstacle = server.files.localPath(storagePath);
  // A folder where the file should go makes the rename fail, after the content has arrived whole.
  mkdirSync(obstacle);
  const error = jest.spyOn(console, 'error').mockImplementation();
  expect((await put(uploadUrl, 'plan')).status).toBe(500);
  error.mockRestore();
  rmdirSync(obstacle);
  expect((await put(uploadUrl, 'plan')).status).toBe(200);
  // The status alone wouldn't prove it: a record left over from the failed try would also give
  // 200, but no file.
  expect((await server.files.read(storagePath)).toString()).toBe('plan');
});

test('an upload that breaks off or is too large leaves nothing', async () => {
  const { storagePath, uploadUrl } = server.files.createUploadTarget('rooms/1', 'film.mp4');
  expect((await put(uploadUrl, 'x'.repeat(1001))).status).toBe(413);
  // Promises 900 bytes and sends 14, so the server keeps waiting and the temporary file stays
  // open.
  const sending = httpRequest(uploadUrl, { method: 'PUT', headers: { 'content-length': 900 } });
  // Without the handler, the error that follows `destroy` would be thrown as unhandled.
  sending.on('error', () => {}).write('the first part');
  // Waits until the server has begun to write; breaking off earlier might test nothing.
  await until(() => stored().length === 1);
  sending.destroy();
  await until(() => stored().length === 0);
  expect((await put(uploadUrl, 'whole')).status).toBe(200);
  expect((await server.files.read(storagePath)).toString()).toBe('whole');
});

test('what a broken upload has brought stays for the next, also at another address and after a restart', async () => {
  // Gives the received count for a 202, otherwise the status. The default address is made anew on
  // each call, so the pieces are found by parent folder, `file` and total, not by address.
  const ask = async (
    range: string,
    body = '',
    url = server.files.createUploadTarget('rooms/1/ann', 'film.mp4').uploadUrl,
  ) => {
    const headers = { 'content-range': `bytes ${range}` };
    const answer = await fetch(`${url}&file=film-1`, { method: 'PUT', headers, body });
    return answer.status === 202 ? (await answer.json()).received : answer.status;
  };
  expect(await ask('0-2/10', 'abc')).toBe(3);
  await server.close();
  await start();
  const { uploadUrl } = server.files.createUploadTarget('rooms/1/ann', 'film.mp4');
  // Announces the seven bytes 3 to 9 but sends two, which makes 3 + 2 = 5 on the disk.
  const headers = { 'content-length': 7, 'content-range': 'bytes 3-9/10' };
  const sending = httpRequest(`${uploadUrl}&file=film-1`, { method: 'PUT', headers });
  sending.on('error', () => {}).write('de');
  while ((await ask('*/10')) < 5);
  sending.destroy();

  // Neither a gap, nor somebody else's film of the same name, nor one that is too long.
  expect(await ask('7-9/10', 'hij')).toBe(5);
  const { uploadUrl: othersUrl } = server.files.createUploadTarget('rooms/1/ben', 'film.mp4');
  // Another parent folder starts at 0. A total of 1001 is refused by the number alone, before any
  // content.
  expect([await ask('*/10', '', othersUrl), await ask('*/1001')]).toEqual([0, 413]);

  // Records the timers that `forget` sets, so that their callbacks can be run by hand below.
  const timer = jest.spyOn(timers, 'setTimeout');
  const { storagePath, uploadUrl: lastUrl } = server.files.createUploadTarget('rooms/1/ann', 'film.mp4');
  // Starts at 4 although 5 bytes are here: the overlapping `e` is written over itself, and the
  // file is whole at 10.
  expect(await ask('4-9/10', 'efghij', lastUrl)).toBe(200);
  expect((await server.files.read(storagePath)).toString()).toBe('abcdefghij');

  // The answer got lost: nothing has to come again, and in the end the pieces go.
  const { storagePath: secondPath, uploadUrl: secondUrl } = server.files.createUploadTarget('rooms/1/ann', 'film.mp4');
  expect(await ask('*/10', '', secondUrl)).toBe(200);
  expect((await server.files.read(secondPath)).toString()).toBe('abcdefghij');
  for (const [forget] of timer.mock.calls) forget();
  timer.mockRestore();
  // Two stored files remain, and the file of pieces is gone.
  await until(() => stored().length === 2);
});

// The file has the ten bytes 0 to 9. Ends beyond it are cut to 9, a range without a single byte in
// it gets 416, and one that is reversed, multiple or in another unit is ignored in favour of the
// whole file.
test.each([
  ['bytes=2-4', 206, 'cde', 'bytes 2-4/10'],
  ['bytes=7-', 206, 'hij', 'bytes 7-9/10'],
  ['bytes=-2', 206, 'ij', 'bytes 8-9/10'],
  ['bytes=8-99', 206, 'ij', 'bytes 8-9/10'],
  ['bytes=-99', 206, 'abcdefghij', 'bytes 0-9/10'],
  ['bytes=10-', 416, '', 'bytes */10'],
  ['bytes=-0', 416, '', 'bytes */10'],
  ['bytes=4-2', 200, 'abcdefghij', null],
  ['bytes=0-1,4-5', 200, 'abcdefghij', null],
  ['lines=1-2', 200, 'abcdefghij', null],
])('the range %s answers %i', async (range, status, text, contentRange) => {
  await server.files.write('film.mp4', Buffer.from('abcdefghij'));
  const answer = await fetch(server.files.downloadUrl('film.mp4'), { headers: { range } });
  expect([answer.status, await answer.text(), answer.headers.get('content-range')]).toEqual([
    status,
    text,
    contentRange,
  ]);
});

test.each([
  ['photo.JPG', 'image/jpeg', 'shown'],
  ['report.pdf', 'application/pdf', 'shown'],
  ['page.html', 'text/html; charset=utf-8', 'saved'],
  ['drawing.svg', 'image/svg+xml', 'saved'],
  ['script.unknown', 'application/octet-stream', 'saved'],
])('%s is sent as %s, to be %s', async (filename, contentType, fate) => {
  // The content is the same each time, so the type can come only from the name.
  await server.files.write(filename, Buffer.from('<script>'));
  const { headers } = await fetch(server.files.downloadUrl(filename));
  expect(headers.get('content-type')).toBe(contentType);
  expect(headers.get('x-content-type-options')).toBe('nosniff');
  const isSaved = fate === 'saved';
  expect(headers.get('content-disposition')).toBe(isSaved ? `attachment; filename*=UTF-8''${filename}` : null);
  expect(headers.get('content-security-policy')).toEqual(isSaved ? expect.stringContaining('sandbox') : null);
});
