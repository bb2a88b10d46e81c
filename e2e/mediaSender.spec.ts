/*
 * Sends photos and a film from a conversation or a record, and puts in the way what a phone may
 * meet: a slow or missing network, a restart, another user, a notification that leads elsewhere, a
 * full storage. Before each test the back end gets a workspace with two rooms and a record. A test
 * then signs in, picks pictures made on the spot, and checks what the page shows, often along with
 * the file names that reached the back end. Tests that need a failing network ask for the network
 * fixture and have to open the app at its address.
 */
import type { Page } from '@playwright/test';
import sharp from 'sharp';
import { drawScene } from '../service/images/drawScene';
import { column, titleColumn } from '../service/makers';
import { makeFilm } from '../service/sample/media/film';
import type { BackEnd } from '../testing/backEnd';
import { type Network, startNetwork } from '../testing/network';
import { test as base, expect } from './support/app';
import {
  button,
  clickNotification,
  field,
  giveWay,
  waitForSignIn,
  waitForStart,
  waitUntilKept,
  waitUntilStored,
} from './support/page';

declare global {
  interface Window {
    /** Whether the phone has no space left. */
    isFull?: boolean;
  }
}

type PickedFile = { name: string; mimeType: string; buffer: Buffer };

const test = base.extend<{
  /** A way to the back end, for calls and files, that fails on command. */
  network: Network;
}>({
  // The back end is restarted with the network's address as its public one, so that the addresses
  // it hands out lead through the network too. Playwright sets this up only for tests that name
  // network; whatever follows use runs when the test is over.
  network: async ({ backEnd }, use) => {
    const network = await startNetwork(backEnd.url);
    await backEnd.restart({ publicUrl: network.url });
    await use(network);
    await network.stop();
  },
});

const draw = (scene: 'site' | 'crack', seed: number, size: { width: number; height: number }, progress?: number) =>
  sharp(Buffer.from(drawScene(scene, seed, { ...size, progress }))).flatten();

const photoSize = { width: 2400, height: 1800 };
/**
 * Handed straight to map, which passes the index as the seed, so the pictures of one list differ.
 * The content is JPEG whatever the name says: crack.png arrives as crack.jpg.
 */
const takePhoto = async (name: string, seed: number): Promise<PickedFile> => ({
  name,
  mimeType: 'image/jpeg',
  buffer: await draw('site', seed, photoSize).jpeg().toBuffer(),
});

const filmSize = { width: 320, height: 240, framesPerSecond: 8 };
/** A short one, which is as large as asked for all the same. */
async function takeFilm(name: string, bytes = 0): Promise<PickedFile> {
  const frames = Array.from({ length: 8 }, (_, frame) =>
    draw('site', 4, filmSize, frame / 8)
      .webp()
      .toBuffer(),
  );
  const film = makeFilm(await Promise.all(frames), filmSize);
  // The zeros behind the film only add weight: 40,000,000 of them keep the upload going long
  // enough to be cut off midway.
  return { name, mimeType: 'video/webm', buffer: Buffer.concat([film, Buffer.alloc(bytes)]) };
}

/**
 * With no url, the path is taken from the configured base address. Tests with a network hand over
 * network.url, since a page at the usual address would not be slowed or cut off.
 */
async function openRoom(page: Page, url = ''): Promise<void> {
  await page.goto(`${url}/conversations/site`);
  await waitForStart(page);
  await expect(button(page, 'More options')).toBeVisible();
}

async function chooseFromLibrary(page: Page, files: readonly PickedFile[]): Promise<void> {
  await button(page, 'More options').tap();
  // The wait starts before the tap, or the chooser could open before anybody listens.
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('Photo & Video Library').tap();
  await (await choosing).setFiles([...files]);
}

const tiles = (page: Page) => button(page, 'Select');
/**
 * One for each message that has yet to leave, so the count is the length of the queue.
 */
const clocks = (page: Page) => page.locator('#message-sending-indicator');
const caption = (page: Page) => page.getByPlaceholder('Add a comment…');
const send = (page: Page) => button(page, 'Send').last();
/**
 * Runs in the page through evaluateAll, so it can use nothing from outside itself. A natural width
 * above 0 means that the picture has loaded, and an opacity of 0 that it is still hidden. No
 * picture at all gives false, so a poll goes on.
 */
const isSeen = (pictures: Element[]) =>
  (pictures as HTMLImageElement[]).some(({ naturalWidth, style }) => naturalWidth > 0 && style.opacity !== '0');

