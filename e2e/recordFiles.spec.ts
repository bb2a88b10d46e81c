/*
 * Follows signatures, files and photos of a record from one phone to another, through lost
 * network, restarts, locked sections and a deleted conversation. Each test makes its own site and
 * signs in by itself, since the roles and the moment of signing in differ. Most go on through
 * `openRecord` and then reach a column by its key with `cell`. What must work without network is
 * checked before the network returns, and only then does a colleague look. Pictures and files are
 * judged by their content, not just by their place on the page.
 */
import type { Page } from '@playwright/test';
import { column, section, titleColumn } from '../service/makers/schemaElements';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { button, field, waitUntilKept } from './support/page';
import { sendPhotos } from './support/photos';
import { drawSignature } from './support/sign';

/** A room with a record to sign, and a message that leads to it. */
const site: Make = ({ makePool, makeUser, makeRoom, makeSchema, makeRecord, makeMessages }) => {
  makePool({ id: 'acme' });
  makeUser({ id: 'ann', firstName: 'Ann', pools: { acme: 'owner' } });
  // Ben is a standard member but the author of the record below, and Ann owns the pool. The tests
  // let either of them lock the section, and Ann unlock it.
  makeUser({ id: 'ben', firstName: 'Ben', pools: { acme: 'standard' } });
  makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben'], title: 'Bridge' });
  // The checkbox locks the section it stands in, so it covers the signature and the plans, while
  // the title stays outside. The keys given here are the ones that `cell` looks for.
  const elements = [
    column('title', 'Title', { type: 'shortText' }),
    section('acceptance', 'Acceptance', [
      column('closed', 'Closed', { type: 'checkbox', mode: 'completion', isLockingSection: true }),
      column('customer', 'Customer', { type: 'signature' }),
      column('plans', 'Plans', { type: 'attachment', mode: 'list' }),
    ]),
  ];
  makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags', icon: 'flag', elements });
  makeRecord({ id: 'crack', schemaId: 'snags', roomId: 'site', values: { title: 'Pier' }, createdBy: 'ben' });
  const modularObjects = { snags: { isFlagged: true, modularFolders: { crack: true } } } as const;
  makeMessages('site', [{ text: 'Look at the pier', senderId: 'ben', modularObjects }]);
};

const cell = (phone: Page, key: string) => phone.getByTestId(`editorKey-${key}`);

async function openRecord(phone: Page): Promise<void> {
  await phone.getByTestId('ide2e-room-card-title').tap();
  await phone.getByRole('button', { name: 'Open folder' }).first().tap();
  // The columns are drawn once this one is visible, so callers can go straight to a cell.
  await expect(cell(phone, 'customer')).toBeVisible();
}

/** It shows a moment before it's stored. People can't restart the app so fast, but a test can. */
const isStored = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<boolean>((resolve) => {
        // This function runs inside the browser and can use nothing from the test around it.
        // Without a version number, `open` takes the database as it is.
        const opening = indexedDB.open('zelfor');
        opening.onsuccess = () => {
          const reading = opening.result.transaction('entries').objectStore('entries').getAll();
          reading.onsuccess = () => {
            // A connection left open could hold up a later upgrade or deletion of the database,
            // and polling opens a new one each time.
            opening.result.close();
            resolve(JSON.stringify(reading.result).includes('addSignature'));
          };
        };
      }),
  );

test('a signature is there at once, outlives a restart without network, reaches the others and can be taken back', async ({
  context,
  finger,
  make,
  openAs,
  page,
  signIn,
}) => {
  // Two phones, and one of them starts twice.
  test.slow();
  const signature = (phone = page) => cell(phone, 'customer');
  // An image has a natural width of 0 until its data has been loaded and decoded. A width above 0
  // therefore proves that there is a picture and not just an empty frame.
  const getPictureWidth = (phone = page) =>
    signature(phone)
      .locator('img')
      .last()
      .evaluate((picture: HTMLImageElement) => picture.naturalWidth);
  await make(site);
  await signIn('ann');
  await openRecord(page);
  await waitUntilKept(page);
  await context.setOffline(true);
  await button(page, 'Customer').tap();
  await expect(button(page, 'Confirm signature')).toBeDisabled();
  await drawSignature(page, finger);
  await button(page, 'Confirm signature').tap();
  await expect(signature()).toHaveText(/Signed at/);
  await expect.poll(() => isStored(page)).toBe(true);
  // The network is still off, so both the app and the signature have to come from the phone
  // itself.
  await page.reload();
  await openRecord(page);
  await expect(signature()).toHaveText(/Signed at/);
  await expect.poll(() => getPictureWidth()).toBeGreaterThan(0);

  await context.setOffline(false);
  const other = await openAs('ben');
  await openRecord(other);
  await expect(signature(other)).toHaveText(/Signed at/);
  await expect.poll(() => getPictureWidth(other)).toBeGreaterThan(0);
  // The control may be a button or a checkbox on Ben's page, and `or` takes whichever is there.
  await button(other, 'Closed')
    .or(other.getByRole('checkbox', { name: 'Closed' }))
    .tap();
  await button(other, 'Lock').tap();

  // Ann may unlock, and only then erase.
  await expect(page.getByText(/^Answers locked on/)).toBeVisible();
  await button(page, 'Customer').tap();
  // The open signature is awaited first. Otherwise the count of 0 below would also hold while
  // nothing has been drawn yet.
  await expect(page.getByText(/^Signed on/)).toBeVisible();
  await expect(button(page, 'Delete signature')).toHaveCount(0);
  await page.getByRole('button', { name: 'Close' }).last().tap();
  await page.getByRole('checkbox', { name: 'Closed' }).tap();
  await button(page, 'Unlock').tap();
  await button(page, 'Customer').tap();
  await button(page, 'Delete signature').tap();
  await button(page, 'Delete').tap();
  await expect(signature()).toHaveText(/Add/);
  // The erasing has to reach Ben's page too, which has stayed open since he locked the section.
  await expect(signature(other)).toHaveText(/Add/);
});

