/*
 * Follows folders through the app as people use them: filling, searching, downloading, renaming,
 * deleting and taking files out. The helpers press the buttons of the screen in front, and because
 * several buttons can share a name, many steps take the last match. Counting file cards tells what
 * a folder holds at the moment. Tests without network first wait until the room is kept on the
 * device, then go offline, and two pages stand for two people where changes have to meet.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import sharp from 'sharp';
import type { Makers } from '../service/makers';
import { expect, test } from './support/app';
import { button, field, waitUntilKept } from './support/page';
import { openRoom } from './support/site';

/** Both may tidy up. */
function makeSite({ makeDirectory, makePool, makeRoom, makeUser }: Makers): void {
  makePool({ id: 'acme', name: 'Acme Builders' });
  makeUser({ id: 'ann', firstName: 'Ann', lastName: 'Baker', pools: { acme: 'owner' } });
  makeUser({ id: 'ben', firstName: 'Ben', lastName: 'Carter', pools: { acme: 'owner' } });
  makeRoom({ id: 'site', poolId: 'acme', title: 'Riverside', memberIds: ['ben', 'ann'] });
  makeDirectory({ roomId: 'site', name: 'Photos' });
}

const folder = (page: Page, name: string) => page.getByTestId(`ide2e-ticket-${name}`);
const files = (page: Page) => button(page, 'file-card');
/**
 * A file held in memory, in the shape that `setFiles` takes, so nothing has to lie on the disk.
 */
const textFile = (name: string, content: string) => ({ name, mimeType: 'text/plain', buffer: Buffer.from(content) });

const openFolders = (page: Page) => page.getByRole('tab', { name: 'ConversationFolder' }).tap();

/** One of the ways to put something into the folder on screen. */
async function add(page: Page, way: string): Promise<void> {
  await button(page, 'Add').last().tap();
  await button(page, way).tap();
}

/**
 * Starts to listen before `ask` opens the chooser, since the event would otherwise pass unnoticed.
 * `ask` holds whatever presses lead there, which differ between the conversation and a folder.
 */
async function choose(page: Page, file: ReturnType<typeof textFile>, ask: () => Promise<void>): Promise<void> {
  const choosing = page.waitForEvent('filechooser');
  await ask();
  await (await choosing).setFiles(file);
}

test('a folder is filled in every way, searched, and comes down as it went up', async ({ make, page, signIn }) => {
  test.slow();
  await make(makeSite);
  await signIn('ann');
  await openRoom(page);
  // Sent to the conversation first, so that there is a document for "Classify document" to find
  // later.
  await choose(page, textFile('sent.txt', 'Beech'), async () => {
    await button(page, 'More options').tap();
    await button(page, 'Send a document').tap();
  });
  await button(page, 'Send').tap();
  await openFolders(page);
  await button(page, 'Add').tap();
  await field(page, 'Folder name').fill('Façade');
  await button(page, 'Create').tap();
  await folder(page, 'Façade').tap();
  await expect(page.getByText('Add your documents')).toBeVisible();

  // Three ways in, each followed by a count: from the conversation (1), from the device (2) and
  // from the camera (3). Waiting for the count keeps the next step from starting while a file is
  // still on its way.
  await add(page, 'Classify document');
  await files(page).tap();
  await button(page, 'Add').last().tap();
  await expect(files(page)).toHaveCount(1);
  await choose(page, textFile('wood.txt', 'Oak'), () => add(page, 'Import from device'));
  await expect(files(page)).toHaveCount(2);
  await add(page, 'Take photo');
  await button(page, 'Take a picture').tap();
  await button(page, 'Send').last().tap();
  await expect(files(page)).toHaveCount(3);

  await button(page, 'Search').last().tap();
  // Capitals on purpose: the search has to find `wood.txt` all the same, and leave out the other
  // two.
  await page.getByTestId('searchbar').last().fill('WOOD');
  await expect(files(page)).toHaveCount(1);
  await button(page, 'Close').last().tap();
  await button(page, 'Menu').last().tap();
  // Awaited before the press, as the download may begin at once.
  const downloading = page.waitForEvent('download');
  await button(page, 'Download').tap();
  const download = await downloading;
  expect(download.suggestedFilename()).toBe('Façade.zip');
  const unpacked = unzipSync(await readFile(await download.path()));
  // The order inside the archive isn't relied on. Sorted by size, the photo comes first, then
  // "Beech" with 5 bytes and "Oak" with 3.
  const [photo, ...texts] = Object.values(unpacked).sort((one, other) => other.length - one.length);
  expect(texts.map((bytes) => strFromU8(bytes))).toEqual(['Beech', 'Oak']);
  expect((await sharp(photo).metadata()).format).toBe('jpeg');
});

