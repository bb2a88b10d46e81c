/*
 * Drives the app in a real browser through Playwright, to see that records in a room's checklist
 * survive several people, several tabs and a lost network. The tests first seed the back end
 * through `make`, mostly with the shared `site`, then sign Ann in and tap their way to the list.
 * Some change the seed by running `site` and adding to it in the same call. Where a second person
 * matters, Ben gets a page of his own, and what one does is awaited on the other's screen. Network
 * loss is set on the whole browser context, so it hits all tabs of one person together.
 */
import type { Page, Route } from '@playwright/test';
import { column, section, titleColumn } from '../service/makers';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import type { Finger } from './support/finger';
import { button, field, liftFinger, waitUntilKept } from './support/page';
import { dragList, makeHistory, message } from './support/site';

/** Two people with a checklist of three parts, of which one can be locked. */
const site: Make = ({ makePool, makeUser, makeRoom, makeSchema, makeRecord }) => {
  // The ids hold the seed together: users, schema and room name the pool `acme`, the room names
  // both members, and the records name the schema `rounds` and the room `site`.
  makePool({ id: 'acme' });
  makeUser({ id: 'ann', firstName: 'Ann', pools: { acme: 'owner' } });
  makeUser({ id: 'ben', firstName: 'Ben', pools: { acme: 'standard' } });
  // `highlightedCheckbox` names the column whose ticks are counted behind the list's name: with
  // one of the three records done, it reads "Rounds (1/3)". `sealed` is the box that locks the
  // Cellar section around it.
  makeSchema({
    id: 'rounds',
    poolId: 'acme',
    name: 'Rounds',
    type: 'checkbox',
    highlightedCheckbox: 'done',
    elements: [
      titleColumn(),
      column('done', 'Done', { type: 'checkbox' }),
      section('roof', 'Roof', [column('gutters', 'Gutters', { type: 'shortText' })]),
      section('cellar', 'Cellar', [
        column('pumps', 'Pumps', { type: 'shortText' }),
        column('sealed', 'Sealed', { type: 'checkbox', isLockingSection: true }),
      ]),
    ],
  });
  makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben'], title: 'Bridge' });
  for (const title of ['North', 'East', 'South']) {
    // The title serves as the id too, so a test can edit the record `North` without looking it up.
    makeRecord({ id: title, schemaId: 'rounds', roomId: 'site', values: { title }, createdBy: 'ben' });
  }
};

/**
 * Starts from the list of conversations and expects a single room there, since a tap on a locator
 * that matches several cards throws. It returns once a first title shows, so the list must hold at
 * least one record.
 */
async function openList(page: Page): Promise<void> {
  await page.getByTestId('ide2e-room-card-title').tap();
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  await button(page, 'Rounds').tap();
  await expect(titles(page).first()).toBeVisible();
}

/**
 * A locator is looked up afresh at each use, so it follows the list as it changes. Compared with
 * an array, it checks the number of titles and their order as well, which is how a duplicate would
 * be noticed.
 */
const titles = (page: Page) => page.getByTestId('modularFolderCard-title');
const tick = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });

/** Holds the record of that title, and carries it so many pixels down. */
async function hold(page: Page, finger: Finger, title: string, distance = 0): Promise<void> {
  // On its way out, another screen still catches what is meant for the list.
  await expect(field(page, 'Title')).toHaveCount(0);
  await page.waitForTimeout(400);
  const box = await button(page, title).boundingBox();
  if (!box) throw new Error(`${title} isn't there`);
  // The finger goes to the middle of the card, in page pixels, as the box is measured from the
  // viewport.
  const at = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  await finger.down(at);
  // The card must be picked up before the finger moves, or the move would scroll the list instead.
  // Without a distance the finger lifts on the spot, and the callers then find the record's
  // actions, such as Duplicate or Delete.
  await page.getByTestId('held-modularFolder').waitFor();
  if (distance > 0) await finger.move({ x: at.x, y: at.y + distance }, 300);
  await finger.up();
}