test('whoever signs while a colleague locks the section is told, and goes on once it is open again', async ({
  finger,
  make,
  openAs,
  page,
  signIn,
}) => {
  // This triples the time limit, as two people have to sign in and open the record.
  test.slow();
  await make(site);
  await signIn('ben');
  await openRecord(page);
  const ann = await openAs('ann');
  await openRecord(ann);
  await cell(page, 'customer').getByRole('button').last().tap();
  // Ben has drawn but not confirmed when Ann locks the section, so the lock meets an unfinished
  // signature.
  await drawSignature(page, finger);
  await ann.getByRole('checkbox', { name: 'Closed' }).tap();
  await button(ann, 'Lock').tap();
  await expect(page.getByText(/^Answer locked on .* by Ann/)).toBeVisible();
  await expect(button(page, 'Confirm signature')).toBeDisabled();
  await ann.getByRole('checkbox', { name: 'Closed' }).tap();
  await button(ann, 'Unlock').tap();
  // Nothing is drawn again before this tap, so the drawing must have outlasted the lock.
  await button(page, 'Confirm signature').tap();
  await expect(cell(ann, 'customer')).toHaveText(/Signed at/);
});

test('a file waits in its record without network, opens there, and then reaches the others', async ({
  context,
  make,
  openAs,
  page,
  signIn,
}) => {
  test.slow();
  const rows = (phone: Page) => cell(phone, 'plans').getByRole('button', { name: 'Open document' });
  const openFirst = async (phone: Page) => {
    const opening = phone.waitForEvent('popup');
    // The position is counted from the top left corner of the row. Without it the tap would go to
    // the middle.
    await rows(phone)
      .first()
      .tap({ position: { x: 60, y: 20 } });
    // "Oak" is the whole content of the picked file, so this shows that the file itself opens.
    // Awaiting `opening` twice is fine, as a promise keeps giving the same page.
    await expect((await opening).locator('body')).toHaveText('Oak');
    await (await opening).close();
  };
  await make(site);
  await signIn('ann');
  await openRecord(page);
  await waitUntilKept(page);
  await context.setOffline(true);
  const picking = page.waitForEvent('filechooser');
  await cell(page, 'plans').getByRole('button', { name: 'Add' }).tap();
  await button(page, 'Import from device').tap();
  await (await picking).setFiles({ name: 'roof.txt', mimeType: 'text/plain', buffer: Buffer.from('Oak') });
  // A list with one pattern demands exactly one row. The name shown goes on with a hyphen after
  // "roof", so it isn't compared with "roof.txt".
  await expect(rows(page)).toHaveText([/roof-/]);
  await openFirst(page);

  await context.setOffline(false);
  const other = await openAs('ben');
  await openRecord(other);
  await expect(rows(other)).toHaveText([/roof-/]);
  await openFirst(other);
});

test('what is written beside a file that takes long reaches the others before it', async ({
  context,
  make,
  openAs,
  page,
  signIn,
}) => {
  test.slow();
  await make(site);
  await signIn('ann');
  await openRecord(page);
  // The empty function is only a start value. A promise runs its executor at once, so `letGo`
  // already holds the real `resolve` before the route is set.
  let letGo = () => {};
  const isFree = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  await context.route('**/*', async (route) => {
    // Uploads wait here until `letGo` is called, while other requests pass. Once resolved, the
    // promise holds up no later upload either. Ben's page isn't affected, as the route belongs to
    // Ann's context.
    if (route.request().method() === 'PUT') await isFree;
    await route.continue();
  });
  const uploading = page.waitForRequest((request) => request.method() === 'PUT');
  const picking = page.waitForEvent('filechooser');
  await cell(page, 'plans').getByRole('button', { name: 'Add' }).tap();
  await button(page, 'Import from device').tap();
  await (await picking).setFiles({ name: 'roof.txt', mimeType: 'text/plain', buffer: Buffer.from('Oak') });
  // The request is reported when it's sent, not when it's answered, so this resolves although the
  // route holds it. The title is thus written while the upload is under way.
  await uploading;
  await field(page, 'Title').fill('North pier');
  await field(page, 'Title').blur();

  const other = await openAs('ben');
  await openRecord(other);
  await expect(field(other, 'Title')).toHaveValue('North pier');
  // The new title has already arrived at this point, so the missing file shows that the words
  // didn't wait for it.
  await expect(cell(other, 'plans').getByText(/roof-/)).toHaveCount(0);
  letGo();
  await expect(cell(other, 'plans').getByText(/roof-/)).toBeVisible();
});