test.beforeEach(async ({ make }) => {
  // Ann is in both rooms, so a notification can lead her from site to depot; zoe is in site only.
  // The message carries the record crack, whose folder a later test opens from the conversation.
  await make(({ makeMessages, makePool, makeRecord, makeRoom, makeSchema, makeUser }) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    makeUser({ id: 'ann', firstName: 'Ann', lastName: 'Baker', pools: { acme: 'standard' } });
    makeUser({ id: 'zoe', firstName: 'Zoë', lastName: 'Martin', pools: { acme: 'standard' } });
    makeRoom({ id: 'site', poolId: 'acme', title: 'Riverside', memberIds: ['ann', 'zoe'], schemaIds: ['snags'] });
    makeRoom({ id: 'depot', poolId: 'acme', title: 'Depot', memberIds: ['ann'] });
    const elements = [titleColumn(), column('photos', 'Photos', { type: 'attachment', mode: 'gallery' })];
    makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags', elements });
    makeRecord({ id: 'crack', schemaId: 'snags', roomId: 'site', values: { title: 'Pier' }, createdBy: 'zoe' });
    const modularObjects = { snags: { isFlagged: true, modularFolders: { crack: true } } } as const;
    makeMessages('site', [{ text: 'Look at the pier', senderId: 'zoe', modularObjects }]);
  });
});

/** Names of the files that everybody gets, oldest first. */
async function readNames(backEnd: BackEnd): Promise<string[]> {
  type Sent = { createdAt: Date; attachment: { original: { filename: string } } };
  const messages = (await backEnd.readAll('messages-projection-2n')) as unknown as Sent[];
  // Messages of words alone, like the one about the pier, have no attachment. The sort makes the
  // result comparable with the order in which the files were chosen.
  return messages
    .filter(({ attachment }) => attachment)
    .sort((one, other) => Number(one.createdAt) - Number(other.createdAt))
    .map(({ attachment }) => attachment.original.filename);
}

test('photos from the library are looked at, captioned with a mention, and seen by a colleague', async ({
  backEnd,
  openAs,
  page,
  signIn,
}) => {
  await signIn('ann');
  await openRoom(page);
  const broken = { name: 'broken.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('no picture') };
  const photos = await Promise.all(['wall.jpg', 'roof.jpg', 'crack.png'].map(takePhoto));
  await chooseFromLibrary(page, [...photos, broken]);
  await expect(page.getByText('broken.jpg')).toBeVisible();
  await expect(tiles(page)).toHaveCount(3);
  await tiles(page).nth(1).tap();
  await button(page, 'Delete').tap();
  await expect(tiles(page)).toHaveCount(2);

  await caption(page).tap();
  // Typed key by key behind the caret, as the list of people opens on what follows the @.
  await page.keyboard.type('Please look @zo');
  await button(page, 'Zoë Martin').last().tap();
  await send(page).tap();
  await expect(page.getByText('Please look')).toBeVisible();
  const zoes = await openAs('zoe');
  await openRoom(zoes);
  await expect(zoes.getByText('Please look')).toBeVisible();
  expect(await readNames(backEnd)).toEqual(['wall.jpg', 'crack.jpg']);
});

test('photos and their caption wait in the camera while somebody adds to them, until all is thrown away', async ({
  page,
  signIn,
}) => {
  await signIn('ann');
  await openRoom(page);
  await chooseFromLibrary(page, [await takePhoto('wall.jpg', 1)]);
  await button(page, 'add more medias').tap();
  const shots = button(page, 'Access media preview');
  await expect(shots).toHaveText('1');
  await button(page, 'Take a picture').last().tap();
  await expect(shots).toHaveText('2');
  await shots.tap();
  await caption(page).fill('Please look');
  // Closing the preview leads back to the camera and keeps everything; only closing the camera
  // asks whether to throw it all away.
  await button(page, 'Close').last().tap();
  await shots.tap();
  await expect(caption(page)).toHaveValue('Please look');
  await button(page, 'Close').last().tap();
  await expect(shots).toHaveText('2');
  await button(page, 'Close').last().tap();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).tap();
  await expect(button(page, 'More options')).toBeVisible();
  await expect(caption(page)).toHaveCount(0);
});

