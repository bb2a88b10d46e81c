/*
 * Checks what a three-step upload sends, in which order, and what it leaves on the device
 * afterwards. The file store itself runs for real; only the network upload, the reducing of
 * pictures and the back end's steps are replaced. Before a test starts, a document and a photo are
 * written to the documents folder, and the replacements go back to succeeding. A test then makes
 * one step fail or behave oddly, runs the upload, and compares the calls and the folder's contents
 * with what it expects.
 */
import 'fake-indexeddb/auto';
import { files } from 'platform/files';
import { TransferError } from 'platform/files/transferError';
import { images } from 'platform/images';
import { HttpError, NetworkError } from '../backend/errors';
import type { Once } from '../offline/types';
import { FileUploadHelper, ModernFileHelper, type UploadedFile } from '.';

// Jest lifts this call above the imports, so the code under test gets the replacement too.
jest.mock('platform/images', () => ({ images: { resizeToJpeg: jest.fn() } }));
/**
 * A spy replaces only this one method, so writing, listing and deleting still work on the real
 * store.
 */
const upload = jest.spyOn(files, 'upload');
const resize = jest.mocked(images.resizeToJpeg);

const folder = files.documentsDirectory;
/**
 * A document is sent unreduced while a picture goes through reduction, so the two files cover both
 * paths.
 */
const plan = ModernFileHelper.document('Plan.pdf', `${folder}1.pdf`, { size: 4 });
const photo = ModernFileHelper.image('Crack.png', `${folder}2.png`, {
  quality: 'hd',
  caption: [{ type: 'text', content: 'North wall' }],
  coordinates: { latitude: 48.9, longitude: 2.4 },
});
const given = [plan, photo];

/**
 * The index goes into both addresses, so a mix-up of files and targets would show.
 */
const createUploadPaths = async (sent: readonly unknown[]) =>
  sent.map((_, index) => ({
    storagePath: `stored/${index}`,
    uploadUrl: `https://storage.example/${index}`,
  }));
const onceUploaded = jest.fn<Promise<string>, [readonly UploadedFile[]]>();
/**
 * Without `once`, the helper's default simply runs its steps, with nothing remembered between
 * calls.
 */
const send = () => FileUploadHelper.uploadThreeSteps(given, { createUploadPaths, onceUploaded });

beforeEach(async () => {
  for (const { path } of given) await files.writeText(path, path);
  upload.mockReset().mockResolvedValue();
  onceUploaded.mockReset().mockResolvedValue('confirmed');
  // Like the real resizer, this one leaves a new file in the caches folder, which the image helper
  // then moves to a permanent place.
  resize.mockReset().mockImplementation(async () => {
    const copy = `${files.cachesDirectory}resized.jpg`;
    await files.writeText(copy, 'small');
    return copy;
  });
});

test('pictures are sent reduced, and the device keeps nothing of what the back end has', async () => {
  expect(await send()).toBe('confirmed');
  // The box follows from the photo's quality 'hd', and 70 is the JPEG quality for systems other
  // than iOS.
  expect(resize).toHaveBeenCalledWith(photo.path, { width: 4032, height: 4032 }, 70);
  // The fallbacks let a missing confirmation fail in the comparison below instead of in the
  // destructuring.
  const [uploaded = []] = onceUploaded.mock.calls[0] ?? [];
  const copy = expect.stringMatching(/^\/device-files\/documents\/[\da-f-]{36}\.jpg$/);
  expect(uploaded).toEqual([
    { file: plan, storagePath: 'stored/0', uploadUrl: 'https://storage.example/0' },
    { file: { ...photo, path: copy }, storagePath: 'stored/1', uploadUrl: 'https://storage.example/1' },
  ]);
  // The document keeps its path, so it has no `madeFrom`; the reduced copy names the photo it came
  // from.
  expect(upload.mock.calls.map(([path, url, options]) => [path, url, options?.madeFrom])).toEqual(
    uploaded.map(({ file, uploadUrl }, index) => [file.path, uploadUrl, [undefined, photo.path][index]]),
  );
  // The originals go after the confirmation, the reduced copy in the `finally` before it returns.
  expect(await files.list(folder)).toEqual([]);
});

test('on a full phone, pictures are sent as they are', async () => {
  // `isPhoneFull` recognises the text ENOSPC, so the reduction answers the picture itself instead
  // of failing.
  resize.mockRejectedValue(new Error('ENOSPC: no space left on device'));
  expect(await send()).toBe('confirmed');
  expect(upload.mock.calls.map(([path]) => path)).toEqual(given.map(({ path }) => path));
  expect(await files.list(folder)).toEqual([]);
});

