/*
 * Plays one working day on a site with the pages of four people open side by side, so that what
 * one of them does must reach the others without a reload. It is a single long test, and its order
 * matters: the report in the evening is searched for the place, the document, the record and the
 * message that earlier steps left behind. The helpers take the page of whoever acts and keep
 * nothing between calls.
 */
import type { Page } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import { column, titleColumn } from '../service/makers';
import type { BackEnd } from '../testing/backEnd';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { choose } from './support/messageMenu';
import { microphones, speak, stopwatch } from './support/microphone';
import { button, catchShared, field } from './support/page';
import { drawPhoto } from './support/photos';

/** Ann runs the company, Ben and Cara build. Gus brings concrete to whoever asks for it. */
const company: Make = (makers) => {
  const { roomSchemaId } = makers.makePool({ id: 'acme', name: 'Acme Builders' });
  makers.makeUser({ id: 'ann', firstName: 'Ann', lastName: 'Baker', pools: { acme: 'owner' } });
  makers.makeUser({ id: 'ben', firstName: 'Ben', lastName: 'Carter', pools: { acme: 'standard' } });
  makers.makeUser({ id: 'cara', firstName: 'Cara', lastName: 'Dunn', pools: { acme: 'standard' } });
  makers.makeUser({ id: 'gus', firstName: 'Gus', lastName: 'Evans' });
  const notes = column('notes', 'Notes', { type: 'longText' });
  const photos = column('photos', 'Photos', { type: 'attachment', mode: 'gallery' });
  // The id `photos` comes back in `editorKey-photos`, where `makeRecordOfPhotos` counts the
  // pictures.
  makers.makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags', elements: [titleColumn(), notes, photos] });
  // `orderReport` unzips the export and reads the parts of a Word document, so it depends on this
  // format.
  makers.makeReportTemplate({ poolId: 'acme', schemaId: roomSchemaId, format: 'docx' });
  makers.makeRoom({ id: 'office', poolId: 'acme', title: 'Office', memberIds: ['ann', 'ben'] });
};

type PickedFile = { name: string; mimeType: string; buffer: Buffer };

/**
 * The whole text has to match, so `Make it eleven` doesn't find `Cara Dunn: Make it eleven`, the
 * form in which the map shows it.
 */
const said = (page: Page, content: string) => page.getByText(content, { exact: true });
const room = (page: Page, title: string) => page.getByTestId('ide2e-room-card-title').filter({ hasText: title });
const tab = (page: Page, name: string) => page.getByRole('tab', { name });
/**
 * Finds all elements with this id, not just the first, so the count tells how many messages are
 * still waiting.
 */
const clocks = (page: Page) => page.locator('#message-sending-indicator');

async function write(page: Page, content: string): Promise<void> {
  // `fill` replaces what the field holds, so this also serves to correct a message: the old text
  // doesn't stay in front of the new.
  await field(page, 'Message').fill(content);
  await button(page, 'Send').tap();
}

async function pick(page: Page, wayName: string, files: PickedFile[]): Promise<void> {
  // The wait begins before the tap, since the event would be missed if it came first, and it is
  // awaited only after the tap that causes it.
  const choosing = page.waitForEvent('filechooser');
  await said(page, wayName).tap();
  await (await choosing).setFiles(files);
}

/** Gives the link by which guests come in. */
async function createSite(page: Page): Promise<string> {
  await button(page, 'New project conversation').tap();
  await field(page, 'Project conversation name').fill('Riverside');
  await button(page, 'Next').tap();
  await field(page, 'Enter an address or move the map').fill('lyon');
  await said(page, 'Lyon, France').tap();
  await button(page, 'Confirm location').tap();
  for (const name of ['Ben', 'Cara']) await page.getByRole('checkbox', { name: `Select ${name}` }).tap();
  // The button for inviting belongs to the step with the people, so the link is fetched before
  // `Next` leaves it.
  const invitation = await inviteGuest(page);
  await button(page, 'Next').tap();
  await button(page, 'Confirm').tap();
  await expect(field(page, 'Message')).toBeVisible();
  return invitation;
}

async function inviteGuest(page: Page): Promise<string> {
  const shared = catchShared(page);
  await button(page, 'Invite a new member').tap();
  await button(page, 'An external guest').tap();
  await button(page, 'Send invite link').tap();
  const [invitation = ''] = /http\S+/.exec(await shared) ?? [];
  await button(page, 'Close').last().tap();
  return invitation;
}