test('photos sent on a slow network stand in the conversation at once', async ({ backEnd, network, page }) => {
  await backEnd.createAccount({ userId: 'ann' });
  // Signed in by hand at the network's address, so that what the page asks of the back end passes
  // through it.
  await page.goto(`${network.url}/auth?token=${await backEnd.customToken('ann')}`);
  await waitForSignIn(page, 'ann');
  await openRoom(page, network.url);
  await waitUntilKept(page);
  // Answers are 20 seconds away from here on, so the tiles and clocks have to come from the phone
  // itself.
  network.delay(20_000);
  await chooseFromLibrary(page, await Promise.all(['1.jpg', '2.jpg', '3.jpg'].map(takePhoto)));
  await expect(tiles(page)).toHaveCount(3);
  await send(page).tap();
  await expect(clocks(page)).toHaveCount(3);
});

test('a photo that has left stays in sight however long its stored copy takes to come', async ({ page, signIn }) => {
  await signIn('ann');
  await openRoom(page);
  // A handler that does nothing leaves the request open, so the stored copy neither comes nor
  // fails. The picture seen below has to be the phone's own.
  await page.route('**/images?*', () => {});
  await chooseFromLibrary(page, [await takePhoto('wall.jpg', 1)]);
  await send(page).tap();
  await expect(page.getByText('sent', { exact: true })).toBeVisible();
  await expect.poll(() => button(page, 'Open media').locator('img').evaluateAll(isSeen)).toBe(true);
});

test('photos and a film sent in a basement outlive the app and leave in order, each once', async ({
  backEnd,
  network,
  page,
}) => {
  test.slow();
  await backEnd.createAccount({ userId: 'ann' });
  await page.goto(`${network.url}/auth?token=${await backEnd.customToken('ann')}`);
  await waitForSignIn(page, 'ann');
  await openRoom(page, network.url);
  await waitUntilKept(page);
  network.cut();
  const names = ['1.jpg', '2.jpg', '3.jpg', '4.jpg', '5.jpg', 'film.webm'];
  const photos = await Promise.all(names.slice(0, 5).map(takePhoto));
  await chooseFromLibrary(page, [...photos, await takeFilm('film.webm', 40_000_000)]);
  await expect(tiles(page)).toHaveCount(names.length);
  await send(page).tap();
  // The first of them are in the queue, the others not yet.
  await expect(clocks(page)).not.toHaveCount(0);
  // The new page belongs to the same context and so shares its storage. The old one closes while
  // some of the six files are still on their way into the queue, and all six have to turn up in
  // the new one.
  const reopened = await page.context().newPage();
  await page.close();
  await openRoom(reopened, network.url);
  await expect(clocks(reopened)).toHaveCount(names.length);

  // Waited for from before the network returns, so that the request cannot slip by. The second cut
  // then falls into the film's upload, and the film still has to arrive, but not twice.
  const sendingFilm = reopened.waitForRequest((request) => request.method() === 'PUT' && /webm/.test(request.url()));
  network.restore();
  await sendingFilm;
  network.cut();
  await expect(reopened.getByText('Waiting for network').last()).toBeVisible();
  network.restore();
  await expect(clocks(reopened)).toHaveCount(0, { timeout: 60_000 });
  // Equal lists mean all of the files, in the order chosen, with none doubled.
  expect(await readNames(backEnd)).toEqual(names);
});