// The last column counts the upload calls. All pictures are reduced before the first upload, so an
// unreadable one gives 0; a broken network stops at the first file, 1; the expired address is that
// of the second, 2; and a refused confirmation comes after both, 2.
test.each<[string, () => unknown, unknown, number]>([
  [
    'a picture that cannot be read',
    () => resize.mockRejectedValue(new Error('No picture')),
    new Error('No picture'),
    0,
  ],
  [
    'a network that breaks off',
    () => upload.mockRejectedValueOnce(new TransferError('network', 'Broken')),
    expect.any(NetworkError),
    1,
  ],
  [
    'an address that has expired',
    () => upload.mockResolvedValueOnce().mockRejectedValueOnce(new TransferError('refused', 'Expired', 403)),
    expect.objectContaining({ name: 'HttpError', status: 403 }),
    2,
  ],
  ['a refusal', () => onceUploaded.mockRejectedValue(new HttpError(400, 'No')), new HttpError(400, 'No'), 2],
])('after %s, the device holds what it held before', async (_, fail, error, uploads) => {
  // This runs after `beforeEach`, so it overrides the replacement that would have succeeded.
  fail();
  await expect(send()).rejects.toEqual(error);
  expect(upload).toHaveBeenCalledTimes(uploads);
  // Both originals are still there for another try, and no reduced copy is left beside them.
  expect(await files.list(folder)).toEqual(given.map(({ path }) => path));
});

test('nothing is sent unless every file has its place', async () => {
  // One target for two files: the lengths are compared before any picture is reduced or sent.
  const steps = { createUploadPaths: async () => createUploadPaths([plan]), onceUploaded };
  await expect(FileUploadHelper.uploadThreeSteps(given, steps)).rejects.toThrow('Upload paths not equal to files');
  expect([upload, resize].map(({ mock }) => mock.calls.length)).toEqual([0, 0]);
});

test('a file that has waited long for those before it goes to a fresh address', async () => {
  // Addresses count as fresh for five minutes, so ten minutes are well past that. The time is read
  // before the clock is replaced.
  const later = Date.now() + 10 * 60_000;
  const clock = jest.spyOn(Date, 'now');
  // The clock jumps while the first file is being sent, so its own address was still fresh when
  // checked and only the second file meets an old one.
  upload.mockImplementationOnce(async () => void clock.mockReturnValue(later));
  let times = 0;
  const steps = {
    onceUploaded,
    // The number of the request goes into the addresses, which tells a renewed target from a first
    // one.
    async createUploadPaths(sent: readonly unknown[]) {
      times += 1;
      return sent.map((_, index) => ({
        storagePath: `${times}/${index}`,
        uploadUrl: `https://storage/${times}/${index}`,
      }));
    },
  };
  await FileUploadHelper.uploadThreeSteps(given, steps);
  clock.mockRestore();
  // The second request covers both files again, but only its entry for index 1 is used; the first
  // file keeps the place it was stored at, 1/0.
  expect(upload.mock.calls.map(([, url]) => url)).toEqual(['https://storage/1/0', 'https://storage/2/1']);
  expect(onceUploaded.mock.calls[0]?.[0].map(({ storagePath }) => storagePath)).toEqual(['1/0', '2/1']);
});

test('a file that cannot be deleted does not make an upload fail', async () => {
  const report = jest.spyOn(console, 'error').mockImplementation();
  // The document vanishes during the confirmation, so the later clean-up fails for it alone, is
  // reported once, and still deletes the photo.
  onceUploaded.mockImplementation(async () => {
    await files.delete(plan.path);
    return 'confirmed';
  });
  expect(await send()).toBe('confirmed');
  expect(report).toHaveBeenCalledTimes(1);
  expect(await files.list(folder)).toEqual([]);
  report.mockRestore();
});

test('files that an earlier attempt has attached leave the device too', async () => {
  // With this code the back end says that it has already carried out the request. The error still
  // reaches the caller, but the originals are deleted as after a success.
  const alreadyMade = new HttpError(409, 'Again', { code: 'DUPLICATE_REQUEST' });
  onceUploaded.mockRejectedValue(alreadyMade);
  await expect(send()).rejects.toBe(alreadyMade);
  expect(await files.list(folder)).toEqual([]);
});

test('an app that ends before its task is done does not miss the files that the back end has', async () => {
  const answers = new Map<string, unknown>();
  // Stands for a memory that outlives the app. A step is noted only once it has resolved, so a
  // failed one would run again; `has` also counts an answer that is undefined.
  const once: Once = async (step, run) => {
    if (!answers.has(step)) answers.set(step, await run());
    return answers.get(step) as Awaited<ReturnType<typeof run>>;
  };
  const run = () => FileUploadHelper.uploadThreeSteps(given, { createUploadPaths, onceUploaded, once });
  await run();
  // The second run finds the confirmation noted, skips sending and goes straight to deleting. The
  // files are gone already, and the reports of that are kept out of the test's output.
  jest.spyOn(console, 'error').mockImplementation();
  expect(await run()).toBe('confirmed');
  expect(upload).toHaveBeenCalledTimes(given.length);
});
