/*
 * Runs the allocator and both registries on `platform/files`, with IndexedDB in memory and a
 * counting stub in place of the network, so a test can tell a download from a reused copy.
 * Temporary files are cleared after each test. Permanent ones and their tracker entries stay, so
 * tests that look at those clear the tracker or remove their folder themselves.
 */
import 'fake-indexeddb/auto';
import { createHash } from 'node:crypto';
import { files } from 'platform/files';
import { sha1 } from '../runtime/digests/sha1';
import { FileAllocator, FileStorageError, fileAllocator, permanentFileTrackerRegistry, temporaryFileRegistry } from '.';

const accessor = { name: 'Drawing' };
const url = (name: string) => `https://files.example/${name}`;

/**
 * Taken before the spy goes in, so that `data:` addresses still reach the real function. Calling
 * `globalThis.fetch` from within the mock would call the mock again without end.
 */
const { fetch } = globalThis;
const server = jest.fn(async (address: string) => {
  // The short wait keeps a download in progress while other requests for the same address arrive.
  await new Promise((resolve) => setTimeout(resolve, 1));
  return new Response(`content of ${address}`);
});
beforeAll(() => {
  jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation((address) => (String(address).startsWith('data:') ? fetch(address) : server(String(address))));
});
// Forgets the calls but keeps the implementation, so every count starts from zero.
beforeEach(() => server.mockClear());
afterEach(() => temporaryFileRegistry.clear());

const read = async (path: string) => atob(await files.readBase64(path));
const exist = (paths: readonly string[]) => Promise.all(paths.map((path) => fileAllocator.exists(path)));

test('a remote file is fetched once, and again when the device has lost it', async () => {
  const path = await fileAllocator.temporaryIfNeeded(url('plan.pdf?signature=a.b'));
  // The extension comes from the path and not from the query: `plan.pdf?signature=a.b` gives
  // `pdf`, not `b`.
  expect(path).toMatch(/\/temporary\/[\da-f-]{36}\.pdf$/);
  expect(await fileAllocator.temporaryIfNeeded(path)).toBe(path);
  expect(await fileAllocator.temporaryIfNeeded(url('plan.pdf?signature=a.b'))).toBe(path);
  expect(server).toHaveBeenCalledTimes(1);

  // Deleting removes the file but leaves the registry entry, so the next request has to notice
  // that the file is missing. The failed attempt leaves the maps of work in progress when it
  // settles. That lets the request after it start a new download, under a new path, instead of
  // sharing the failure.
  await fileAllocator.delete(path);
  server.mockRejectedValueOnce(new TypeError('No network'));
  await expect(fileAllocator.temporaryIfNeeded(url('plan.pdf?signature=a.b'))).rejects.toThrow('broke off');
  const renewed = await fileAllocator.temporaryIfNeeded(url('plan.pdf?signature=a.b'));
  expect([renewed === path, await read(renewed)]).toEqual([false, `content of ${url('plan.pdf?signature=a.b')}`]);
});

test('who asks for one file at the same time shares the download, not the fate of the copy', async () => {
  // The two temporary requests join in one piece of work, and that joins the permanent ones in a
  // single download. Whoever starts the download gets the file at its own path; the others copy
  // from there.
  const [first, second, own, another] = await Promise.all([
    fileAllocator.temporaryFromRemotePath(url('photo')),
    fileAllocator.temporaryFromRemotePath(url('photo')),
    fileAllocator.permanentFromRemotePath(url('photo'), accessor),
    fileAllocator.permanentFromRemotePath(url('photo'), accessor, 'jpg'),
  ]);
  expect(server).toHaveBeenCalledTimes(1);
  expect(second).toBe(first);
  // `photo` has no extension, so its path ends with the bare dot. An extension that is passed in
  // wins.
  expect([first.endsWith('.'), another.endsWith('.jpg')]).toEqual([true, true]);

  expect(await fileAllocator.temporaryIfNeeded(another)).toBe(another);
  // A permanent file has no source to be fetched from again, so asking for a deleted one throws
  // instead of making a copy.
  await fileAllocator.delete(another);
  await expect(fileAllocator.temporaryIfNeeded(another)).rejects.toThrow('is gone');
  await temporaryFileRegistry.clear();
  expect(await exist([first, own, another])).toEqual([false, true, false]);
  expect(await read(own)).toBe(`content of ${url('photo')}`);
});

test('emptying the cache frees the space, and nothing but the cache', async () => {
  const data = await fileAllocator.temporaryFromData('txt', new Uint8Array(100_000));
  const download = await fileAllocator.temporaryFromRemotePath(url('film.mp4'));
  const own = await fileAllocator.permanentFromData('txt', new TextEncoder().encode('Mine'), accessor);
  await fileAllocator.delete(data);
  // The size counts entries, not bytes or existing files: the deleted `data` still counts, the
  // permanent file never did.
  expect(await temporaryFileRegistry.getSize()).toBe(2);
  await temporaryFileRegistry.clear();
  expect(await temporaryFileRegistry.getSize()).toBe(0);
  expect(await exist([download, own])).toEqual([false, true]);
});