test('two people work through a checklist, and lock what is finished', async ({ make, signIn, openAs, page }) => {
  await make(site);
  await signIn('ann');
  await openList(page);
  const ben = await openAs('ben');
  await openList(ben);

  // Both have just finished it. Whoever answers last is not to undo what the other has said.
  await tick(page, 'Done: East').tap();
  await expect(button(page, 'Yes')).toBeVisible();
  // Rows move up with what a colleague checks: a finger may meet another one than was meant.
  await expect(page.getByRole('dialog').getByText('East', { exact: true })).toBeVisible();
  // Ann's question is still open while Ben answers his own. The count of 1/3 on her page proves
  // that his tick has arrived before she says yes; a plain toggle would now take it back to 0/3.
  await tick(ben, 'Done: East').tap();
  await button(ben, 'Yes').tap();
  await expect(page.getByText('Rounds (1/3)')).toBeVisible();
  await button(page, 'Yes').tap();
  await expect(button(page, 'Yes')).toHaveCount(0);
  await expect(page.getByText('Rounds (1/3)')).toBeVisible();
  // A finished record sinks to the end: North, East, South becomes North, South, East.
  await expect(titles(page)).toHaveText(['North', 'South', 'East']);

  await button(page, 'Search').last().tap();
  // With the blank that a phone's keyboard puts behind each word.
  await field(page, 'Search').last().fill('north ');
  // Neither the small letter nor the blank at the end keeps "north " from finding North.
  await expect(titles(page)).toHaveText(['North']);
  await field(page, 'Search').last().fill('West');
  await expect(page.getByText('No results', { exact: true })).toBeVisible();
  await button(page, 'Close').last().tap();

  await button(page, 'North').tap();
  await button(ben, 'North').tap();
  await tick(page, 'Sealed').tap();
  await button(page, 'Lock').tap();
  // Nobody reloads Ben's page: the lock set by Ann reaches the record he has open.
  await expect(field(ben, 'Pumps')).toBeDisabled();
  await tick(ben, 'Sealed').tap();
  await expect(ben.getByText('Only an admin can unlock the “Cellar” section.')).toBeVisible();
  await button(ben, 'close').tap();

  await tick(page, 'Sealed').tap();
  await button(page, 'Unlock').tap();
  // `fill` waits until the field can be edited, so this also waits for Ann's unlocking to reach
  // Ben.
  await field(ben, 'Pumps').fill('Both run');
  await field(ben, 'Pumps').blur();
  await expect(field(page, 'Pumps')).toHaveValue('Both run');

  // The conversation tells of it, too.
  await button(page, 'Back').tap();
  await expect(field(page, 'Title')).toHaveCount(0);
  await liftFinger(page);
  await page.getByTestId('ide2e-header-back').last().tap();
  await page.getByRole('tab', { name: 'ConversationMessenger' }).tap();
  // The last such button belongs to East, which was finished, although North was edited after it.
  await button(page, 'Open folder').last().tap();
  await expect(field(page, 'Title')).toHaveValue('East');
});

test('what is done to records offline outlasts the app, and arrives once and in order', async ({
  make,
  signIn,
  openAs,
  page,
  finger,
}) => {
  // Two phones, and one of them starts twice.
  test.slow();
  await make(site);
  await signIn('ann');
  await openList(page);
  await waitUntilKept(page);
  await page.context().setOffline(true);

  // Gloves tap twice: that makes one record all the same.
  const create = await button(page, 'Create').boundingBox();
  // Both taps land on one point, 10 pixels inside the corner of the button. The position is
  // measured beforehand, so the second tap comes down there whatever the first has opened.
  await finger.tapTwice({ x: (create?.x ?? 0) + 10, y: (create?.y ?? 0) + 10 });
  await field(page, 'Title').fill('West');
  await field(page, 'Gutters').fill('Full of leaves');
  await field(page, 'Pumps').fill('One is out');
  await field(page, 'Pumps').blur();
  // The history has to be fetched, so offline it shows an error. Going back must clear that error
  // and leave the record usable.
  await button(page, 'See history').tap();
  await expect(page.getByText('Sorry there is a network problem')).toBeVisible();
  await button(page, 'Back').last().tap();
  await expect(page.getByText('Sorry there is a network problem')).toHaveCount(0);
  await button(page, 'Back').tap();
  await hold(page, finger, 'West');
  // The back end writes reports, and knows nothing of this record yet.
  await button(page, 'Share the report').tap();
  await expect(page.getByText('Action not possible')).toBeVisible();
  await hold(page, finger, 'West');
  await button(page, 'Duplicate').tap();
  await expect(field(page, 'Gutters')).toHaveValue('Full of leaves');
  await button(page, 'Back').tap();
  await expect(titles(page)).toHaveText(['Copy - West', 'West', 'North', 'East', 'South']);
  // The 150 pixels carry the copy past two rows: Copy - West, West, North, East, South becomes
  // West, North, Copy - West, East, South. With East deleted next, that leaves the four titles in
  // `expected`.
  await hold(page, finger, 'Copy - West', 150);
  await hold(page, finger, 'East');
  await button(page, 'Delete').tap();
  // The question has a button of the same name as the action that opened it, hence the search
  // within the dialog.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).tap();
  const expected = ['West', 'North', 'Copy - West', 'South'];
  await expect(titles(page)).toHaveText(expected);

  // The app starts anew while still offline, so the list and its order can come from nothing but
  // what the browser has stored.
  await page.goto('/');
  await openList(page);
  await expect(titles(page)).toHaveText(expected);
  // Notes what the list shows at each animation frame while the stored changes go out. The set
  // keeps each different state once, so a record that doubles, vanishes or jumps for a single
  // frame leaves a second entry, which a check at the end alone would miss.
  await page.evaluate(() => {
    const seen = new Set<string>();
    // Put on `window`, the set outlives this call and can be read by the later `evaluate`.
    Object.assign(window, { seen });
    const look = () => {
      const shown = [...document.querySelectorAll('[data-testid="modularFolderCard-title"]')];
      seen.add(shown.map((title) => title.textContent).join());
      requestAnimationFrame(look);
    };
    // The first look is taken before the network returns, so the offline state is the one that
    // later states are measured against.
    look();
  });
  await page.context().setOffline(false);

  const ben = await openAs('ben');
  await openList(ben);
  // Ben's browser has none of Ann's stored data. What he sees has come through the back end, with
  // the creation, the copy, the move and the deletion all applied.
  await expect(titles(ben)).toHaveText(expected);
  await button(ben, 'Copy - West').tap();
  await expect(field(ben, 'Pumps')).toHaveValue('One is out');
  // One entry, "West,North,Copy - West,South", means that the list never looked different on the
  // way.
  expect(await page.evaluate(() => [...(window as unknown as { seen: Set<string> }).seen])).toEqual([expected.join()]);
});