test('what goes into a folder without network is announced there until it comes, also after a restart', async ({
  context,
  make,
  page,
  signIn,
}) => {
  test.slow();
  await make(makeSite);
  await signIn('ann');
  await openRoom(page);
  await openFolders(page);
  await folder(page, 'Photos').tap();
  // Going offline earlier could leave the phone without the room and its folder, and there would
  // be nothing to put the file into.
  await waitUntilKept(page);
  await context.setOffline(true);
  await choose(page, textFile('wood.txt', 'Oak'), () => add(page, 'Import from device'));
  const announcement = page.getByText('Your files go into the folder as soon as the network allows').first();
  await expect(announcement).toBeVisible({ timeout: 30_000 });
  // Leaves the folder and comes back while still offline: the announcement has to come from what
  // the device has kept, not from the screen that was left.
  await openRoom(page);
  await openFolders(page);
  await folder(page, 'Photos').tap();
  await expect(announcement).toBeVisible();
  await context.setOffline(false);
  await expect(files(page)).toHaveCount(1);
  // It gives way to the file itself; both together would announce something that has already
  // arrived.
  await expect(announcement).toBeHidden();
});

test('a colleague sees a folder come, and both may rename it at once', async ({ make, openAs, page, signIn }) => {
  test.slow();
  await make(makeSite);
  await signIn('ann');
  const other = await openAs('ben');
  const phones = [page, other];
  // Both stand in the same folder before anything changes, so what Ann makes has to appear on
  // Ben's screen by itself.
  for (const phone of phones) {
    await openRoom(phone);
    await openFolders(phone);
    await folder(phone, 'Photos').tap();
  }
  await add(page, 'New Folder');
  await field(page, 'Folder name').fill('May');
  await button(page, 'Create').tap();
  await folder(other, 'May').tap();
  await folder(page, 'May').tap();
  // May already lies inside Photos, and a further folder in it is answered with the limit instead
  // of a form.
  await add(page, 'New Folder');
  await expect(page.getByText('Up to 3 levels of folders are allowed')).toBeVisible();
  for (const phone of phones) {
    await button(phone, 'Menu').last().tap();
    await button(phone, 'Rename').tap();
  }
  await field(page, 'Folder name').fill('Spring');
  await field(other, 'Folder name').fill('Walls');
  // Both names are filled in beforehand, so that the two renames go out as close together as
  // possible.
  await Promise.all(phones.map((phone) => button(phone, 'Validate').tap()));
  const titles = () =>
    Promise.all(
      phones.map((phone) =>
        phone
          .getByRole('heading', { name: /Spring|Walls/ })
          .last()
          .innerText(),
      ),
    );
  // Either name may win, but both phones must settle on the same one. Spring and Walls make a set
  // of 2 and the polling goes on; Walls twice makes 1.
  await expect.poll(async () => new Set(await titles()).size).toBe(1);

  await button(other, 'Menu').last().tap();
  await button(other, 'Delete').tap();
  // The second press confirms the deletion.
  await button(other, 'Delete').last().tap();
  // Ben, who deletes, lands in the folder above. Ann still has the deleted one open and is told
  // so, with a way back.
  await expect(other.getByRole('heading', { name: 'Photos' })).toBeVisible();
  await expect(page.getByText('This folder no longer exists')).toBeVisible();
  await button(page, 'Back').tap();
  await expect(folder(page, 'Photos')).toBeVisible();
});

test('what a search finds further down leaves the folder there', async ({ finger, make, page, signIn }) => {
  await make((makers) => {
    makeSite(makers);
    const original = { filename: 'Crane.pdf', downloadUrl: 'http://127.0.0.1/plan' };
    const { id } = makers.makeMessage({ roomId: 'site', type: 'document', attachment: { original } });
    const plans = makers.makeDirectory({ roomId: 'site', name: 'Plans' });
    // The document lies in Old, one level below Plans, where the search is going to start.
    makers.makeDirectory({ roomId: 'site', name: 'Old', parentDirectoryId: plans.id, messageIds: [id] });
  });
  await signIn('ann');
  await openRoom(page);
  await openFolders(page);
  await folder(page, 'Plans').tap();
  await expect(folder(page, 'Old')).toContainText('1');
  await button(page, 'Search').last().tap();
  await page.getByTestId('searchbar').last().fill('crane');
  // It comes to its place with the rest of the search.
  await files(page).tap({ trial: true });
  // The box is measured once the card has come to rest; a position taken during the movement would
  // let the finger miss.
  const box = await files(page).boundingBox();
  // A little inside the card's corner: a box at 16, 200 is touched at 76, 220. The finger stays
  // down until the menu shows, which makes it a long press and not a tap.
  await finger.down({ x: (box?.x ?? 0) + 60, y: (box?.y ?? 0) + 20 });
  await expect(button(page, 'Download')).toBeVisible();
  await finger.up();
  await button(page, 'More options').last().tap();
  await button(page, 'Remove from folder').tap();
  await expect(page.getByText('No results')).toBeVisible();
  await button(page, 'Close').last().tap();
  // The count on Old proves that the file left the folder it lay in, although it was removed from
  // a search in Plans.
  await expect(folder(page, 'Old')).not.toContainText('1');
});
