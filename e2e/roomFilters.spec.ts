/*
 * Checks on two hundred seeded rooms that the list of conversations shows what its filters ask
 * for, and stays right while rooms are read, written to, finished or archived. Membership, status
 * and reading follow from a room's number, so the expected titles can be worked out with the same
 * three predicates that made the seed. Ann looks at the page while Ben acts through the back end,
 * which shows whether changes arrive without a reload. The sheet with the filters is driven by
 * `choose` and `applyFilters`.
 */
import type { Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { button } from './support/page';

const ROOM_COUNT = 200;

/** Every tenth site is Ben's alone, every fourth is done, and Ann has read every third. "Site 1" is the latest. */
const isMine = (number: number) => number % 10 !== 0;
const isInProgress = (number: number) => number % 4 !== 0;
const isRead = (number: number) => number % 3 === 0;

const makeSites: Make = ({ makePool, makeUser, makeRoom, makeMessage, readRoom }) => {
  makePool({ id: 'acme' });
  makeUser({ id: 'ann', pools: { acme: 'administrator' } });
  makeUser({ id: 'ben', pools: { acme: 'standard' } });
  // Counts down, so that Site 1 is made last and heads the list, which begins with the latest.
  for (let number = ROOM_COUNT; number > 0; number -= 1) {
    const { id: roomId } = makeRoom({
      id: `site-${number}`,
      poolId: 'acme',
      memberIds: isMine(number) ? ['ben', 'ann'] : ['ben'],
      visibility: 'pool',
      title: `Site ${number}`,
      values: { status: [isInProgress(number) ? 'IN_PROGRESS' : 'DONE'] },
    });
    makeMessage({ roomId, senderId: 'ben', text: 'Good morning' });
    // Comes after the message, so that the message counts as read. Site 3 is read by Ann, Site 5
    // is not, and Site 30 is skipped because she isn't a member.
    if (isMine(number) && isRead(number)) readRoom({ roomId, userIds: ['ann'] });
  }
};

const titles = (page: Page) => page.getByTestId('ide2e-room-card-title');
/**
 * Exact, or "Site 1" would also match Site 10 and Site 137.
 */
const site = (page: Page, number: number) => titles(page).getByText(`Site ${number}`, { exact: true });
/**
 * Matched by its beginning, because the name gains a number once filters are set, as in "Filter
 * (2)".
 */
const filterButton = (page: Page) => page.getByRole('button', { name: /^Filter/ }).first();
const sheet = (page: Page) => page.getByRole('dialog');

async function applyFilters(page: Page): Promise<void> {
  await sheet(page).getByRole('button', { name: 'Filter', exact: true }).tap();
  await expect(sheet(page)).toHaveCount(0);
}

/** Opens the filters and then each page, to choose there. */
async function choose(page: Page, choices: Readonly<Record<string, string>>): Promise<void> {
  await filterButton(page).tap();
  for (const [name, choice] of Object.entries(choices)) {
    await button(page, name).tap();
    await sheet(page).getByText(choice, { exact: true }).tap();
    await sheet(page).getByRole('button', { name: 'close' }).tap();
  }
  await applyFilters(page);
}

/**
 * Reads the titles at once, without waiting for any, so callers poll it until the list has
 * settled.
 */
const firstTitles = async (page: Page, count: number) => (await titles(page).allTextContents()).slice(0, count);

test('two hundred rooms are narrowed to those that wait for an answer, and the list keeps up with them', async ({
  make,
  backEnd,
  page,
  signIn,
  writeAs,
}) => {
  test.slow();
  await make(makeSites);
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await site(page, 1).waitFor();
  // Site 10 is Ben's alone. It stays hidden from Ann until she asks for all conversations, which
  // its visibility `pool` lets her see.
  await expect(site(page, 10)).toHaveCount(0);
  await choose(page, { Visibility: 'All conversations' });
  await expect(site(page, 10)).toBeAttached();

  await choose(page, { Visibility: 'My conversations', Status: 'In progress', Read: 'Unread' });
  // Three choices, yet a count of two: "My conversations" is the usual state and isn't counted.
  await expect(filterButton(page)).toHaveAccessibleName('Filter (2)');
  // Begins with 1, 2, 5, 7, 11, 13, 14, 17: 3 is read, 4 is done and 10 isn't hers. It ends with
  // 197 and 199.
  const waiting = Array.from({ length: ROOM_COUNT }, (_, index) => index + 1).filter(
    (number) => isMine(number) && isInProgress(number) && !isRead(number),
  );
  await expect.poll(() => firstTitles(page, 8)).toEqual(waiting.slice(0, 8).map((number) => `Site ${number}`));

  // The last of them came with a later page.
  const [beforeLast = 0, last = 0] = waiting.slice(-2);
  // The wheel acts on what lies under the pointer, so the pointer is put over the list first.
  await page.mouse.move(200, 500);
  while (!(await site(page, last).isVisible())) await page.mouse.wheel(0, 5000);
  await site(page, last).tap();
  await page.getByText('Good morning', { exact: true }).waitFor();
  // What only flits past isn't read.
  await page.waitForTimeout(600);
  await button(page, 'Close').tap();
  await page.mouse.wheel(0, 5000);
  await expect(site(page, beforeLast)).toBeVisible();
  // Having been opened, Site 199 is read and leaves the unread ones, while Site 197, merely
  // scrolled past, stays.
  await expect(site(page, last)).toHaveCount(0);
  const finish = (number: number) => {
    const properties = { status: { columnType: 'select', value: ['DONE'] } };
    return callAs(backEnd, 'ben', 'editRoomRecord', { roomId: `site-${number}`, properties });
  };
  expect(await finish(beforeLast)).toMatchObject({ status: 200 });
  await expect(site(page, beforeLast)).toHaveCount(0);

  await page.reload();
  await expect(filterButton(page)).toHaveAccessibleName('Filter (2)');
  await expect.poll(() => firstTitles(page, 2)).toEqual(['Site 1', 'Site 2']);
  // Site 4 is done, so a new message doesn't bring it in. Site 3 had been read, and the next
  // message makes it unread and puts it on top.
  await writeAs('ben', 'site-4', 'All is done here');
  await writeAs('ben', 'site-3', 'The crane is here');
  await expect.poll(() => firstTitles(page, 3)).toEqual(['Site 3', 'Site 1', 'Site 2']);
  expect(await finish(1)).toMatchObject({ status: 200 });
  await expect.poll(() => firstTitles(page, 2)).toEqual(['Site 3', 'Site 2']);

  await button(page, 'Reset filters (2)').tap();
  // Ordered by the latest message: Site 1 was edited last, but that doesn't lift it above Site 3
  // and Site 4.
  await expect.poll(() => firstTitles(page, 3)).toEqual(['Site 3', 'Site 4', 'Site 1']);
});

test('an archived room is found again by the filter, and brought back', async ({
  make,
  backEnd,
  page,
  signIn,
  finger,
}) => {
  await make(makeSites);
  await signIn('ann');
  // Presses on a room until its actions show, picks one, and waits until they are gone, so that a
  // following call can't meet the old ones.
  const act = async (number: number, action: string) => {
    const { y = 0 } = (await site(page, number).boundingBox()) ?? {};
    await finger.down({ x: 200, y: y + 10 });
    await page.getByText('Actions').waitFor();
    await finger.up();
    await button(page, action).tap();
    await page.getByText('Actions').waitFor({ state: 'detached' });
  };
  const field = page.getByTestId('searchbar');
  await field.fill('Site 137');
  await act(137, 'Archive');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Archive' }).tap();
  await expect(page.getByText('No results')).toBeVisible();
  // An administrator has closed this one for everybody.
  expect(await callAs(backEnd, 'ann', 'archiveRoomForAll', { roomId: 'site-1', isArchivedForAll: true })).toMatchObject(
    {
      status: 200,
    },
  );
  await field.fill('');
  await expect.poll(() => firstTitles(page, 1)).toEqual(['Site 2']);

  await filterButton(page).tap();
  await button(page, 'Visibility').tap();
  await page.getByText('Archived conversations').tap();
  await page.goBack();
  // Going back from the page of choices keeps what was chosen there.
  await expect(page.getByText('Archived, My conversations')).toBeVisible();
  await applyFilters(page);
  // Both kinds of archiving end up here: Site 137, put away by Ann for herself, and Site 1, closed
  // for all.
  await expect(titles(page)).toHaveText(['Site 1', 'Site 137']);
  await act(137, 'Unarchive');
  await expect(titles(page)).toHaveText(['Site 1']);
  await act(1, 'Unarchive');
  await expect(page.getByText('No results')).toBeVisible();

  await button(page, 'Reset filters (1)').tap();
  await expect.poll(() => firstTitles(page, 2)).toEqual(['Site 1', 'Site 2']);
  await field.fill('Site 137');
  await expect(titles(page)).toHaveText(['Site 137']);
});