test('a thumb that rests a moment before it scrolls leaves the records in their order', async ({
  finger,
  make,
  page,
  signIn,
}) => {
  await make(site);
  await signIn('ann');
  await openList(page);
  await page.waitForTimeout(400);
  const box = await button(page, 'North').boundingBox();
  const at = { x: 200, y: (box?.y ?? 0) + 20 };
  await finger.down(at);
  // Unlike `hold`, this doesn't wait for the card to be picked up: the finger moves on after 380
  // ms, which must still count as scrolling.
  await page.waitForTimeout(380);
  // As far as the move that carries a record past two rows in the offline test, so a card picked
  // up by mistake would show in the order.
  await finger.move({ x: at.x, y: at.y + 150 }, 200);
  await finger.up();
  await liftFinger(page);
  await expect(titles(page)).toHaveText(['North', 'East', 'South']);
});

test('a record made in a basement is there once in every tab, and each can go on with it', async ({
  make,
  signIn,
  openAs,
  page,
}) => {
  await make(site);
  await signIn('ann');
  await openList(page);
  await waitUntilKept(page);
  await page.context().setOffline(true);
  await button(page, 'Create').tap();
  await field(page, 'Title').fill('West');
  await button(page, 'Back').tap();
  // A new page in the same context shares its storage and is offline as well. It can know of West
  // only through what the first page has stored.
  const tab = await page.context().newPage();
  await tab.goto('/');
  await openList(tab);
  const expected = ['West', 'North', 'East', 'South'];
  await expect(titles(tab)).toHaveText(expected);
  // West is opened here before it has reached the back end. What is typed into it after the
  // reconnection must still go to the same record, which Ben then has open.
  await button(tab, 'West').tap();
  await page.context().setOffline(false);

  const ben = await openAs('ben');
  await openList(ben);
  await button(ben, 'West').tap();
  await field(tab, 'Gutters').fill('Full of leaves');
  await button(tab, 'Back').tap();
  await expect(field(ben, 'Gutters')).toHaveValue('Full of leaves');
  for (const each of [page, tab]) await expect(titles(each)).toHaveText(expected);
});

