/*
 * Tests the list of rooms in a browser: its order, unread marks, search, swiping, long presses,
 * emojis and its behaviour without network. A test first writes its data with make, then signs in
 * as the person who looks at the list, while eve or a second page for ben acts from outside. Most
 * expectations retry until the list has caught up; where nothing may change, the test waits first
 * and then looks once.
 */
import type { Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { waitUntilKept } from './support/page';

/** Rooms that Ann and Ben share, "Site 1" being the latest. Both have read all of them. */
const writeSites =
  (count: number): Make =>
  ({ makePool, makeUser, makeRoom, makeMessage, readRoom }) => {
    makePool({ id: 'acme' });
    for (const id of ['ann', 'ben', 'eve']) makeUser({ id, firstName: id, pools: { acme: 'standard' } });
    // Counts down because the latest message leads the list. With a count of 3 the rooms are
    // written as 3, 2, 1 and are shown as Site 1, Site 2, Site 3.
    for (let number = count; number > 0; number -= 1) {
      const { id } = makeRoom({
        id: `site-${number}`,
        poolId: 'acme',
        memberIds: ['ann', 'ben', 'eve'],
        title: `Site ${number}`,
      });
      makeMessage({ roomId: id, senderId: 'ben', text: 'Good morning' });
      // Comes after the message so as to cover it; the tests count on rooms that start without an
      // unread mark.
      readRoom({ roomId: id, userIds: ['ann', 'ben', 'eve'] });
    }
  };

const titles = (page: Page) => page.getByTestId('ide2e-room-card-title');
/**
 * Up to four characters may stand before the title in the button's name. The word boundary keeps
 * "Site 1" from matching "Site 12", where another digit follows the 1.
 */
const room = (page: Page, number: number) => page.getByRole('button', { name: new RegExp(`^.{0,4}Site ${number}\\b`) });
const unread = (page: Page, number: number) => room(page, number).getByTestId('unread');
/**
 * The top edge within the viewport, or undefined if the row has no box.
 */
const placeOf = async (page: Page, number: number) => (await room(page, number).boundingBox())?.y;

/** Only what has come on screen counts as read, and not at the first glance. The room's name is there before. */
async function leaveRoomAfterReading(page: Page, message: string): Promise<void> {
  await page.getByText(message, { exact: true }).waitFor();
  await page.waitForTimeout(500);
  await page.getByRole('button', { name: 'Close' }).tap();
}

// In these tests eve acts without a page, by writeAs and callAs, and so never goes through signIn.
// The account is made here instead.
test.beforeEach(({ backEnd }) => backEnd.createAccount({ userId: 'eve' }));

test('a message brings its room to the top for everybody, marked until each has read it', async ({
  make,
  page,
  signIn,
  openAs,
  writeAs,
}) => {
  await make((makers, documents) => {
    writeSites(6)(makers, documents);
    // The card belongs to one room and one user. Pinning it for ann leaves ben's order alone, as
    // the two lists below show. This has to follow writeSites, which makes the room.
    documents.collection('roomCard-1n').update('site-4@ann', { pinned: true, pinnedAt: new Date() });
  });
  await signIn('ann');
  const ben = await openAs('ben');
  await expect(titles(page)).toHaveText(['Site 4', 'Site 1', 'Site 2', 'Site 3', 'Site 5', 'Site 6']);
  await expect(titles(ben)).toHaveText(['Site 1', 'Site 2', 'Site 3', 'Site 4', 'Site 5', 'Site 6']);

  // Written by a third person, so that the message is news to both ann and ben. Site 5 goes to the
  // very top for ben, but stays below the pinned Site 4 for ann.
  await writeAs('eve', 'site-5', 'The crane is here');
  await expect(titles(page)).toHaveText(['Site 4', 'Site 5', 'Site 1', 'Site 2', 'Site 3', 'Site 6']);
  await expect(titles(ben)).toHaveText(['Site 5', 'Site 1', 'Site 2', 'Site 3', 'Site 4', 'Site 6']);
  await expect(room(page, 5)).toContainText('eve: The crane is here');

  await room(page, 5).tap();
  await leaveRoomAfterReading(page, 'The crane is here');
  await expect(unread(page, 5)).toHaveCount(0);
  // Ann has read the message by now, and that must not take the mark from ben.
  await expect(unread(ben, 5)).toBeVisible();
  await expect(ben).toHaveTitle('(1) Zelfor');
  await room(ben, 5).tap();
  await leaveRoomAfterReading(ben, 'The crane is here');
  await expect(unread(ben, 5)).toHaveCount(0);
  await expect(ben).toHaveTitle('Zelfor');
});

test('what somebody looks at stays where it is while rooms move up', async ({
  make,
  page,
  signIn,
  finger,
  writeAs,
}) => {
  await make(writeSites(40));
  await signIn('ann');
  await room(page, 1).waitFor();

  // The finger travels 600 pixels upwards, which scrolls the list down and leaves rooms both above
  // and below the view.
  await finger.drag({ x: 200, y: 700 }, { x: 200, y: 100 }, 300);
  // Slicing off the five characters of "Site " turns "Site 12" into 12. Only titles between 300
  // and 500 pixels count, well away from the edges of the list.
  const findInView = () =>
    titles(page).evaluateAll((all) =>
      all
        .map((title) => ({ number: Number(title.textContent?.slice(5)), y: title.getBoundingClientRect().y }))
        .filter(({ y }) => y > 300 && y < 500),
    );
  let inView: Awaited<ReturnType<typeof findInView>> = [];
  // The list rolls on for a while.
  await expect(async () => {
    // The list is at rest when two looks in a row agree. The first look cannot pass: it is
    // compared with an empty list, and an empty result is refused by the second expectation.
    const last = inView;
    inView = await findInView();
    expect(inView).toEqual(last);
    expect(inView).not.toEqual([]);
  }).toPass({ intervals: [300] });
  const watched = inView[0]?.number ?? 0;
  // Site 1 has to be above the watched room for the message "From above" to mean what it says.
  expect(watched).toBeGreaterThan(5);
  const before = await placeOf(page, watched);
  // Site 39 jumps from below the view to the top and adds a row above the watched room. Without a
  // correction of the scroll position that room would slip down by one row.
  await writeAs('eve', 'site-39', 'From below');
  await writeAs('eve', 'site-1', 'From above');
  // The next line looks only once. Without this pause it could pass before the rooms have moved at
  // all.
  await page.waitForTimeout(800);
  expect(await placeOf(page, watched)).toBe(before);
});

test('a search narrows the list with every letter and finds rooms that were not loaded', async ({
  context,
  make,
  page,
  signIn,
}) => {
  await make(writeSites(125));
  await signIn('ann');
  await room(page, 1).waitFor();
  const field = page.getByTestId('searchbar');
  // Capitals find the titles too. Of 125 rooms, 12 and 120 to 125 contain the text, which makes
  // seven.
  await field.fill('SITE 12');
  await expect(titles(page)).toHaveText([
    'Site 12',
    'Site 120',
    'Site 121',
    'Site 122',
    'Site 123',
    'Site 124',
    'Site 125',
  ]);
  await field.fill('nowhere');
  await expect(page.getByText('No results')).toBeVisible();
  await page.getByRole('button', { name: 'Empty' }).tap();
  await expect(titles(page).first()).toHaveText('Site 1');

  await context.setOffline(true);
  // Without network the search can only draw on rooms that are already loaded, here Site 11. Once
  // the network is back, 110 to 119 join it, which makes the eleven expected below.
  await field.fill('Site 11');
  await expect(page.getByText('Connect to the internet for more results')).toBeVisible();
  await expect(titles(page)).toHaveText(['Site 11']);
  await context.setOffline(false);
  await expect(titles(page)).toHaveCount(11);
  await field.fill('');

  const last = titles(page).filter({ hasText: 'Site 125' });
  // The wheel scrolls whatever is under the pointer, so the pointer has to be over the list first.
  await page.mouse.move(200, 500);
  // More rooms load as the list nears its end, so one turn of the wheel is not enough. If Site 125
  // never came, the time limit of the test would end the loop.
  while (!(await last.isVisible())) await page.mouse.wheel(0, 5000);
});

test('a guest who is in no conversation any more learns how to get into one', async ({ make, page, signIn }) => {
  await make(({ makePool, makeUser }) => {
    makePool({ id: 'acme' });
    makeUser({ id: 'gus', firstName: 'Gus', pools: { acme: 'external' } });
  });
  await signIn('gus');
  const advice = page.getByText('Ask somebody on the team to invite you.');
  await expect(advice).toBeVisible();
  await page.getByTestId('searchbar').fill('Roof');
  await expect(page.getByText('No results')).toBeVisible();
  // The advice is for a list without rooms. A search that finds nothing must not show it.
  await expect(advice).toHaveCount(0);
});

test('a swipe archives a room, which comes back when that is refused or when somebody writes', async ({
  make,
  page,
  signIn,
  finger,
  writeAs,
}) => {
  await make(writeSites(3));
  await signIn('ann');
  // Measures the row anew on each call, swipes it 120 pixels to the left and taps the button this
  // uncovers. The second tap confirms in the dialog, whose button has the same name.
  const archive = async () => {
    const { y = 0 } = (await room(page, 2).boundingBox()) ?? {};
    await finger.drag({ x: 300, y: y + 40 }, { x: 180, y: y + 40 });
    await page.getByRole('button', { name: 'Archive' }).tap();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Archive' }).tap();
  };
  // Answers in place of the back end, so nothing is archived there and the list has to put the
  // room back where it was.
  await page.route('**/*-setArchive', (route) =>
    route.fulfill({ status: 500, json: { error: { message: 'No luck' } } }),
  );
  await archive();
  await expect(page.getByText('No luck')).toBeVisible();
  await expect(titles(page)).toHaveText(['Site 1', 'Site 2', 'Site 3']);

  // With the route still in place, the second attempt would be refused like the first.
  await page.unroute('**/*-setArchive');
  await archive();
  await expect(titles(page)).toHaveText(['Site 1', 'Site 3']);
  await writeAs('eve', 'site-2', 'Are you there?');
  await expect(titles(page)).toHaveText(['Site 2', 'Site 1', 'Site 3']);
});

test('a long press offers what can be done to a room, until it is lost', async ({
  backEnd,
  make,
  page,
  signIn,
  finger,
}) => {
  await make(writeSites(4));
  await signIn('ann');
  // The finger stays down until the menu is there, since lifting it early would make this a tap,
  // which opens the room.
  const openActions = async (number: number) => {
    const { y = 0 } = (await room(page, number).boundingBox()) ?? {};
    await finger.down({ x: 200, y: y + 40 });
    await page.getByText('Actions').waitFor();
    await finger.up();
  };
  const choose = async (number: number, action: string) => {
    await openActions(number);
    await page.getByRole('button', { name: action, exact: true }).tap();
    // On its way out it still covers the list, and a finger on a row would press nothing.
    await page.getByText('Actions').waitFor({ state: 'detached' });
  };
  await choose(3, 'Pin');
  await expect(titles(page)).toHaveText(['Site 3', 'Site 1', 'Site 2', 'Site 4']);
  await choose(2, 'Mark as unread');
  await expect(unread(page, 2)).toBeVisible();
  await choose(2, 'Mark as read');
  await expect(unread(page, 2)).toHaveCount(0);
  // Without its pin, Site 3 falls back to the place that its last message gives it.
  await choose(3, 'Unpin');
  await expect(titles(page)).toHaveText(['Site 1', 'Site 2', 'Site 3', 'Site 4']);

  // The menu is left open on purpose: it has to close by itself when ann is removed from the room
  // it belongs to.
  await openActions(4);
  const change = { roomId: 'site-4', removedUserIds: ['ann'] };
  expect(await callAs(backEnd, 'eve', 'changeRoomUsers', change)).toMatchObject({ status: 200 });
  await expect(page.getByText('Actions')).toHaveCount(0);
  await expect(titles(page)).toHaveText(['Site 1', 'Site 2', 'Site 3']);
});

test('a room gets another emoji, which is offered first the next time', async ({ make, page, signIn, openAs }) => {
  await make(writeSites(1));
  await signIn('ann');
  const avatar = page.getByRole('button', { name: 'Edit room emoji' });
  await avatar.tap();
  const skinTones = page.getByRole('button', { name: 'Change skin tone' });
  await skinTones.tap();
  // While the tones are unfolded, several buttons share one name, and only their text tells them
  // apart. After the choice a single one is left.
  const darkest = skinTones.filter({ hasText: '👍🏿' });
  // The tones unfold one after the other, and move until the last one is there.
  await expect(darkest).toBeInViewport({ ratio: 1 });
  await darkest.tap();
  await expect(skinTones).toHaveText(['👍🏿']);
  // The list behind the picker has a search bar with the same id, so the last one is meant.
  await page.getByTestId('searchbar').last().fill('wave');
  // The chosen tone applies to the results of the search as well.
  await expect(page.getByRole('button', { name: '👋🏿' })).toBeVisible();
  await page.getByTestId('searchbar').last().fill('tractor');
  await page.getByRole('button', { name: '🚜' }).tap();
  await expect(avatar).toContainText('🚜');
  // The emoji belongs to the room and not to whoever chose it, so ben has to see it too.
  const ben = await openAs('ben');
  await expect(ben.getByRole('button', { name: 'Edit room emoji' })).toContainText('🚜');
  await avatar.tap();
  await expect(page.getByText('Recents')).toBeVisible();
  await expect(page.getByRole('button', { name: '🚜' }).first()).toBeInViewport();
  // Of nearly two thousand, only those around the view are drawn.
  expect(await page.getByRole('dialog').getByRole('button').count()).toBeLessThan(300);
});

test('without network the rooms are there, also after a restart', async ({ context, make, page, signIn }) => {
  await make(writeSites(3));
  await signIn('ann');
  await expect(titles(page)).toHaveText(['Site 1', 'Site 2', 'Site 3']);
  // The reload below happens offline and can show only what the browser has stored by then.
  await waitUntilKept(page);
  await context.setOffline(true);
  await page.reload();
  await expect(titles(page)).toHaveText(['Site 1', 'Site 2', 'Site 3']);
  await expect(page.getByText('Waiting for network')).toBeVisible();
});

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 360, height: 640 } });

  test('a room shows those of its values that fit, and its title in large letters too', async ({
    make,
    page,
    signIn,
  }) => {
    await make(({ makePool, makeUser, makeRoom }) => {
      makePool({ id: 'acme' });
      makeUser({ id: 'ann', firstName: 'Anne-Charlotte', pools: { acme: 'standard' } });
      makeRoom({
        poolId: 'acme',
        memberIds: ['ann'],
        title: 'School renovation, building A',
        values: { labels: ['site', 'trade', 'office'] },
      });
    });
    await signIn('ann');
    await expect(page.getByText('+ 2', { exact: true })).toBeInViewport({ ratio: 1 });
    await expect(page.getByText('Anne-Charlotte ann', { exact: true })).not.toBeInViewport();
    // What tells a building from the next stands at the end.
    await expect(page.getByText('building A', { exact: true })).toBeInViewport({ ratio: 1 });

    await page.evaluate(() => {
      // Changing the font size fires no resize event by itself, so one is sent to make the page
      // measure again.
      document.documentElement.style.fontSize = '200%';
      window.dispatchEvent(new Event('resize'));
    });
    // On a screen 360 wide, more than 250 means that the title gets most of the row in spite of
    // the large letters.
    await expect.poll(async () => (await titles(page).boundingBox())?.width).toBeGreaterThan(250);
  });
});

test.describe('on a page that the browser keeps nothing of', () => {
  // A service worker could answer requests before page.route sees them, and the abort below would
  // then have no effect.
  test.use({ serviceWorkers: 'block' });

  test('a room that the network holds back leaves a way home, and comes with the network', async ({
    make,
    page,
    signIn,
  }) => {
    await make(writeSites(1));
    const screens = '**/routes-*.js';
    await page.route(screens, (route) => route.abort());
    await signIn('ann');
    await room(page, 1).tap();
    await page.getByRole('button', { name: 'Back', exact: true }).tap();
    // The second tap still finds the scripts blocked. After unroute nobody taps again, so the room
    // has to load by itself.
    await room(page, 1).tap();
    await page.unroute(screens);
    await leaveRoomAfterReading(page, 'Good morning');
    await expect(room(page, 1)).toBeVisible();
  });
});
