/*
 * Plays through what happens to words written into a record when the network fails, the page ends
 * or a colleague writes at the same time. The same site is made before each test, and Ann's page
 * is left in the conversation, where a message leads to the record. A second person gets a page
 * through `openAs`, and `context.setOffline` doesn't cut that one off. Because a page can show
 * words that haven't left it, the tests also look at the colleague's page or poll the back end.
 * Pages opened later from the same `context` share its storage, which is how a test restarts the
 * app.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { button, field, kill, waitUntilKept, waitUntilStored } from './support/page';

/** A room with one record, and a message that leads to it. */
const site: Make = ({ makePool, makeUser, makeRoom, makeSchema, makeRecord, makeReportTemplate, makeMessages }) => {
  makePool({ id: 'acme' });
  makeUser({ id: 'ann', firstName: 'Ann', pools: { acme: 'owner' } });
  makeUser({ id: 'ben', firstName: 'Ben', pools: { acme: 'owner' } });
  makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags' });
  makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben'], title: 'Bridge' });
  makeReportTemplate({ poolId: 'acme', schemaId: 'snags' });
  const file = { filename: 'client.xlsx', downloadUrl: '', format: 'xlsx' } as const;
  makeReportTemplate({ poolId: 'acme', schemaId: 'snags', variant: 'custom', name: 'For the client', file });
  makeRecord({ id: 'crack', schemaId: 'snags', roomId: 'site', values: { title: 'Crack in the pier' } });
  // The outer key is the id of the schema and the inner one the id of the record, so both have to
  // match the ones made above. The tests reach the record through the button on this message.
  const modularObjects = { snags: { isFlagged: true, modularFolders: { crack: true } } } as const;
  makeMessages('site', [{ text: 'Look at the pier', senderId: 'ben', modularObjects }]);
};

test.beforeEach(async ({ make, signIn, page }) => {
  // Ann exists only once the site has been made, so signing in comes second.
  await make(site);
  await signIn('ann');
  await page.getByTestId('ide2e-room-card-title').tap();
});

test('a record is shared as a file, once all that was written offline has arrived', async ({ page, context }) => {
  await button(page, 'Open folder').tap();
  await expect(field(page, 'Title')).toHaveValue('Crack in the pier');
  await context.setOffline(true);
  // The colon and the slash are awkward in a file name. The check on the download therefore fixes
  // only the beginning, "Crack in the pier", and the ending, ".pdf", and leaves open what becomes
  // of the rest.
  await field(page, 'Title').fill('Crack in the pier: 40 cm / wet');
  await field(page, 'Title').blur();
  await button(page, 'Menu').first().tap();
  await expect(page.getByText('1 action is waiting to be synchronized.')).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByText('Report synchronized')).toBeVisible();
  await page.mouse.click(200, 80);

  await button(page, 'Share the report').tap();
  await button(page, 'Default (Zelfor)').tap();
  // The wait begins before the tap, because a download that starts earlier than its listener would
  // be missed. The file choosers, pop-ups and dialogs below follow the same order.
  const arrival = page.waitForEvent('download');
  await button(page, 'PDF').tap();
  const report = await arrival;
  expect(report.suggestedFilename()).toMatch(/^Crack in the pier.*\.pdf$/);
  // `path()` resolves once the download is complete. A PDF starts with these five bytes, so a file
  // that has merely the right name doesn't pass.
  expect((await readFile(await report.path())).subarray(0, 5).toString()).toBe('%PDF-');
});

test('a record that was only read of in the conversation can be filled in a basement', async ({ page, context }) => {
  await expect(button(page, 'Open folder')).toBeVisible();
  // The record hasn't been opened yet, so whatever the page needs to show it has to arrive within
  // this second, before the network goes.
  await page.waitForTimeout(1000);
  await context.setOffline(true);
  await button(page, 'Open folder').tap();
  await expect(field(page, 'Title')).toHaveValue('Crack in the pier');

  // It may be one of many.
  await page.goBack();
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  await button(page, 'Show / Hide').tap();
  await expect(page.getByRole('checkbox', { name: 'Select Snags', exact: true })).toBeChecked();
});