test('of 300 temporary files, the one that nobody has used for longest makes room', async () => {
  const clock = jest.spyOn(Date, 'now');
  let now = 0;
  // Each look at the clock gives a later time. With the real clock, several files could share a
  // millisecond, and which one is oldest would be left open.
  clock.mockImplementation(() => ++now);
  const paths: string[] = [];
  for (let index = 0; index < 300; index += 1) {
    paths.push(await fileAllocator.temporaryFromRemotePath(url(`${index}.jpg`)));
  }
  // Using `0.jpg` again makes it recent, which leaves `1.jpg` as the oldest. `new.jpg` would be
  // number 301, so `1.jpg` goes and the count stays at 300.
  await fileAllocator.temporaryFromRemotePath(url('0.jpg'));
  await fileAllocator.temporaryFromRemotePath(url('new.jpg'));
  expect(await temporaryFileRegistry.getSize()).toBe(300);
  expect(await exist(paths.slice(0, 3))).toEqual([true, false, true]);
  clock.mockRestore();
});

// Slashes turn into `_` before the name is encoded, so `../../other/file.pdf` becomes one harmless
// segment. A name that is nothing but `..` is replaced as a whole, since encoding leaves dots as
// they are.
test.each([
  ['Report 3.pdf', 'Report%203.pdf'],
  ['50% #2?.pdf', '50%25%20%232%3F.pdf'],
  ['../../other/file.pdf', '.._.._other_file.pdf'],
  ['..', '_'],
])('a file renamed to %j stays in its folder', async (name, segment) => {
  const folder = `${files.documentsDirectory}reports/`;
  await files.writeText(`${folder}a.pdf`, 'new');
  await files.writeText(`${folder}${segment}`, 'old');
  const renamed = await fileAllocator.rename(`${folder}a.pdf`, name, accessor);
  expect(renamed).toBe(folder + segment);
  expect([await files.list(folder), await read(renamed)]).toEqual([[renamed], 'new']);
  await files.delete(folder);
});

test('developers see who has made and who has last used a permanent file', async () => {
  await permanentFileTrackerRegistry.clear();
  const made = await fileAllocator.permanentFromData('jpg', new Uint8Array(3), accessor);
  const edited = fileAllocator.allocatePermanentFilepath('jpg', { name: 'PhotoEditor' });
  await fileAllocator.move(made, edited, { name: 'MediaSenderScreenComponent' });
  // The move drops the entry of `made`. `edited` keeps the name that allocated its path as its
  // creator, while the move only changes who used it last.
  expect((await permanentFileTrackerRegistry.getRegistry()).files).toEqual({
    [edited]: expect.objectContaining({ createdBy: 'PhotoEditor', lastAccessedBy: 'MediaSenderScreenComponent' }),
  });
  expect(await fileAllocator.size(edited)).toBe(3);
});

test('a device that is full says so', async () => {
  jest.spyOn(files, 'writeBytes').mockRejectedValueOnce(new Error('No space left'));
  // The access is noted after the write, so a file that could not be written gets no entry in the
  // tracker.
  const writing = fileAllocator.permanentFromData('jpg', new Uint8Array(3), accessor);
  await expect(writing).rejects.toEqual(new FileStorageError('No space left'));
});

test.each([
  ['file:///data/a.jpg', true, 'file:///data/a.jpg'],
  ['blob:https://app.example/1', true, 'blob:https://app.example/1'],
  [`${files.cachesDirectory}a.jpg`, true, `${files.cachesDirectory}a.jpg`],
  ['/data/a.jpg', false, 'file:///data/a.jpg'],
  ['content://media/1', false, 'content://media/1'],
])('%s is a file of the device: %s', (path, isLocal, affirmed) => {
  expect(FileAllocator.isLocalPath(path)).toBe(isLocal);
  expect(fileAllocator.affirmExternalDevicePath(path)).toBe(affirmed);
});

test('sources get the digests that earlier versions gave them', () => {
  // SHA-1 pads to blocks of 64 bytes with one marker byte and eight bytes of length: 55 bytes just
  // fill one block, 56 need a second. The 27 accented letters are 54 bytes in UTF-8, which shows
  // whether bytes or characters are counted.
  for (const text of ['', 'abc', 'é'.repeat(27), 'a'.repeat(55), 'a'.repeat(56), 'x'.repeat(1000)]) {
    expect(sha1(text)).toBe(createHash('sha1').update(text).digest('hex'));
  }
});