test('in a basement, records can be made for a site that was never opened on this phone', async ({
  backEnd,
  make,
  signIn,
  page,
}) => {
  await make((makers, documents) => {
    site(makers, documents);
    makers.makeRoom({ id: 'cellar', poolId: 'acme', memberIds: ['ben', 'ann'], title: 'Cellar' });
  });
  await signIn('ann');
  // There are two rooms now, so the card is chosen by its title, and `openList` with its single
  // card won't do.
  const card = (title: string) => page.getByTestId('ide2e-room-card-title').filter({ hasText: title });
  await card('Bridge').tap();
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  await expect(button(page, 'Rounds')).toBeVisible();
  // Opening the Bridge while online has shown the schema, which belongs to the pool and so serves
  // the Cellar too. The Cellar itself stays unopened until the network is gone.
  await page.getByRole('button', { name: 'Close' }).last().tap();
  await page.context().setOffline(true);
  await card('Cellar').tap();
  await page.getByTestId('ide2e-schemas-action').tap();
  await button(page, 'Rounds').tap();
  // The new record has a name already, in whose place the first words go.
  await field(page, 'Title').tap();
  // Typed key by key, since `fill` would replace the name by itself and prove nothing about what
  // the tap has selected.
  await page.keyboard.type('Water');
  await button(page, 'Back').tap();
  await page.context().setOffline(false);
  const readRecords = async () => JSON.stringify(await backEnd.readAll('modularFolders-projection-2n'));
  // Asked repeatedly, as the record is sent some time after the network returns. The quotes around
  // Water make sure that nothing of the first name is left beside it.
  await expect.poll(readRecords).toMatch(/"roomId":"cellar".*"Water"/);
});

test('whoever comes back from a list of records, or from the camera, finds the conversation where they had left it', async ({
  finger,
  make,
  page,
  signIn,
}) => {
  await make((makers, backEnd) => {
    site(makers, backEnd);
    makers.makeMessages('site', makeHistory(60));
    makers.readRoom({ roomId: 'site', userIds: ['ann'] });
  });
  await signIn('ann');
  await page.getByTestId('ide2e-room-card-title').tap();
  // The list of conversations, which is still leaving, has the words of the last one too.
  await expect(message(page, 58)).toBeInViewport();
  await dragList(finger, 400);
  await page.waitForTimeout(500);
  // Rounded, so that fractions of a pixel don't count as a move. A message without a box gives 0,
  // which is why the later comparisons first check that it is in view.
  const findPlace = async () => Math.round((await message(page, 50).boundingBox())?.y ?? 0);
  const place = await findPlace();

  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  await button(page, 'Rounds').tap();
  await expect(titles(page).first()).toBeVisible();
  await page.getByTestId('ide2e-header-back').last().tap();
  await page.waitForTimeout(800);
  await page.getByRole('tab', { name: 'ConversationMessenger' }).tap();
  await expect(message(page, 50)).toBeInViewport();
  expect(await findPlace()).toBe(place);

  await button(page, 'Take a picture').tap();
  await expect(button(page, 'Switch camera')).toBeInViewport();
  await page.waitForTimeout(800);
  await button(page, 'Close').last().tap();
  await expect(button(page, 'Switch camera')).toHaveCount(0);
  await expect(message(page, 50)).toBeInViewport();
  expect(await findPlace()).toBe(place);
});

test('the bar of a section stays above its fields, and leaves with them', async ({ make, signIn, page }) => {
  await make((makers, documents) => {
    site(makers, documents);
    const makeFields = (names: readonly string[]) => names.map((name) => column(name, name, { type: 'shortText' }));
    const roof = section(
      'roof',
      'Roof',
      makeFields(['Tiles', 'Gutters', 'Chimney', 'Hatch', 'Ladder', 'Hooks', 'Rod']),
    );
    const others = makeFields(['Cellar', 'Garden', 'Fence', 'Gate', 'Garage', 'Street', 'Lamps', 'Bins']);
    // The same id as in `site`, so this schema takes the place of the first. Roof has seven fields
    // and eight more follow outside it, enough to scroll the section away.
    makers.makeSchema({ id: 'rounds', poolId: 'acme', name: 'Rounds', elements: [titleColumn(), roof, ...others] });
  });
  await signIn('ann');
  await openList(page);
  await button(page, 'North').tap();
  // Rod is the last field of Roof: the bar must still be there when the section's own top has long
  // been passed. Bins, further down, belongs to no section.
  await field(page, 'Rod').scrollIntoViewIfNeeded();
  await expect(button(page, 'Roof')).toBeInViewport();
  await field(page, 'Bins').scrollIntoViewIfNeeded();
  await expect(button(page, 'Roof')).not.toBeInViewport();
});

