/*
 * Drives the app in a browser page to forward messages from one room to others, and checks what
 * arrives, in which order, under whose name and what is in sight afterwards. The tests lay down
 * rooms and messages with make, sign Ann in, open the source room and start choosing through
 * chooseToForward. From there the path goes through the Forward button and the radio of a target
 * room. Plain text then leaves with Send at once, while a photo with words needs Validate first
 * and an answer about its media comments.
 */
import type { Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import { startNetwork } from '../testing/network';
import { expect, test } from './support/app';
import { choose } from './support/messageMenu';
import { button, field, waitForSignIn, waitUntilKept } from './support/page';
import { sendPhotos } from './support/photos';
import { makeHistory, makeSite, message, openRoom, textOf } from './support/site';

/**
 * Without exact, Playwright also matches parts of longer texts and ignores case, so a short title
 * such as 'Yard' could be found inside another sentence.
 */
const text = (page: Page, content: string) => page.getByText(content, { exact: true });

/**
 * Finds a room by the name of its radio, which only a room offered as a target has, so the same
 * title elsewhere on the page doesn't match.
 */
const room = (page: Page, title: string) => page.getByRole('radio', { name: `Select ${title}`, exact: true });

/** Begins to choose messages, with the one that says this. */
const chooseToForward = (page: Page, content: string) => choose(page, text(page, content), 'Forward');

// Chooses and sends with the network cut, then loses an answer once it is back. The messages must
// still reach the other member once each, and in their first order.
test('messages go on from a basement into another room, in order and with who said them first', async ({
  backEnd,
  make,
  openAs,
  page,
  writeAs,
}) => {
  await make((makers) => {
    makeSite(makers);
    // Zoë is made a member of the office, and she is the one who checks the result: what she sees
    // has gone through the back end and isn't just Ann's own pending copy.
    makers.makeUser({ id: 'zoe', firstName: 'Zoë', lastName: 'Martin', pools: { acme: 'standard' } });
    makers.makeRoom({ id: 'yard', poolId: 'acme', title: 'Yard', memberIds: ['ann'] });
    makers.makeRoom({ id: 'office', poolId: 'acme', title: 'Élan office', memberIds: ['ann', 'zoe'] });
    // This one is made first, then come the photo and Ben's question. That gives the order that
    // the positions are compared with at the end.
    makers.makeMessages('site', [{ senderId: 'ben', createdAt: new Date(), text: 'Look at this wall' }]);
  });
  await backEnd.createAccount({ userId: 'ben' });
  await sendPhotos(backEnd, 'North side');
  await writeAs('ben', 'site', 'Who can come?');

  // The page is loaded from this network's address and not from the back end's, so that the test
  // can cut it, restore it and drop an answer.
  const network = await startNetwork(backEnd.url);
  await backEnd.createAccount({ userId: 'ann' });
  await page.goto(`${network.url}/auth?token=${await backEnd.customToken('ann')}`);
  await waitForSignIn(page, 'ann');
  await page.goto(`${network.url}/conversations/site`);
  await expect(text(page, 'Who can come?')).toBeVisible();
  // After the cut the page has nothing but what it already holds, so the messages must be kept
  // before it.
  await waitUntilKept(page);

  network.cut();
  await chooseToForward(page, 'Look at this wall');
  // One message is selected already. Both taps take whichever 'Select' button comes first at that
  // moment, and they must reach two different messages: 1 + 2 = 3 selected.
  await button(page, 'Select').first().tap();
  await button(page, 'Select').first().tap();
  await expect(text(page, '3 selected')).toBeVisible();
  await button(page, 'Forward').tap();
  await room(page, 'Yard').tap();
  await expect(button(page, 'Validate')).toBeEnabled();
  // Messages can't be forwarded into the room they come from. The count of 0 would also hold for a
  // list that hasn't loaded yet, so it is checked after Yard was found there.
  await expect(room(page, 'Riverside')).toHaveCount(0);
  // 'elan' has to find 'Élan office', so the search ignores accents and case. It also hides Yard,
  // the room chosen so far.
  await field(page, 'Search').fill('elan');
  // Nobody sees any more which room was chosen.
  await expect(button(page, 'Validate')).toBeDisabled();
  await room(page, 'Élan office').tap();
  await button(page, 'Validate').tap();
  // Keeping the comments is preselected and left as it is, which is why 'North side' is expected
  // in Zoë's room.
  await expect(page.getByRole('radio', { name: 'Select Keep media comments' })).toBeChecked();
  await button(page, 'Send').last().tap();
  // Nothing can leave yet, so the three messages wait with their indicators.
  await expect(page.locator('#message-sending-indicator')).toHaveCount(3);

  const zoes = await openAs('zoe');
  await openRoom(zoes, 'office');
  // Must be set before the network returns, or the first answer could slip through. The back end
  // may have done the work although the page never hears of it, so the page has to ask again
  // without making a second copy.
  network.loseNextAnswer('forwardMessageInRoom');
  network.restore();
  // Waits for the last message of the three before counting, with a long timeout because sending
  // again takes its time. A message forwarded twice would make the count 4.
  await expect(text(zoes, 'Who can come?')).toBeVisible({ timeout: 30_000 });
  await expect(text(zoes, 'Forwarded from Ben Carter')).toHaveCount(3);
  // Compares the tops of the boxes, as a smaller y is higher on the screen. boundingBox also
  // insists on a single match, so a doubled text fails here.
  const places = ['Look at this wall', 'North side', 'Who can come?'].map(async (content) => {
    const box = await text(zoes, content).boundingBox();
    return box?.y ?? 0;
  });
  const [first = 0, second = 0, third = 0] = await Promise.all(places);
  expect(first).toBeLessThan(second);
  expect(second).toBeLessThan(third);
  await network.stop();
});

// Leaving with back has to end the choosing as well. If it lasted, the room would open again
// without its message field.
test('whoever goes back while they choose messages can write there when they return', async ({
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    makers.makeMessages('site', makeHistory(1));
  });
  await signIn('ann');
  const card = page.getByTestId('ide2e-room-card-title');
  await card.tap();
  await chooseToForward(page, textOf(0));
  await expect(text(page, '1 selected')).toBeVisible();
  await page.goBack();
  await card.tap();
  await expect(field(page, 'Message')).toBeVisible();
});

