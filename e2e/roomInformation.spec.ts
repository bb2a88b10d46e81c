/*
 * Plays out, in a browser, what people do with a conversation beyond writing in it: change its
 * members, leave and join, pin, rename, delete. A hook stores the documents of makePier before
 * each test, and two tests run makePier again together with documents of their own. The helpers
 * build on each other, as openInformation and openMemberEditor both start with openSite, which
 * waits for the stored message. Several people act at once through pages of their own, so a step
 * on one page often has to show on another before the test goes on.
 */
import type { Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { button, field, waitUntilKept, waitUntilStored } from './support/page';
import { openRoom } from './support/site';

/** Ann and Ben run the workspace. The site is theirs and Cleo's; Dan and Eve aren't in it. */
const makePier: Make = ({ makePool, makeUser, makeRoom, makeMessage }) => {
  makePool({ id: 'acme' });
  const people = { ann: 'owner', ben: 'administrator', cleo: 'standard', dan: 'standard', eve: 'standard' } as const;
  for (const [id, role] of Object.entries(people)) {
    // The id doubles as the first name, so people appear on screen as "dan Reed", in lower case,
    // and the lookups below rely on that.
    makeUser({ id, firstName: id, lastName: 'Reed', pools: { acme: role } });
  }
  // The accent and the two spaces matter to the deletion test, which types this name without them.
  makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben', 'cleo'], title: 'Élodie  pier' });
  // openSite waits for exactly this text, so the two have to change together.
  makeMessage({ roomId: 'site', senderId: 'ben', text: 'Good morning' });
};

/**
 * Matches the title of each card in the list. Whoever has no other conversation than this one has
 * a count of 0 after being led out.
 */
const roomCard = (page: Page) => page.getByTestId('ide2e-room-card-title');
const person = (page: Page, name: string) => page.getByRole('checkbox', { name: `${name} Reed` });
/**
 * The search stays inside the dialog and the name is exact, so "Leave" can't hit "Leave
 * conversation" on the page behind.
 */
const confirm = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true }).tap();

async function openSite(page: Page): Promise<void> {
  await openRoom(page);
  await page.getByText('Good morning', { exact: true }).waitFor();
}

async function openInformation(page: Page): Promise<void> {
  await openSite(page);
  await page.locator('#conversation-title').tap();
  await button(page, 'Generate export').waitFor();
}

async function openMemberEditor(page: Page): Promise<void> {
  await openSite(page);
  await button(page, 'Members').tap();
  await button(page, 'Edit').tap();
  // Dan belongs to the workspace but not to the site, so his checkbox shows that the candidates
  // have arrived and not just the present members.
  await person(page, 'dan').waitFor();
}

test.beforeEach(({ make }) => make(makePier));

test('two people change the members at once, and whoever was writing is led out', async ({
  backEnd,
  page,
  signIn,
  openAs,
}) => {
  // Members are stored as a map keyed by user id. Sorting the keys makes the comparison
  // independent of the order in which they were added.
  const membersOfSite = async () => Object.keys((await backEnd.read('rooms/site'))?.members as object).sort();
  await signIn('ann');
  const ben = await openAs('ben');
  const cleo = await openAs('cleo');
  await openRoom(cleo);
  // The text is never sent: Cleo has to be in the middle of writing when Ben removes her.
  await cleo.getByRole('textbox').fill('The crane is');
  await openMemberEditor(page);
  await openMemberEditor(ben);
  // Ann ticks Eve but doesn't confirm yet. Ben's change is saved first, while her editor is open
  // with this choice pending.
  await person(page, 'eve').tap();

  await person(ben, 'cleo').tap();
  await person(ben, 'dan').tap();
  await button(ben, 'Confirm').tap();
  await expect(cleo.getByText("You'll no longer see its messages.")).toBeVisible();
  await expect(roomCard(cleo)).toHaveCount(0);

  // Ben's change reaches Ann's open editor and has to show there before she confirms.
  await expect(person(page, 'cleo')).not.toBeChecked();
  await expect(person(page, 'dan')).toBeChecked();
  await button(page, 'Confirm').tap();
  // Both changes count: ann, ben and cleo, less cleo and plus dan from Ben, plus eve from Ann. Had
  // Ann's editor saved the whole list it started from, cleo would be back and dan gone.
  await expect.poll(membersOfSite).toEqual(['ann', 'ben', 'dan', 'eve']);
  await expect(button(ben, 'eve Reed')).toBeVisible();

  // Refused, the change leaves the list as it was.
  await page.route('**/*-changeRoomUsers', (route) => route.fulfill({ status: 403, json: { error: {} } }));
  await button(page, 'Edit').tap();
  await person(page, 'dan').tap();
  await button(page, 'Confirm').tap();
  await expect(page.getByText('Error accessing the server, please try again later')).toBeVisible();
  await expect(button(page, 'dan Reed')).toBeVisible();
});