test('an export can be of some records alone, also from the information on a conversation', async ({ page }) => {
  await expect(button(page, 'Open folder')).toBeVisible();
  await page.locator('#conversation-title').tap();
  await button(page, 'Generate export').tap();
  await page.getByRole('radio', { name: 'Only some reports' }).tap();
  await button(page, 'Snags').tap();
  // The test ends at the choice of records and generates no export.
  await expect(page.getByRole('checkbox', { name: 'Crack in the pier' })).toBeVisible();
});

test('two people fill in one record, one of them offline, and keep what each has written', async ({
  page,
  context,
  openAs,
  backEnd,
}) => {
  const ben = await openAs('ben');
  await ben.getByTestId('ide2e-room-card-title').tap();
  // Both have the record open with its old title before the network goes, so they start from the
  // same values.
  for (const phone of [page, ben]) {
    await button(phone, 'Open folder').tap();
    await expect(field(phone, 'Title')).toHaveValue('Crack in the pier');
  }
  await context.setOffline(true);
  // Notes is written by Ann alone, Title and Number by Ben alone, and Cost by both. The first
  // three must all survive, and only Cost has a winner.
  await field(page, 'Notes').fill('Forty centimetres');
  await field(page, 'Cost').fill('900');
  await field(page, 'Cost').blur();
  await field(ben, 'Title').fill('Crack in the second pier');
  await field(ben, 'Cost').fill('1200');
  await field(ben, 'Number').fill('3');
  await field(ben, 'Number').blur();
  const readCrack = async () => JSON.stringify(await backEnd.read('modularFolders-projection-2n/crack'));
  // Ben's 1200 has to be in the back end before Ann is online again. Her 900 was typed first but
  // arrives last, so both phones end with €900.00. Without this wait the order of arrival would be
  // left to chance.
  await expect.poll(readCrack).toContain('1200');
  await context.setOffline(false);

  for (const phone of [page, ben]) {
    await expect(field(phone, 'Notes')).toHaveValue('Forty centimetres');
    await expect(field(phone, 'Title')).toHaveValue('Crack in the second pier');
    // `\s` also matches a no-break space, so the check doesn't depend on which kind of space
    // stands before the unit.
    await expect(field(phone, 'Number')).toHaveValue(/^3\sm²$/);
    // Both have written this one: the last word to arrive holds, on both phones.
    await expect(field(phone, 'Cost')).toHaveValue('€900.00');
  }
  // On a computer, whoever comes by the Tab key types over the amount, though it may be too busy to follow at once.
  await ben.evaluate(() => {
    // The original is kept in a local name, since the replacement would otherwise call itself
    // without end.
    const { setTimeout } = window;
    // Timers set from now on take half a second longer: one without a pause fires after 500 ms,
    // one of 100 ms after 600.
    Object.assign(window, { setTimeout: (work: () => void, pause = 0) => setTimeout(work, pause + 500) });
  });
  await field(ben, 'Number').focus();
  await ben.keyboard.press('Tab');
  // The keys follow the Tab at once, while the page's timers are still late. The old 900 must be
  // replaced, not added to, for €850.00 to come out.
  await ben.keyboard.type('850');
  await ben.keyboard.press('Tab');
  await expect(field(page, 'Cost')).toHaveValue('€850.00');
});

test('whoever goes on from a text to a choice finds the keyboard gone, and others read the text', async ({
  page,
  openAs,
}) => {
  const ben = await openAs('ben');
  await ben.getByTestId('ide2e-room-card-title').tap();
  for (const phone of [page, ben]) await button(phone, 'Open folder').tap();
  // The field isn't left by a blur here. Only the tap on the choice that follows can end the
  // writing.
  await field(page, 'Notes').fill('Forty centimetres');
  await button(page, 'Priority').tap();
  await expect(page.getByRole('radio', { name: 'Select High' })).toBeInViewport();
  // A browser test can't see the keyboard of a phone, so the lost focus stands for it.
  await expect(field(page, 'Notes')).not.toBeFocused();
  await expect(field(ben, 'Notes')).toHaveValue('Forty centimetres');
});