test('a photo goes to another workspace, and leaves its words behind', async ({ backEnd, make, page, signIn }) => {
  await make((makers) => {
    makeSite(makers);
    makers.makePool({ id: 'partner', name: 'Partner' });
    // Ann has to belong to both pools, or the Yard in 'partner' wouldn't be hers to choose.
    makers.makeUser({
      id: 'ann',
      firstName: 'Ann',
      lastName: 'Baker',
      pools: { acme: 'standard', partner: 'standard' },
    });
    makers.makeRoom({ id: 'office', poolId: 'acme', title: 'Office', memberIds: ['ann', 'ben'] });
    makers.makeRoom({ id: 'yard', poolId: 'partner', title: 'Yard', memberIds: ['ann'] });
  });
  await backEnd.createAccount({ userId: 'ben' });
  await sendPhotos(backEnd, 'North side');
  await signIn('ann');
  await openRoom(page);
  await chooseToForward(page, 'North side');
  await button(page, 'Forward').tap();
  await room(page, 'Office').tap();
  await button(page, 'Validate').tap();
  await expect(text(page, 'Media comments')).toBeVisible();
  // Back from the question returns to the choice of rooms with Office still chosen, so Validate
  // works again without another tap on the room.
  await page.goBack();
  await button(page, 'Validate').tap();
  await expect(text(page, 'Media comments')).toBeVisible();
  // A question about a room that is gone would lead nowhere.
  expect(await callAs(backEnd, 'ben', 'deleteRoom', { roomId: 'office' })).toMatchObject({ status: 200 });
  // The question has to go away by itself, as no one touches the page after the room is deleted.
  await expect(text(page, 'Media comments')).toHaveCount(0);

  await button(page, 'Workspaces').tap();
  await button(page, 'Partner').tap();
  await room(page, 'Yard').tap();
  await button(page, 'Validate').tap();
  await page.getByRole('radio', { name: 'Select Do not keep media comments' }).tap();
  await button(page, 'Send').last().tap();
  // Waits for the forwarded photo first. Otherwise the missing words would be confirmed on a room
  // that is still empty.
  await expect(text(page, 'Forwarded from Ben Carter')).toBeVisible();
  await expect(text(page, 'North side')).toHaveCount(0);
  await page.goBack();
  await expect(text(page, 'Yard')).toBeVisible();
  await expect(text(page, 'Office')).toHaveCount(0);
});