test('whoever goes into a basement with a list of records sees the photos of those that they open only there', async ({
  backEnd,
  context,
  make,
  page,
  signIn,
}) => {
  // This site has no message that leads to the record. Ann comes to it through the list, which is
  // what the test is about.
  await make(({ makePool, makeUser, makeRoom, makeSchema, makeRecord }) => {
    makePool({ id: 'acme' });
    for (const id of ['ann', 'ben']) makeUser({ id, pools: { acme: 'standard' } });
    const photos = column('photos', 'Photos', { type: 'attachment', mode: 'gallery' });
    makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags', elements: [titleColumn(), photos] });
    makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben'] });
    makeRecord({ id: 'crack', schemaId: 'snags', roomId: 'site', values: { title: 'Pier' }, createdBy: 'ben' });
  });
  await backEnd.createAccount({ userId: 'ben' });
  await sendPhotos(backEnd, 'Crack');
  // The id of the message with the photos is given by the back end, so it's read from there before
  // the photo can be added to the record.
  const messages = await backEnd.readAll('messages-projection-2n');
  const messageId = messages[0]?.id;
  const photo = { roomId: 'site', messageId, folderId: 'crack', columnKey: 'photos' };
  expect(await callAs(backEnd, 'ben', 'addModularFolderAttachmentFromMessage', photo)).toMatchObject({ status: 200 });

  await signIn('ann');
  await page.getByTestId('ide2e-room-card-title').tap();
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  const arriving = page.waitForResponse(/coverMax=256x256/);
  await button(page, 'Snags').tap();
  // A response is reported before its body is complete. Going offline without `finished` could cut
  // the picture off halfway.
  await (await arriving).finished();
  await context.setOffline(true);
  // This is the first time that Ann opens the record, and the network is already gone.
  await button(page, 'Pier').tap();
  const width = () =>
    cell(page, 'photos')
      .locator('img')
      .evaluate((image: HTMLImageElement) => image.naturalWidth);
  await expect.poll(width).toBeGreaterThan(0);
});

test('words and files for a record come back to their author when the whole conversation is gone', async ({
  backEnd,
  context,
  make,
  page,
  signIn,
}) => {
  await make(site);
  await signIn('ann');
  await openRecord(page);
  await waitUntilKept(page);
  // The first one has been uploaded by then, and the other hasn't.
  await context.route(/addModularFolderAttachments/, (route) => route.abort());
  // The call that would add the files to the record is aborted above, so neither of them gets into
  // it.
  for (const name of ['roof.txt', 'wall.txt']) {
    const picking = page.waitForEvent('filechooser');
    await cell(page, 'plans').getByRole('button', { name: 'Add' }).tap();
    await button(page, 'Import from device').tap();
    await (await picking).setFiles({ name, mimeType: 'text/plain', buffer: Buffer.from('Oak') });
    // Only "roof" and "wall" are compared, because the name shown differs from the one picked
    // after these four letters.
    await expect(cell(page, 'plans')).toContainText(name.slice(0, 4));
  }
  await field(page, 'Title').fill('Pier, north side');
  await field(page, 'Title').blur();
  await context.setOffline(true);
  // Ann's page is offline and can't learn of this yet. The call doesn't go through her browser, so
  // it succeeds all the same.
  expect(await callAs(backEnd, 'ann', 'deleteRoom', { roomId: 'site' })).toMatchObject({ status: 200 });
  // The block is lifted before the network returns, so that the waiting calls get through and meet
  // a conversation that is gone.
  await context.unroute(/addModularFolderAttachments/);
  await context.setOffline(false);
  const goodbye = page.getByRole('alertdialog');
  await expect(goodbye).toContainText('Your photos and files', { timeout: 30_000 });
  await expect(goodbye).toContainText('Pier, north side');
  let savedCount = 0;
  // The counter listens before the tap, so no download is missed. Two files were picked, so two
  // have to be saved.
  page.on('download', () => {
    savedCount += 1;
  });
  await goodbye.getByRole('button', { name: 'Share' }).tap();
  await expect.poll(() => savedCount).toBe(2);
  await expect(goodbye).toHaveCount(0);
});