test('the last administrator who leaves comes back once a colleague opens the conversation', async ({
  backEnd,
  page: ann,
  signIn,
  openAs,
}) => {
  // Ben opens no page in this test. He leaves by a direct call to the back end, which makes Ann
  // the last one with an administrative role among the members.
  await backEnd.createAccount({ userId: 'ben' });
  expect(await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', removedUserIds: ['ben'] })).toMatchObject({
    status: 200,
  });
  await signIn('ann');
  const cleo = await openAs('cleo');
  await openInformation(ann);
  await button(ann, 'Leave conversation').tap();
  await confirm(ann, 'Leave');
  await expect(roomCard(ann)).toHaveCount(0);

  await openInformation(cleo);
  // Only Cleo is left, now that Ben and Ann have gone.
  await expect(button(cleo, 'Members (1)')).toBeVisible();
  await button(cleo, 'Make public').tap();
  await confirm(cleo, 'Confirm');
  // Ann is no longer a member, so the conversation has to be public before she opens it again.
  await expect(button(cleo, 'Make private')).toBeVisible();

  await openInformation(ann);
  await button(ann, 'Join conversation').tap();
  await expect(button(ann, 'Leave conversation')).toBeVisible();
  await expect(button(cleo, 'Members (2)')).toBeVisible();
});

test('a conversation opened by a link is pinned, however far down the list it stands', async ({
  make,
  page,
  signIn,
}) => {
  await make((makers, documents) => {
    makePier(makers, documents);
    const { makeRoom } = makers;
    // With these 60 rooms, the site and the shed, Ann has 62 conversations.
    for (let number = 0; number < 60; number += 1) makeRoom({ poolId: 'acme', memberIds: ['ann'] });
    // Date 0 is the start of 1970, so the shed is older than a room with any present-day date.
    makeRoom({ id: 'shed', poolId: 'acme', memberIds: ['ann'], title: 'Old shed', createdAt: new Date(0) });
  });
  await signIn('ann');
  await openRoom(page, 'shed');
  await page.locator('#conversation-title').tap();
  await button(page, 'Pin').tap();
  await expect(button(page, 'Unpin')).toBeVisible();
  await button(page, 'Back').tap();
  await button(page, 'Close').tap();
  await expect(roomCard(page).first()).toHaveText('Old shed');
});

test('a name written without network is there for everybody in the end, though the app was closed meanwhile', async ({
  backEnd,
  page,
  signIn,
}) => {
  const titleOfSite = async () => (await backEnd.read('rooms/site'))?.record;
  await signIn('ann');
  await openInformation(page);
  // The reload below happens offline, so the browser must have kept the app before the network
  // goes.
  await waitUntilKept(page);
  await page.context().setOffline(true);
  await field(page, 'Name').fill('Old pier');
  // Leaving the field is what hands the name in; no button is tapped for it.
  await field(page, 'Name').blur();
  await expect(page.getByText("It will be sent as soon as you're back online.")).toBeVisible();
  // Until the name is in the browser's storage, a reload would lose it.
  await waitUntilStored(page, 'Old pier');
  await page.reload();
  await expect(roomCard(page)).toHaveText('Old pier');
  await page.context().setOffline(false);
  await expect.poll(titleOfSite, { timeout: 30_000 }).toMatchObject({ properties: { title: { value: 'Old pier' } } });
});