test('photos that were about to be sent are there again after a restart, with what was being drawn, for their owner', async ({
  backEnd,
  finger,
  page,
  signIn,
}) => {
  await signIn('ann');
  await openRoom(page);
  await chooseFromLibrary(page, await Promise.all(['wall.jpg', 'roof.jpg'].map(takePhoto)));
  await caption(page).fill('The pier');
  await expect(tiles(page)).toHaveCount(2);
  await button(page, 'Edit photo').tap();
  await button(page, 'arrow tool').tap();
  await finger.drag({ x: 100, y: 250 }, { x: 250, y: 600 });
  await button(page, 'text tool').tap();
  await field(page, 'add a text').fill('Wet');
  // What is drawn and typed must have reached the phone's storage before the page goes, or there
  // would be nothing to come back to.
  await waitUntilStored(page, 'arrowHead');
  await waitUntilStored(page, 'Wet');
  await waitUntilKept(page);

  await backEnd.createAccount({ userId: 'zoe' });
  // Opening the address with a token loads the page anew, so this is a restart and a change of
  // user in one.
  const changeTo = async (userId: string) => {
    await page.goto(`/auth?token=${await backEnd.customToken(userId)}`);
    await giveWay(page);
    await waitForSignIn(page, userId);
  };
  await changeTo('zoe');
  await expect(page.getByRole('heading', { name: 'Conversations' })).toBeInViewport();
  await expect(caption(page)).toHaveCount(0);
  await changeTo('ann');
  await expect(field(page, 'add a text')).toHaveValue('Wet');
  // Validate makes the text part of the drawing, and one undo takes it off again. Undo stays
  // enabled for the arrow, which is still there. The storage must have lost Wet as well before the
  // page is loaded again.
  await button(page, 'Validate').tap();
  await button(page, 'undo').tap();
  await expect(button(page, 'undo')).toBeEnabled();
  await waitUntilStored(page, 'Wet', false);
  // A link shows what it leads to. They wait until that is left.
  await openRoom(page);
  await button(page, 'More options').tap();
  await page.getByText('Photo & Video Library').waitFor();
  await page.goBack();
  await page.goBack();
  // The steps of drawing outlive the restart: this undo takes off the arrow, the last one left.
  // Another is drawn so that there is something to save.
  await button(page, 'undo').tap();
  await expect(button(page, 'undo')).toBeDisabled();
  await finger.drag({ x: 100, y: 250 }, { x: 250, y: 600 });
  await button(page, 'save edited photo').tap();
  await expect(caption(page)).toHaveValue('The pier');
  await expect(tiles(page)).toHaveCount(2);
  await expect(tiles(page).locator('img')).toHaveCount(2);
  await expect(page.getByRole('heading', { name: 'Riverside' })).toBeVisible();
  // They had come for something else.
  await button(page, 'Close').last().tap();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).tap();
  await send(page).tap();
  await expect(page.getByText('The pier', { exact: true })).toBeVisible();
  await expect.poll(() => readNames(backEnd)).toEqual(['wall.jpg', 'roof.jpg']);

  await page.goto('/');
  await waitForStart(page);
  await expect(page.getByRole('heading', { name: 'Conversations' })).toBeInViewport();
  await expect(caption(page)).toHaveCount(0);
});

test('photos wait for whoever a notification leads away from them, until they are sent', async ({
  backEnd,
  page,
  signIn,
}) => {
  await signIn('ann');
  await openRoom(page);
  await chooseFromLibrary(page, [await takePhoto('wall.jpg', 0)]);
  await caption(page).fill('The crack');
  // Depot opens in front of the photos, and closing it leads back to them.
  const goElsewhere = async () => {
    await clickNotification(page, 'depot');
    await expect(page.getByText('Depot').last()).toBeInViewport();
    await button(page, 'Close').last().tap();
  };
  await goElsewhere();
  await expect(caption(page)).toHaveValue('The crack');
  await expect(page.getByRole('heading', { name: 'Riverside' })).toBeVisible();
  // As for a guest who is made a colleague in the middle of it.
  await backEnd.write('users/ann', { ...(await backEnd.read('users/ann')), job: '' });
  // Ann's document now has an empty job, so the app asks for one before she can go on.
  await page.getByText('Construction Foreman', { exact: true }).tap();
  await button(page, 'Next').last().tap();
  await expect(caption(page)).toHaveValue('The crack');
  // What is sent elsewhere meanwhile has words of its own, and leads back there.
  await clickNotification(page, 'depot');
  await chooseFromLibrary(page, [await takePhoto('gate.jpg', 2)]);
  await expect(caption(page).last()).toHaveValue('');
  await button(page, 'Close').last().tap();
  await expect(page.getByText('Depot').last()).toBeInViewport();
  await button(page, 'Close').last().tap();
  await expect(caption(page)).toHaveValue('The crack');
  await send(page).tap();
  await expect(page.getByText('The crack', { exact: true })).toBeVisible();
  await chooseFromLibrary(page, [await takePhoto('roof.jpg', 1)]);
  await send(page).tap();
  await expect.poll(() => readNames(backEnd)).toEqual(['wall.jpg', 'roof.jpg']);
  await button(page, 'Close').last().tap();
  await expect(page.getByRole('heading', { name: 'Conversations' })).toBeInViewport();
  await expect(caption(page)).toHaveCount(0);
});

test('whoever is led away while a photo waits for its place can send the next one', async ({
  backEnd,
  page,
  signIn,
}) => {
  // A watch that never reports, so the photo from the camera waits for a place that does not come.
  // As an init script, it is in force before the app's own code runs.
  await page.addInitScript(() => {
    navigator.geolocation.watchPosition = () => 1;
  });
  await signIn('ann');
  await openRoom(page);
  await button(page, 'Take a picture').tap();
  await button(page, 'Choose from Gallery').waitFor();
  await button(page, 'Take a picture').last().tap();
  await caption(page).waitFor();
  await clickNotification(page, 'depot');
  await expect(page.getByText('Depot').last()).toBeInViewport();
  await button(page, 'Close').last().tap();
  await caption(page).fill('The crack');
  await send(page).tap();
  await clickNotification(page, 'site');
  await expect(page.locator('#conversation-title')).toHaveText('Riverside');
  await expect.poll(() => readNames(backEnd)).toHaveLength(1);
  await chooseFromLibrary(page, [await takePhoto('roof.jpg', 1)]);
  await expect(caption(page)).toHaveValue('');
  await send(page).tap();
  await expect.poll(async () => (await readNames(backEnd)).at(-1)).toBe('roof.jpg');
});