// Forwarding shows the end of the room without counting the unread messages above as read. The
// next visit has to start at the first of them.
test('what goes into a room with unread messages is in sight there, and these wait above it for the next visit', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    makers.makeMessages('site', [{ senderId: 'ben', createdAt: new Date(), text: 'Look at this wall' }]);
    makers.makeRoom({ id: 'yard', poolId: 'acme', title: 'Yard', memberIds: ['ann', 'ben'] });
    const made = makers.makeMessages('yard', makeHistory(60));
    // The history runs from 0 to 59 and Ann has read up to 20, so 21 to 59 are unread and 21 is
    // the first one below 'Not read'.
    makers.readRoom({ roomId: 'yard', userIds: ['ann'], message: made[20] });
  });
  await signIn('ann');
  await openRoom(page);
  await chooseToForward(page, 'Look at this wall');
  await button(page, 'Forward').tap();
  await room(page, 'Yard').tap();
  await button(page, 'Send').tap();
  await expect(message(page, 59)).toBeInViewport();
  // Nothing signals that something did not happen, so this leaves time for the list to move or the
  // room to be marked as read before both are checked.
  await page.waitForTimeout(1500);
  await expect(text(page, 'Forwarded from Ben Carter')).toBeInViewport();
  expect(await backEnd.read('roomCard-1n/yard@ann')).toMatchObject({ unread: true });

  await button(page, 'Close').tap();
  await page.getByTestId('ide2e-room-card-title').filter({ hasText: 'Yard' }).tap();
  await expect(text(page, 'Not read')).toBeInViewport();
  await expect(message(page, 21)).toBeInViewport();
});

test('what goes into a room that was read before others wrote there stands below what they wrote', async ({
  backEnd,
  make,
  page,
  signIn,
  writeAs,
}) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    makers.makeMessages('site', [{ senderId: 'ben', createdAt: new Date(), text: 'Look at this wall' }]);
    makers.makeRoom({ id: 'yard', poolId: 'acme', title: 'Yard', memberIds: ['ann', 'ben'] });
    makers.makeMessages('yard', makeHistory(20));
    makers.readRoom({ roomId: 'yard', userIds: ['ann'] });
  });
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  const enter = (title: string) => page.getByTestId('ide2e-room-card-title').filter({ hasText: title }).tap();
  // Visits the room while it ends at message 19, so that the page has seen it in that state before
  // Ben adds more.
  await enter('Yard');
  // The list of conversations has the words of the last one too.
  await expect(message(page, 18)).toBeInViewport();
  await button(page, 'Close').tap();
  await enter('Riverside');
  // The history of 20 ends at number 19, so 20 and 21 continue it. Each is awaited before the
  // next, which fixes their order.
  for (const number of [20, 21]) await writeAs('ben', 'yard', textOf(number));
  await chooseToForward(page, 'Look at this wall');
  await button(page, 'Forward').tap();
  await room(page, 'Yard').tap();
  await button(page, 'Send').tap();
  await expect(text(page, 'Forwarded from Ben Carter')).toBeInViewport();
  await expect(message(page, 21)).toBeInViewport();
});

test('any of hundreds of rooms is reached with a hasty finger, or by a word', async ({
  finger,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    // The dot closes the number: 'lot 7.' finds 'Lot 7.' but not 'Lot 70.' or 'Lot 117', which a
    // search without it could match.
    for (let number = 1; number <= 120; number++) {
      makers.makeRoom({ id: `lot${number}`, poolId: 'acme', title: `Lot ${number}.`, memberIds: ['ann'] });
    }
    makers.makeMessages('site', [{ senderId: 'ben', createdAt: new Date(), text: 'Look at this wall' }]);
  });
  await signIn('ann');
  await openRoom(page);
  await chooseToForward(page, 'Look at this wall');
  await button(page, 'Forward').tap();
  await expect(room(page, 'Lot 120.')).toBeVisible();
  // isVisible answers at once instead of waiting, and the interval of 0 starts the next drag right
  // after a failed look. The finger thus keeps hurrying from Lot 120 towards Lot 1 for up to 30
  // seconds.
  await expect(async () => {
    await finger.drag({ x: 150, y: 700 }, { x: 150, y: 150 }, 60);
    expect(await room(page, 'Lot 1.').isVisible()).toBe(true);
  }).toPass({ intervals: [0], timeout: 30_000 });

  await field(page, 'Search').fill('lot 7.');
  await room(page, 'Lot 7.').tap();
  await button(page, 'Send').tap();
  await expect(text(page, 'Forwarded from Ben Carter')).toBeVisible();
});