test('the history tells who has changed what, also where the schema has no such column any more', async ({
  make,
  signIn,
  page,
}) => {
  await make((makers, documents) => {
    site(makers, documents);
    // Takes a single digit, 1 to 9, as the zero before it is fixed.
    const at = (day: number) => new Date(`2026-05-0${day}T08:00:00Z`);
    makers.editRecord({ id: 'North', values: { gutters: 'Clean' }, by: 'ben', at: at(1) });
    makers.editRecord({ id: 'North', values: { gutters: 'Blocked' }, by: 'ann', at: at(2) });
    makers.editRecord({ id: 'North', values: { pumps: 'Both run' }, by: 'ann', at: at(3) });
    // These edits come before the new schema, while `pumps` and `sealed` still have their columns.
    // `leaks` is edited after it, as it exists only there.
    makers.editRecord({ id: 'North', values: { sealed: true }, by: 'ann', at: at(4) });
    // The cellar is gone.
    const gutters = column('gutters', 'Gutters', { type: 'shortText' });
    const roof = section('roof', 'Roof', [gutters, column('leaks', 'Leaks', { type: 'number' })]);
    makers.makeSchema({ id: 'rounds', poolId: 'acme', name: 'Rounds', elements: [titleColumn(), roof] });
    makers.editRecord({ id: 'North', values: { leaks: 3 }, by: 'ben', at: at(5) });
    makers.editRecord({ id: 'North', values: { leaks: 0 }, by: 'ann', at: at(6) });
  });
  await signIn('ann');
  await openList(page);
  await button(page, 'North').tap();
  await button(page, 'Menu').tap();
  await button(page, 'See history').last().tap();
  await expect(page.getByText('Ann locked the section Unknown section')).toBeVisible();
  await expect(page.getByText('The section has been deleted from the report')).toBeVisible();
  await expect(page.getByText('Ann filled out the field Unknown field')).toBeVisible();
  await page.getByText('Ann updated the field Roof → Gutters').tap();
  await expect(page.getByText('Ann updated the field Roof → Gutters:')).toBeVisible();
  const details = page.getByRole('dialog');
  await expect(details.getByText('Clean', { exact: true })).toBeVisible();
  await expect(details.getByText('Blocked', { exact: true })).toBeVisible();
  await details.getByRole('button', { name: 'Close' }).tap();
  await page.getByText('Ann updated the field Roof → Leaks').tap();
  await expect(details.getByText('3', { exact: true })).toBeVisible();
  // A zero is a value like any other and must be shown, not passed over as empty.
  await expect(details.getByText('0', { exact: true })).toBeVisible();
});

test('reports on the chosen records come by mail, also after a moment without network', async ({
  backEnd,
  context,
  make,
  signIn,
  page,
}) => {
  await make((makers, documents) => {
    site(makers, documents);
    makers.makeReportTemplate({ poolId: 'acme', schemaId: 'rounds' });
  });
  await signIn('ann');
  await openList(page);
  await button(page, 'Options').tap();
  await button(page, 'Bulk Download').tap();
  await tick(page, 'North').tap();
  await tick(page, 'East').tap();
  await button(page, 'Download (2)').tap();
  await page.getByText('PDF', { exact: true }).tap();
  const address = field(page, 'Email address');
  await expect(address).toHaveValue('ann@zelfor.example');
  await address.fill('office@acme');
  // An address whose domain has no dot is refused before anything is sent.
  await expect(button(page, 'Validate')).toBeDisabled();
  await address.fill('office@acme.example');
  await context.setOffline(true);
  await button(page, 'Validate').tap();
  await expect(page.getByText('A server error happened, please try again later.')).toBeVisible();
  await context.setOffline(false);
  // The back end does it, but the phone never hears of it. Asked again, it sends no second mail.
  const loseAnswer = (route: Route) => route.fetch().then(() => route.abort());
  // Applies to one request: it is passed on to the back end, then its answer is dropped. The next
  // attempt goes through untouched.
  await page.route('**/*bulkExportModularFoldersInRoom', loseAnswer, { times: 1 });
  await button(page, 'Validate').tap();
  // An array must match in length too, so this asks for exactly one mail.
  await expect.poll(() => backEnd.sent('mail'), { timeout: 20_000 }).toMatchObject([{ to: 'office@acme.example' }]);
  // Listening starts before the tap, or a quick answer could be missed. The 409 shows that the
  // back end recognises the request it has already carried out.
  const answer = page.waitForResponse('**/*bulkExportModularFoldersInRoom');
  await button(page, 'Validate').tap();
  expect((await answer).status()).toBe(409);
  await expect(titles(page)).toHaveCount(3);
});