test('photos chosen for a record are looked at, and stay in sight until their stored copies have come', async ({
  backEnd,
  page,
  signIn,
}) => {
  await signIn('ann');
  await openRoom(page);
  await button(page, 'Open folder').first().tap();
  const photos = page.getByTestId('editorKey-photos');
  await photos.getByRole('button').last().tap();
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('Import from device').tap();
  await (await choosing).setFiles(await Promise.all(['wall.jpg', 'roof.jpg'].map(takePhoto)));
  await expect(tiles(page)).toHaveCount(2);
  // The network goes right after they have left.
  await page.route('**/images?*', (route) => route.abort());
  await send(page).tap();
  const readRecords = async () => JSON.stringify(await backEnd.readAll('modularFolders-projection-2n'));
  await expect.poll(readRecords).toMatch(/wall.*roof/);
  // Time for the page to change over to the stored copies, whose requests are aborted; the phone's
  // own pictures must still be there after that.
  await page.waitForTimeout(1000);
  for (const place of [0, 1]) {
    const picture = photos.getByRole('button', { name: 'Open media' }).nth(place).locator('img');
    await expect.poll(() => picture.evaluateAll(isSeen)).toBe(true);
  }
});

test('photos for a new record reach it, though the app ended between its real id and their sending', async ({
  backEnd,
  context,
  page,
  signIn,
}) => {
  await signIn('ann');
  await openRoom(page);
  await page.getByTestId('ide2e-schemas-action').tap();
  await expect(button(page, 'Snags')).toBeVisible();
  // Made offline, the record has no id from the back end yet when its photos are chosen.
  await context.setOffline(true);
  await button(page, 'Snags').tap();
  const photos = page.getByTestId('editorKey-photos');
  await photos.getByRole('button').last().tap();
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('Import from device').tap();
  await (await choosing).setFiles(await takePhoto('bolt.jpg', 1));
  await expect(tiles(page)).toHaveCount(1);
  await context.setOffline(false);
  const readRecords = () => backEnd.readAll('modularFolders-projection-2n');
  await expect.poll(readRecords).toHaveLength(2);
  const [made] = (await readRecords()).filter(({ id }) => id !== 'crack');
  // The real id must have reached the phone before the app ends, or the test would miss the moment
  // it is about.
  await waitUntilStored(page, String(made?.id));
  // Loading the app anew ends it; the photos, still unsent, have to offer themselves again.
  await page.goto('/');
  await send(page).tap();
  await expect(photos.locator('img')).toHaveCount(1);
  await expect.poll(async () => JSON.stringify(await readRecords())).toContain('bolt.jpg');
});

test('on a full phone nobody loses a photo without a word', async ({ backEnd, page, signIn }) => {
  await signIn('ann');
  await openRoom(page);
  // Patched in the running page, so a reload would undo it. Only the app's own databases, told by
  // the start of their name, run out of space; others go on storing.
  await page.evaluate(() => {
    const { put } = IDBObjectStore.prototype;
    IDBObjectStore.prototype.put = function putIfThereIsSpace(...entry) {
      const isOwn = this.transaction.db.name.startsWith('zelfor');
      if (!isOwn || !window.isFull) return put.apply(this, entry);
      throw new DOMException('There is no space left', 'QuotaExceededError');
    };
  });
  const setFull = (isFull: boolean) =>
    page.evaluate((isFull) => {
      window.isFull = isFull;
    }, isFull);
  const photo = await takePhoto('wall.jpg', 1);
  await setFull(true);
  await chooseFromLibrary(page, [photo]);
  await expect(page.getByText(/^Your phone is full/)).toBeVisible();
  await expect(tiles(page)).toHaveCount(0);

  await setFull(false);
  await chooseFromLibrary(page, [photo]);
  await expect(tiles(page)).toHaveCount(1);
  // Full again only after the photo has been taken in: sending must work without room for anything
  // new.
  await setFull(true);
  await send(page).tap();
  await expect.poll(() => readNames(backEnd)).toEqual(['wall.jpg']);
});