test('a conversation is deleted once its name is typed, and everybody is led out of it', async ({
  page,
  signIn,
  openAs,
}) => {
  await signIn('ann');
  const ben = await openAs('ben');
  await openInformation(ben);
  // Ben is an administrator and Ann the owner, and only she gets this button. openInformation has
  // already waited for the page, so a count of 0 doesn't just mean that it is still loading.
  await expect(button(ben, 'Delete conversation')).toHaveCount(0);
  await openInformation(page);
  await button(page, 'Delete conversation').tap();
  const sheet = page.getByRole('dialog');
  const remove = sheet.getByRole('button', { name: 'Delete', exact: true });
  // The title is "Élodie  pier" with two spaces. A missing accent, a single space and spaces
  // around the name are forgiven, a small first letter and an empty field are not. Refused and
  // accepted entries alternate, so the button has to change at each step after the first.
  for (const [typed, isEnough] of [
    ['elodie pier', false],
    [' Elodie pier ', true],
    ['', false],
    ['Élodie pier', true],
  ] as const) {
    await sheet.getByRole('textbox').fill(typed);
    await expect(remove).toBeEnabled({ enabled: isEnough });
  }

  // Only the first request fails. The sheet keeps the typed name, so the second tap can go through
  // without typing it again.
  await page.route('**/*-deleteRoom', (route) => route.fulfill({ status: 500, json: { error: {} } }), { times: 1 });
  await remove.tap();
  await expect(page.getByText('A server error happened')).toBeVisible();
  await remove.tap();
  await expect(ben.getByText("You'll no longer see its messages.")).toBeVisible();
  await expect(roomCard(ben)).toHaveCount(0);
  await expect(page.getByText('conversation deleted')).toBeVisible();
  await expect(roomCard(page)).toHaveCount(0);
});

test('while a conversation is on its way, nobody is told that it has no members, documents or reports', async ({
  make,
  page,
  signIn,
}) => {
  await make((makers, documents) => {
    makePier(makers, documents);
    makers.makeMessage({ roomId: 'site', senderId: 'ben', type: 'document' });
  });
  await signIn('ann');
  // The list has to be there before the streams are held up below, or there would be no card to
  // tap.
  await roomCard(page).waitFor();
  // The promise hands its resolve function out to this variable. Calling answer() later releases
  // all requests that wait for it, and lets those that follow pass at once.
  let answer = () => {};
  const isAnswered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/Listen/**', async (route) => {
    await isAnswered;
    await route.continue();
  });
  const noReports = page.getByText('No reports are enabled');
  const documents = page.getByRole('button', { name: /^All documents/ });
  await roomCard(page).tap();
  await button(page, 'Create a new report').tap();
  await expect(page.getByText('Fill out a report')).toBeInViewport();
  await expect(noReports).toHaveCount(0);
  await page.goBack();
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  // A digit here, even 0, would claim a number of documents before it is known. Once the answer is
  // in, the same button has to show 1.
  await expect(documents).not.toContainText(/\d/);
  await button(page, 'Members').tap();
  await expect(page.getByRole('heading', { name: 'Members' })).toBeVisible();
  await expect(page.getByText('No results...')).toHaveCount(0);

  answer();
  await expect(page.getByText('ann Reed')).toBeInViewport();
  await page.goBack();
  await expect(documents).toContainText('1');
  await page.getByRole('tab', { name: 'ConversationMessenger' }).tap();
  await button(page, 'Create a new report').tap();
  await expect(noReports.last()).toBeInViewport();
});

test.describe('on a computer', () => {
  // Playwright refuses tap() in a context without touch, which is why this test clicks.
  test.use({ hasTouch: false, isMobile: false, viewport: { width: 1280, height: 800 } });

  test('colleagues are searched for by mouse, and all that stood around the search stays', async ({
    backEnd,
    page,
    signIn,
  }) => {
    await signIn('ann');
    await roomCard(page).click();
    await button(page, 'Members').click();
    await button(page, 'Edit').click();
    await field(page, 'Search').click();
    await page.keyboard.type('dan');
    await expect(person(page, 'eve')).toHaveCount(0);
    await expect(button(page, 'Confirm')).toBeVisible();
    await person(page, 'dan').click();
    await button(page, 'Confirm').click();
    // The empty object matches whatever is stored about Dan; what counts is that he has an entry.
    await expect.poll(() => backEnd.read('rooms/site')).toMatchObject({ members: { dan: {} } });
  });
});