/**
 * The account with this address and password must exist already; the test creates it just before.
 */
async function followInvitation(page: Page, invitation: string): Promise<void> {
  await page.goto(invitation);
  await field(page, 'Email Address').fill('gus@concrete.example');
  await page.keyboard.press('Enter');
  await field(page, 'Password').fill('secret1');
  await page.keyboard.press('Enter');
  await button(page, 'Continue').tap();
  await expect(room(page, '')).toHaveText(['Riverside']);
  await room(page, 'Riverside').tap();
}

/** The office plans elsewhere. */
async function sendToSite(backEnd: BackEnd, userId: string): Promise<void> {
  // The back end chose the id of the new site, so it is found as the room that isn't `office`.
  // This holds as long as there are only these two.
  const rooms = (await backEnd.readAll('rooms')) as unknown as { id: string }[];
  const start = new Date();
  // A resource is named by pool and user together, so Ben is `acme@ben`.
  const work = { roomId: rooms.find(({ id }) => id !== 'office')?.id, resourceId: `acme@${userId}` };
  // One hour in milliseconds. Begun at 23:30, the work ends at 00:30 on the next day, and the
  // planning then shows it twice.
  const end = new Date(start.getTime() + 3_600_000);
  const answer = await callAs(backEnd, 'ann', 'createAssignationFromRoom', { ...work, start, end });
  expect(answer).toMatchObject({ status: 200 });
}

async function sendPhotos(page: Page, caption: string): Promise<void> {
  const buffer = await drawPhoto();
  await button(page, 'More options').tap();
  const files = ['left.jpg', 'right.jpg'].map((name) => ({ name, mimeType: 'image/jpeg', buffer }));
  await pick(page, 'Photo & Video Library', files);
  await page.getByPlaceholder('Add a comment…').fill(caption);
  // The message field has a `Send` too, so the last one is taken, which goes with the caption.
  await button(page, 'Send').last().tap();
}

/** Begins with the photo that says this, and takes the one after it too. */
async function makeRecordOfPhotos(page: Page, caption: string): Promise<void> {
  await choose(page, said(page, caption), 'Classify');
  // `nth` counts from zero, so this is the second `Select` on the page.
  await button(page, 'Select').nth(1).tap();
  await button(page, 'Classify').tap();
  await button(page, 'Snags').tap();
  await button(page, 'New').tap();
  await field(page, 'Title').fill('Wet wall');
  await field(page, 'Notes').fill('Forty centimetres');
  await field(page, 'Notes').blur();
  // Both photos must have come along from the conversation into the new record.
  await expect(page.getByTestId('editorKey-photos').locator('img')).toHaveCount(2);
}