test('a record made offline stays open, with what is being written, when it gets its real id', async ({
  page,
  context,
  backEnd,
}) => {
  await page.getByTestId('ide2e-schemas-action').tap();
  // The schema must be on offer before the network goes, as the record is made from it offline.
  await expect(button(page, 'Snags')).toBeVisible();
  await context.setOffline(true);
  await button(page, 'Snags').tap();
  await field(page, 'Title').fill('Loose bolt');
  await page.getByTestId('ide2e-modularFolder-files').tap();
  const choice = page.waitForEvent('filechooser');
  await button(page, 'Import from device').tap();
  await (await choice).setFiles({ name: 'plan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await expect(page.getByText(/^plan/)).toBeVisible();
  // There's no blur after these words, so the field is still being written in when the network
  // returns. The second half goes in where the first stopped, and the two must join to "Third one
  // from the left".
  await field(page, 'Notes').pressSequentially('Third one ');
  await context.setOffline(false);
  // The test doesn't know the real id, so it searches the text of all records instead of reading
  // one.
  const readRecords = async () => JSON.stringify(await backEnd.readAll('modularFolders-projection-2n'));
  await expect.poll(readRecords).toContain('Loose bolt');
  await field(page, 'Notes').pressSequentially('from the left');
  await expect(field(page, 'Notes')).toHaveValue('Third one from the left');
  await field(page, 'Notes').blur();
  await expect.poll(readRecords).toContain('Third one from the left');
  await expect.poll(readRecords).toContain('plan.pdf');
  await expect(field(page, 'Title')).toHaveValue('Loose bolt');
});

test('who writes into a record that a colleague deletes is told, and gets their words back', async ({
  page,
  backEnd,
}) => {
  // Ben opens no page in this test. He needs an account for the call that deletes the record in
  // his name.
  await backEnd.createAccount({ userId: 'ben' });
  await button(page, 'Open folder').tap();
  await field(page, 'Notes').fill('Forty centimetres');
  await callAs(backEnd, 'ben', 'deleteModularFolder', { requestId: 'deletion', folderId: 'crack' });
  await expect(page.getByText('This report no longer exists or is not accessible')).toBeVisible();
  await expect(page.getByText('Forty centimetres')).toBeVisible();
  await button(page, 'Back').last().tap();
  await expect(page.getByText('Look at the pier', { exact: true })).toBeVisible();
});

test('whoever closes the page amid an answer is asked to stay, and has it written by then', async ({
  page,
  backEnd,
}) => {
  await button(page, 'Open folder').tap();
  // Browsers ask before closing only if somebody has used the page, which the tap and the keys see
  // to.
  await field(page, 'Notes').tap();
  await page.keyboard.type('Forty centimetres');
  const question = page.waitForEvent('dialog');
  // `close` skips the page's question unless told otherwise. Dismissing the dialog means staying,
  // and the words must then reach the back end although nobody has left the field.
  await page.close({ runBeforeUnload: true });
  await (await question).dismiss();
  const readCrack = async () => JSON.stringify(await backEnd.read('modularFolders-projection-2n/crack'));
  await expect.poll(readCrack).toContain('Forty centimetres');
});

test('whoever loses the app amid an answer goes on with it', async ({ page, context, backEnd }) => {
  await button(page, 'Open folder').tap();
  await field(page, 'Notes').tap();
  await page.keyboard.type('Forty centimetres');
  // A plain `close` gives the page no chance to ask or to be kept open, so the words must be
  // stored before it.
  await waitUntilStored(page, 'Forty centimetres');
  await page.close();
  const next = await context.newPage();
  await next.goto('/conversations/site');
  await button(next, 'Open folder').tap();
  await expect(field(next, 'Notes')).toHaveValue('Forty centimetres');
  await button(next, 'Back').last().tap();
  const readCrack = async () => JSON.stringify(await backEnd.read('modularFolders-projection-2n/crack'));
  await expect.poll(readCrack).toContain('Forty centimetres');
});

test('what was typed when the battery was empty reaches the others after the next start, unless they have written there', async ({
  page,
  context,
  openAs,
}) => {
  const ben = await openAs('ben');
  await ben.getByTestId('ide2e-room-card-title').tap();
  await button(ben, 'Open folder').tap();
  await waitUntilKept(page);
  /** The app ends with the cursor in the field, and starts again in the same place. */
  const loseAmid = async (phone: Page, name: string, typed: string, stored: string, meanwhile = async () => {}) => {
    await button(phone, 'Open folder').tap();
    await field(phone, name).tap();
    await phone.keyboard.type(typed);
    // What is stored may differ from what is typed: the amount goes in as "12,5" and is looked for
    // as "12.5".
    await waitUntilStored(phone, stored);
    await kill(phone);
    // This runs after the old page has ended and before the new one starts, so a colleague's words
    // fall exactly between the two.
    await meanwhile();
    const next = await context.newPage();
    await next.goto('/conversations/site');
    return next;
  };
  const next = await loseAmid(page, 'Cost', '12,5', '12.5');
  // The new page is only in the conversation. The amount has to reach Ben without the record being
  // opened there again.
  await expect(field(ben, 'Cost')).toHaveValue('€12.50');

  const last = await loseAmid(next, 'Notes', 'Forty centimetres', 'Forty centimetres', async () => {
    await field(ben, 'Notes').fill('Half a metre');
    await field(ben, 'Notes').blur();
  });
  // One can't wait for something that must not happen, so the old words get three seconds in which
  // they could wrongly replace Ben's.
  await last.waitForTimeout(3000);
  await button(last, 'Open folder').tap();
  for (const phone of [last, ben]) await expect(field(phone, 'Notes')).toHaveValue('Half a metre');
});

test('what was typed when the app ended without network reaches the others once there is one', async ({
  page,
  context,
  backEnd,
}) => {
  await button(page, 'Open folder').tap();
  await field(page, 'Notes').tap();
  await waitUntilKept(page);
  await context.setOffline(true);
  await page.keyboard.type('Forty centimetres');
  await waitUntilStored(page, 'Forty centimetres');
  await page.close();
  const next = await context.newPage();
  // This start is without network too, so the app has to come from what the browser holds. That's
  // why `waitUntilKept` precedes going offline.
  await next.goto('/conversations/site');
  await expect(button(next, 'Open folder')).toBeVisible();
  await context.setOffline(false);
  const readCrack = async () => JSON.stringify(await backEnd.read('modularFolders-projection-2n/crack'));
  await expect.poll(readCrack).toContain('Forty centimetres');
});

// With "before", the notes are typed offline and the network returns only after the page has
// closed. With "after", the record reaches the back end first, while the cursor already stands in
// Notes.
for (const moment of ['before', 'after'] as const) {
  test(`whoever loses the app amid an answer in a new record, ${moment} that got its real id, goes on with it`, async ({
    page,
    context,
    backEnd,
  }) => {
    const readRecords = async () => JSON.stringify(await backEnd.readAll('modularFolders-projection-2n'));
    await page.getByTestId('ide2e-schemas-action').tap();
    await expect(button(page, 'Snags')).toBeVisible();
    await context.setOffline(true);
    await button(page, 'Snags').tap();
    await field(page, 'Title').fill('Loose bolt');
    await field(page, 'Notes').tap();
    if (moment === 'after') {
      await context.setOffline(false);
      await expect.poll(readRecords).toContain('Loose bolt');
    }
    await page.keyboard.type('Third one');
    await waitUntilStored(page, 'Third one');
    await page.close();

    await context.setOffline(false);
    const next = await context.newPage();
    await next.goto('/conversations/site');
    await expect.poll(readRecords).toContain('Loose bolt');
    await next.getByRole('tab', { name: 'ConversationFolder' }).tap();
    // The message in the room leads to another record, so this one is found by its title in the
    // folder.
    await button(next, 'Snags').tap();
    await button(next, 'Loose bolt').tap();
    await expect(field(next, 'Notes')).toHaveValue('Third one');
  });
}