async function fileDocument(page: Page, folderName: string): Promise<void> {
  await tab(page, 'ConversationFolder').tap();
  await button(page, 'Add').tap();
  await field(page, 'Folder name').fill(folderName);
  await button(page, 'Create').tap();
  await button(page, folderName).tap();
  await button(page, 'Add').last().tap();
  // The report is searched only for the file's name, so eight bytes of header are content enough.
  const plan = { name: 'plan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
  await pick(page, 'Import from device', [plan]);
  await expect(button(page, 'file-card')).toHaveCount(1);
}

/** Gives the words of the report, and how many pictures it has. */
async function orderReport(page: Page, backEnd: BackEnd): Promise<{ words: string; pictureCount: number }> {
  await button(page, 'Generate export').tap();
  await field(page, 'Email').fill('ann@acme.example');
  await button(page, 'Send export').tap();
  await expect(page.getByText("It's on its way!")).toBeVisible();
  // The report takes its time, hence the longer limit. The list must match in length too, so a
  // second mail would fail here.
  await expect.poll(() => backEnd.sent('mail'), { timeout: 20_000 }).toMatchObject([{ to: 'ann@acme.example' }]);
  const [mail] = await backEnd.sent('mail');
  // A docx file is a zip archive with its text in `word/document.xml` and its pictures under
  // `word/media/`. The words keep their XML markup, which is good enough for finding short
  // phrases.
  const parts = unzipSync(new Uint8Array(await (await fetch(mail?.link ?? '')).arrayBuffer()));
  const words = strFromU8(parts['word/document.xml'] ?? new Uint8Array());
  return { words, pictureCount: Object.keys(parts).filter((name) => name.startsWith('word/media/')).length };
}

test('a day on a site, from its first conversation to the report in the evening', async ({
  backEnd,
  browser,
  make,
  openAs,
  page: ann,
  permissions,
  signIn,
}) => {
  // Triples the time limit, as a whole day goes into this one test.
  test.slow();
  await make(company);
  await signIn('ann');
  const [ben, cara] = [await openAs('ben'), await openAs('cara')];
  const invitation = await createSite(ann);
  await backEnd.createAccount({ userId: 'gus', email: 'gus@concrete.example', password: 'secret1' });
  // A context made by hand gets none of the test's settings, so touch and permissions are passed
  // on explicitly.
  const gus = await (await browser.newContext({ hasTouch: true, permissions })).newPage();
  await followInvitation(gus, invitation);
  await write(gus, 'Concrete at ten');

  await sendToSite(backEnd, 'ben');
  await button(ben, 'Planning').tap();
  // An hour that begins late in the evening shows on two days.
  await button(ben, 'Riverside').first().tap();
  await button(ben, 'View conversation').tap();
  await expect(said(ben, 'Concrete at ten')).toBeInViewport();

  // While Ben is offline his two photos wait, each with a clock. Cara sees them once he is back,
  // though he sends nothing again.
  await ben.context().setOffline(true);
  await sendPhotos(ben, 'The wall is wet');
  await expect(clocks(ben)).toHaveCount(2);
  await ben.context().setOffline(false);
  await room(cara, 'Riverside').tap();
  await expect(button(cara, 'Open media')).toHaveCount(2);
  await ben.context().setOffline(true);
  // The recording must reach a full second before it ends: `0.8` doesn't match, `1.2` does.
  await speak(ben, () => expect(stopwatch(ben)).toHaveValue(/^[1-9]\./));
  await expect(clocks(ben)).toHaveCount(1);
  await ben.context().setOffline(false);
  await expect(microphones(cara)).toHaveCount(2);

  await makeRecordOfPhotos(cara, 'The wall is wet');
  await expect(said(ben, 'Snags: "Wet wall"')).toBeInViewport();
  await cara.goBack();
  await choose(cara, said(cara, 'Concrete at ten'), 'Answer');
  await write(cara, 'Make it elven');
  // Gus must end up with the corrected text, and it is this text that is forwarded, shown on the
  // map and looked for in the report.
  await choose(cara, said(cara, 'Make it elven'), 'Edit this message');
  await write(cara, 'Make it eleven');
  await expect(said(gus, 'Make it eleven')).toBeInViewport();
  await choose(ben, said(ben, 'Make it eleven'), 'Forward');
  await button(ben, 'Forward').tap();
  await ben.getByRole('radio', { name: 'Select Office' }).tap();
  await button(ben, 'Send').last().tap();
  // The forwarded message names Cara, who wrote it, and not Ben, who passed it on.
  await expect(said(ben, 'Forwarded from Cara Dunn')).toBeInViewport();

  await cara.goBack();
  await button(cara, 'Open map').tap();
  await button(cara, 'Riverside').tap();
  await said(cara, 'Cara Dunn: Make it eleven').last().tap();
  await expect(said(cara, 'Make it eleven')).toBeInViewport();

  await fileDocument(ann, 'Plans');
  await ann.goBack();
  const { words, pictureCount } = await orderReport(ann, backEnd);
  // Each part comes from another step: the place from `createSite`, the file from `fileDocument`,
  // the title and the note from `makeRecordOfPhotos`, and the message from Cara's correction.
  for (const part of ['Lyon', 'plan.pdf', 'Wet wall', 'Forty centimetres', 'Make it eleven'])
    expect(words).toContain(part);
  expect(pictureCount).toBeGreaterThan(0);

  await button(ann, 'Members').tap();
  await button(ann, 'Edit').tap();
  // Gus is a member, so his box is ticked and the tap takes him out. His open page must both tell
  // him and drop the room.
  await ann.getByRole('checkbox', { name: 'Gus Evans' }).tap();
  await button(ann, 'Confirm').tap();
  await expect(gus.getByText("You'll no longer see its messages.")).toBeVisible();
  await expect(room(gus, 'Riverside')).toHaveCount(0);
});
