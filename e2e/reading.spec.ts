/*
 * Checks where a conversation opens, what counts as read, and that the view keeps its place while
 * messages, network and attention come and go. The tests build a history through make, sign in and
 * act on the page, while writeAs and callAs act for Ben or for another device of Ann's. Positions
 * come from the viewport, and reading from the back end's documents: lastReadMessageId in
 * userRooms and unread in roomCard. Fixed waits often come before a check that something has not
 * happened, since a poll would pass too early.
 */
import type { Locator, Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import { expect, test } from './support/app';
import { clickNotification, waitUntilKept } from './support/page';
import { dragList, makeHistory, makeReadSite, makeSite, message, openRoom, timeOf } from './support/site';

declare global {
  interface Window {
    /** The frames in which the text was not in sight. */
    framesWithout: number;
  }
}

const notRead = (page: Page) => page.getByText('Not read');
const openFromHome = (page: Page) => page.getByTestId('ide2e-room-card-title').tap();
const goBack = (page: Page) => page.getByRole('button', { name: 'Close', exact: true }).tap();
const showNewest = (page: Page) => page.getByRole('button', { name: 'See last message' }).tap();

/** As when the phone is locked, or another app comes to the front. */
const putAway = (page: Page, isAway: boolean) =>
  page.evaluate((isAway) => {
    const visibilityState = isAway ? 'hidden' : 'visible';
    // The property is defined on the document itself and hides the browser's own getter. It has to
    // be configurable, or the second call, which brings the app back, would throw.
    Object.defineProperty(document, 'visibilityState', { configurable: true, value: visibilityState });
    // Redefining the property tells nobody, so the event has to be sent by hand.
    document.dispatchEvent(new Event('visibilitychange'));
  }, isAway);

/** Counts from the first frame on that shows the text. */
const watchText = (page: Page, text: string) =>
  page.evaluate((text) => {
    const isInSight = () => {
      const words = document.evaluate(`//span[text()="${text}"]`, document).iterateNext() as Element | null;
      // Where the text isn't found, the defaults give top -1 and bottom 0, which fails top > 0.
      // Text that touches or crosses the upper or lower edge of the window counts as out of sight
      // too.
      const { top = -1, bottom = 0 } = words?.getBoundingClientRect() ?? {};
      return top > 0 && bottom < innerHeight && words?.checkVisibility({ checkOpacity: true });
    };
    const look = (wasSeen: boolean) => {
      const isSeen = isInSight();
      if (wasSeen && !isSeen) window.framesWithout += 1;
      // Once seen, the text is expected in each later frame: the flag that is passed on stays
      // true. Seen in frame 3, gone in 4 and 5, back in 6 gives a count of 2.
      requestAnimationFrame(() => look(wasSeen || Boolean(isSeen)));
    };
    window.framesWithout = 0;
    look(false);
  }, text);

test('a message is read once somebody has seen it, and every visit begins at the first that they have not', async ({
  backEnd,
  make,
  page,
  signIn,
  writeAs,
}) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    const made = makers.makeMessages('site', makeHistory(200));
    // Ids follow the index: made[20] is m20, so with 200 messages m21 is the first unread one and
    // m199 the newest.
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made[20] });
  });
  await backEnd.createAccount({ userId: 'ben' });
  const readLastRead = async () => (await backEnd.read('userRooms/site@ann'))?.lastReadMessageId;
  // Both ids are read anew at each poll, so this holds whichever message is newest by then. The
  // newest one's id comes from the room card, so the test needn't know it beforehand.
  const readUntilEnd = () =>
    expect
      .poll(async () => {
        const card = await backEnd.read('roomCard-1n/site@ann');
        return (await readLastRead()) === (card?.lastMessageInfo as { id?: string } | undefined)?.id;
      })
      .toBe(true);
  // Each message waits for the one before, which fixes their order. Twelve are more than the view
  // holds, so that the first and the last can't be in sight together.
  const writeMany = async (name: string) => {
    for (let number = 0; number < 12; number += 1) await writeAs('ben', 'site', `${name} ${number}`);
  };
  await signIn('ann');
  await openFromHome(page);
  await expect(message(page, 21)).toBeInViewport();
  // Several messages fit below m21, so reading gets to somewhere between m22 and m29 but no
  // further.
  await expect.poll(readLastRead).toMatch(/^m2[2-9]$/);

  await goBack(page);
  // Stands for reading on another device: the place of opening must follow the back end, to m71
  // after m70.
  await callAs(backEnd, 'ann', 'acknowledgeReading', { roomId: 'site', messageId: 'm70' });
  await openFromHome(page);
  await expect(message(page, 71)).toBeInViewport();
  await expect(notRead(page)).toBeInViewport();
  await showNewest(page);
  await expect.poll(readLastRead).toBe('m199');

  await goBack(page);
  await writeMany('Tuesday');
  await expect(page.getByText('Tuesday 11')).toBeInViewport();
  await openFromHome(page);
  await expect(notRead(page)).toBeInViewport();
  await expect(page.getByText('Tuesday 0', { exact: true })).toBeInViewport();
  await expect(page.getByText('Tuesday 11')).not.toBeInViewport();
  await showNewest(page);
  await expect(page.getByText('Tuesday 11')).toBeInViewport();
  await readUntilEnd();

  const lastRead = await readLastRead();
  await putAway(page, true);
  await writeMany('Wednesday');
  // Gives an acknowledgement time to show up, were one sent while the page is hidden.
  await page.waitForTimeout(1000);
  expect(await readLastRead()).toBe(lastRead);
  await putAway(page, false);
  await expect(page.getByText('Wednesday 0', { exact: true })).toBeInViewport();
  await expect(notRead(page)).toBeInViewport();
  await expect(page.getByText('Wednesday 11')).not.toBeInViewport();

  await showNewest(page);
  await expect(page.getByText('Wednesday 11')).toBeInViewport();
  await readUntilEnd();
  // The line needs room of its own, above what has come.
  await putAway(page, true);
  await writeAs('ben', 'site', 'Thursday');
  await expect(page.getByText('Thursday')).toBeAttached();
  await putAway(page, false);
  await readUntilEnd();
  const lastReadInSight = await readLastRead();
  // The sheet covers the conversation while the page stays visible, so what comes meanwhile must
  // wait. Escape closes it, and the new message is read without a further step.
  await page.getByText('Ben Carter').last().tap();
  await expect(page.getByRole('button', { name: 'Call' })).toBeInViewport();
  await writeAs('ben', 'site', 'Behind the sheet');
  await page.waitForTimeout(1000);
  expect(await readLastRead()).toBe(lastReadInSight);
  await page.keyboard.press('Escape');
  await expect.poll(readLastRead).not.toBe(lastReadInSight);
});

test('whoever is added to a site begins with what was said last, and is not taken for a reader of it', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    makers.makeUser({ id: 'cara', pools: { acme: 'external' } });
    makers.makeMessages('site', makeHistory(100));
  });
  await backEnd.createAccount({ userId: 'ben' });
  const change = { roomId: 'site', addedUserIds: ['cara'] };
  expect(await callAs(backEnd, 'ben', 'changeRoomUsers', change)).toMatchObject({ status: 200 });
  // Cara's card is unread, yet nothing says that she has read up to some point. She starts at m99,
  // the last of 100, though she has read none of them.
  expect(await backEnd.read('roomCard-1n/site@cara')).toMatchObject({ unread: true });
  expect(await backEnd.read('userRooms/site@cara')).not.toHaveProperty('lastReadMessageCreatedAt');
  await signIn('cara');
  await openFromHome(page);
  await expect(message(page, 99)).toBeInViewport();
  await expect.poll(async () => (await backEnd.read('roomCard-1n/site@cara'))?.unread).toBe(false);
});

test('a conversation begins after what one has written oneself, however long that is', async ({
  context,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    makers.makeRoom({ id: 'yard', poolId: 'acme', title: 'Yard', memberIds: ['ben', 'ann'] });
    const text = 'One of many lines\n'.repeat(20);
    // Three messages of Ann's, the first two of 20 lines and the third one line longer. In site
    // Ben's answer follows and is unread; in yard her own come last, so that the view should end
    // on them.
    const own = [text, text, `${text}That is all`].map((text) => ({ senderId: 'ann', text }));
    for (const [roomId, answers] of [
      ['site', [{ senderId: 'ben', text: 'All right' }]],
      ['yard', []],
    ] as const) {
      // makeHistory gives the same ids each time, so the room's id goes in front to keep the two
      // histories apart.
      const history = makeHistory(30).map((message) => ({ ...message, id: `${roomId}-${message.id}` }));
      const made = makers.makeMessages(roomId, history);
      makers.readRoom({ roomId, userIds: ['ann'], message: made.at(-1) });
      // These go on after the 30 messages of the history: Ann's at 30 to 32 and, in site, the
      // answer at 33.
      const since = [...own, ...answers].map((message, at) => ({ ...message, createdAt: timeOf(30 + at) }));
      makers.makeMessages(roomId, since);
    }
  });
  await signIn('ann');
  await openRoom(page);
  await expect(notRead(page)).toBeInViewport();
  await expect(page.getByText('All right')).toBeInViewport();
  await openRoom(page, 'yard');
  await expect(page.getByText('That is all')).toBeInViewport({ ratio: 1 });
  // Without this the network could go before the conversation is kept on the device, and the
  // second opening would have nothing to show.
  await waitUntilKept(page);
  await context.setOffline(true);
  await openRoom(page, 'yard');
  await expect(page.getByText('That is all')).toBeInViewport({ ratio: 1 });
});

test('a conversation that has been read begins at its end, also where its last message is longer than the view', async ({
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    const text = 'One of many lines\n'.repeat(40);
    const last = { senderId: 'ben', createdAt: timeOf(30), text: `${text}That is all` };
    makers.makeMessages('site', [...makeHistory(30), last]);
    makers.readRoom({ roomId: 'site', userIds: ['ann'] });
  });
  await signIn('ann');
  await openRoom(page);
  const words = page.getByText('That is all');
  await expect(words).toBeInViewport();
  await page.waitForTimeout(500);
  // Being in the viewport isn't enough, as the composer could lie over the words. Their lower
  // edge, y plus height, has to be above the composer's upper edge.
  const [end, composer] = await Promise.all([words.boundingBox(), page.getByRole('textbox').boundingBox()]);
  expect((end?.y ?? 0) + (end?.height ?? 0)).toBeLessThan(composer?.y ?? 0);
});

test('what is new is seen to its end where the view has room for it, and has been read then', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    // The read message has 15 lines and the unread one 17 and a last one, 18 in all. The card
    // turns read without a scroll or a further tap, so the new message has to be shown to its end
    // on opening.
    const [before, after] = [15, 17].map((length) => 'One of many lines\n'.repeat(length));
    const made = makers.makeMessages('site', [
      ...makeHistory(30),
      { senderId: 'ben', createdAt: timeOf(30), text: before },
    ]);
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made.at(-1) });
    makers.makeMessages('site', [{ senderId: 'ben', createdAt: timeOf(31), text: `${after}All right` }]);
  });
  await signIn('ann');
  await openFromHome(page);
  await expect(notRead(page)).toBeInViewport();
  await expect.poll(async () => (await backEnd.read('roomCard-1n/site@ann'))?.unread).toBe(false);
});

test('a conversation begins at the first unread message also where all are long', async ({ make, page, signIn }) => {
  await make((makers) => {
    makeSite(makers);
    const text = 'One of many lines\n'.repeat(17);
    const made = makers.makeMessages(
      'site',
      makeHistory(50).map((message) => ({ ...message, text })),
    );
    // With made[33] read, the 35th message, at index 34, is the first unread one. They share one
    // text, so the Not read line is what tells the place.
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made[33] });
  });
  await signIn('ann');
  await openRoom(page);
  await expect(notRead(page)).toBeInViewport();
});

test('whoever reads without network stays where they are when it returns', async ({
  backEnd,
  context,
  finger,
  make,
  page,
  signIn,
  writeAs,
}) => {
  test.slow();
  await make(makeReadSite(60));
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 59)).toBeInViewport();
  await waitUntilKept(page);
  await context.setOffline(true);
  await openRoom(page);
  await expect(message(page, 59)).toBeInViewport();
  // Three drags of 400 lead from Message 59 back to Message 41, far enough from the end for a jump
  // to be noticed.
  for (let drag = 0; drag < 3; drag += 1) await dragList(finger, 400);
  await expect(message(page, 41)).toBeInViewport();
  // The whole box is kept for comparison. Forty messages are then written while the page is
  // offline and come in after the network returns, and a shift by a single pixel would fail
  // toEqual.
  const place = await message(page, 41).boundingBox();
  for (let number = 0; number < 40; number += 1) await writeAs('ben', 'site', `New ${number}`);
  await context.setOffline(false);
  await page.waitForTimeout(4000);
  expect(await message(page, 41).boundingBox()).toEqual(place);
  await showNewest(page);
  await expect(page.getByText('New 39')).toBeInViewport();
});

test('a short conversation that was opened without network still shows its newest message whole when it returns', async ({
  context,
  make,
  page,
  signIn,
}) => {
  test.slow();
  await make(makeReadSite(8));
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 7)).toBeInViewport();
  await waitUntilKept(page);
  await context.setOffline(true);
  await openRoom(page);
  await expect(message(page, 7)).toBeInViewport({ ratio: 1 });
  // From then on they are taken to read, and nothing begins anew.
  await page.waitForTimeout(4000);
  await context.setOffline(false);
  // The conversation's beginning takes its place.
  await expect(page.getByTestId('top-messages-loader')).toHaveCount(0);
  await page.waitForTimeout(1000);
  await expect(message(page, 7)).toBeInViewport({ ratio: 1 });
});

test('what one writes amid unread messages is in sight from then on, with and without network', async ({
  context,
  make,
  page,
  signIn,
}) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    makers.makeRoom({ id: 'yard', poolId: 'acme', title: 'Yard', memberIds: ['ben', 'ann'] });
    for (const roomId of ['site', 'yard']) {
      const history = makeHistory(100).map((message) => ({ ...message, id: `${roomId}-${message.id}` }));
      const made = makers.makeMessages(roomId, history);
      makers.readRoom({ roomId, userIds: ['ann'], message: made[20] });
    }
  });
  await signIn('ann');
  // In site the message is written offline and sent when the network returns; in yard it is sent
  // at once. In both cases it goes in behind Message 99, 78 messages below the first unread one,
  // Message 21.
  for (const [roomId, isOffline] of [
    ['site', true],
    ['yard', false],
  ] as const) {
    await openRoom(page, roomId);
    await expect(message(page, 21)).toBeInViewport();
    const text = isOffline ? 'From below' : 'From above';
    // The watch starts before the text is sent, so that no frame after its first showing is
    // missed.
    await watchText(page, text);
    await context.setOffline(isOffline);
    await page.getByRole('textbox').fill(text);
    await page.getByRole('button', { name: 'Send' }).tap();
    // The list of conversations behind may tell of it, too.
    await expect(page.getByText(text).last()).toBeInViewport();
    if (isOffline) await page.waitForTimeout(1500);
    await context.setOffline(false);
    await expect(page.getByText('sent', { exact: true })).toBeInViewport();
    await expect(message(page, 99)).toBeInViewport();
    // Zero also rules out a flicker between the waiting message and the sent one that takes its
    // place.
    expect(await page.evaluate(() => window.framesWithout)).toBe(0);
  }
});

test('nobody passes for a reader of what their own messages have taken them past, and they find it again', async ({
  backEnd,
  context,
  make,
  page,
  signIn,
  writeAs,
}) => {
  test.slow();
  await make(makeReadSite(30));
  await backEnd.createAccount({ userId: 'ben' });
  const isUnread = async () => (await backEnd.read('roomCard-1n/site@ann'))?.unread;
  const write = async (text: string) => {
    await page.getByRole('textbox').fill(text);
    await page.getByRole('button', { name: 'Send' }).tap();
  };
  await signIn('ann');
  await openFromHome(page);
  await expect(message(page, 29)).toBeInViewport();
  await context.setOffline(true);
  // Ann's message waits while 25 of Ben's are written, so it is sent after them and carries her to
  // the end past what she hasn't seen. The card has to stay unread although the newest messages
  // are in view.
  await write('From below');
  for (let number = 0; number < 25; number += 1) await writeAs('ben', 'site', `Above ${number}`);
  await context.setOffline(false);
  await expect(page.getByText('sent', { exact: true })).toBeInViewport();
  await expect(page.getByText('Above 24')).toBeInViewport();
  await page.waitForTimeout(1000);
  expect(await isUnread()).toBe(true);

  await goBack(page);
  await openFromHome(page);
  // Opening anew leads to the first of the 25, not to her own message at the end.
  await expect(page.getByText('Above 0', { exact: true })).toBeInViewport();
  await expect(notRead(page)).toBeInViewport();
  // The same goes for an answer amid what is unread.
  await write('So be it');
  // The list of conversations behind may tell of it, too.
  await expect(page.getByText('So be it').last()).toBeInViewport();
  await page.waitForTimeout(1000);
  expect(await isUnread()).toBe(true);
  await goBack(page);
  await openFromHome(page);
  await expect(notRead(page)).toBeInViewport();
  await showNewest(page);
  await expect.poll(isUnread).toBe(false);
});

test('whoever answers amid unread messages is done with them once they talk on, or have read them upwards', async ({
  backEnd,
  finger,
  make,
  page,
  signIn,
  writeAs,
}) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    const made = makers.makeMessages('site', makeHistory(60));
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made[29] });
  });
  await backEnd.createAccount({ userId: 'ben' });
  const isUnread = async () => (await backEnd.read('roomCard-1n/site@ann'))?.unread;
  const answer = async (text: string) => {
    await page.getByRole('textbox').fill(text);
    await page.getByRole('button', { name: 'Send' }).tap();
    await expect(page.getByText(text).last()).toBeInViewport();
    // Leaves time for a change of the card, which some checks after an answer read once and don't
    // poll.
    await page.waitForTimeout(1000);
  };
  await signIn('ann');
  await openFromHome(page);
  await expect(message(page, 30)).toBeInViewport();
  await answer('I have it');
  await answer('In the van');
  // Two answers in a row change nothing, and neither does seeing Ben's reply. It takes the answer
  // after that reply, On my way, to count as talking on and make the conversation read.
  expect(await isUnread()).toBe(true);
  await writeAs('ben', 'site', 'Bring it along');
  await expect(page.getByText('Bring it along')).toBeInViewport();
  await page.waitForTimeout(1000);
  expect(await isUnread()).toBe(true);
  await answer('On my way');
  await expect.poll(isUnread).toBe(false);

  await goBack(page);
  for (let number = 0; number < 14; number += 1) await writeAs('ben', 'site', `Later ${number}`);
  await openFromHome(page);
  await expect(page.getByText('Later 0', { exact: true })).toBeInViewport();
  await answer('Fine');
  expect(await isUnread()).toBe(true);
  // The second way to be done: after the answer has taken her to the end, she goes up through the
  // 14 messages until Later 0 is in view.
  for (let drag = 0; drag < 3; drag += 1) {
    await dragList(finger, 400);
    // A busy machine notices late that the view stands still. What only flits past isn't seen.
    await page.waitForTimeout(2000);
  }
  await expect(page.getByText('Later 0', { exact: true })).toBeInViewport();
  await expect.poll(isUnread).toBe(false);
});

test('whoever went past unread messages to write comes back to that, or to the first that has come since', async ({
  backEnd,
  make,
  page,
  signIn,
  writeAs,
}) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    makers.makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags' });
    makers.makeRoom({ id: 'yard', poolId: 'acme', title: 'Yard', memberIds: ['ben', 'ann'] });
    const made = makers.makeMessages('yard', makeHistory(60));
    makers.readRoom({ roomId: 'yard', userIds: ['ann'], message: made[19] });
  });
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page, 'yard');
  await expect(message(page, 20)).toBeInViewport();
  await page.getByRole('textbox').fill('I have it');
  await page.getByRole('button', { name: 'Send' }).tap();
  await expect(page.getByText('I have it')).toBeInViewport();

  // Writing a report leaves the conversation and adds a message to it. On return that message is
  // in view, not Message 20, where reading had stopped.
  await page.getByRole('button', { name: 'Create a new report' }).tap();
  await page.getByRole('button', { name: 'Snags' }).tap();
  await page.getByRole('textbox', { name: 'Title' }).fill('Loose bolt');
  // The conversation hears of it while it's out of sight.
  await page.waitForTimeout(2000);
  await page.getByRole('button', { name: 'Back' }).last().tap();
  await page.waitForTimeout(1000);
  await expect(page.getByText('Snags: "Loose bolt"')).toBeInViewport();

  // What comes while she is away has precedence over the place she wrote at: Later 0 is shown, and
  // Later 13 lies outside the view.
  await putAway(page, true);
  for (let number = 0; number < 14; number += 1) await writeAs('ben', 'yard', `Later ${number}`);
  await expect(page.getByText('Later 0', { exact: true })).toBeAttached();
  await putAway(page, false);
  await expect(page.getByText('Later 0', { exact: true })).toBeInViewport();
  await expect(page.getByText('Later 13')).not.toBeInViewport();
});

test('a notification leads back to the first unread message, also after one that is longer than the view', async ({
  backEnd,
  make,
  page,
  signIn,
  writeAs,
}) => {
  await make((makers) => {
    makeSite(makers);
    // At 60 lines this one doesn't fit the view. Going to the newest marks the conversation read,
    // so that Later 0 becomes the first unread one afterwards.
    const long = { senderId: 'ben', createdAt: timeOf(30), text: 'One of many lines\n'.repeat(60) };
    const made = makers.makeMessages('site', [...makeHistory(30), long]);
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made[20] });
  });
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 21)).toBeInViewport();
  await showNewest(page);
  await expect.poll(async () => (await backEnd.read('roomCard-1n/site@ann'))?.unread).toBe(false);

  await putAway(page, true);
  for (let number = 0; number < 12; number += 1) await writeAs('ben', 'site', `Later ${number}`);
  // All of them are there before anybody looks.
  await page.waitForTimeout(1500);
  await putAway(page, false);
  await clickNotification(page, 'site');
  await page.waitForTimeout(1000);
  await expect(notRead(page)).toBeInViewport();
  await expect(page.getByText('Later 0', { exact: true })).toBeInViewport();
});

test('nothing takes one away from what one has just written', async ({ context, make, page, signIn }) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    // The answer quotes m5 of 150, so far up that it has to be fetched. With 1500 ms of latency
    // the fetch is still under way when Ann writes.
    const answer = { id: 'answer', senderId: 'ben', createdAt: timeOf(150), answerTo: 'm5', text: 'As I said' };
    makers.makeMessages('site', [...makeHistory(150), answer]);
    makers.readRoom({ roomId: 'site', userIds: ['ann'] });
  });
  await signIn('ann');
  await openRoom(page);
  const write = async (text: string) => {
    await page.getByRole('textbox').fill(text);
    await page.getByRole('button', { name: 'Send' }).tap();
    // A moment later on a busy machine. What takes the place of the sent text sooner would go with it.
    await expect(page.getByRole('textbox')).toHaveValue('');
  };
  const session = await context.newCDPSession(page);
  // A throughput of -1 sets no limit, so just the latency slows things.
  const network = { offline: false, latency: 1500, downloadThroughput: -1, uploadThroughput: -1 };
  await session.send('Network.emulateNetworkConditions', network);
  await page.getByRole('button', { name: 'See message' }).tap();
  await write('Rather this');
  // The quoted message arrives in the meantime.
  await page.waitForTimeout(7000);
  await expect(page.getByText('Rather this')).toBeInViewport();

  // The spread keeps the throughputs and swaps the rest. The 14 messages pile up offline and leave
  // after the next call, whose offline is false again from network.
  await session.send('Network.emulateNetworkConditions', { ...network, latency: 0, offline: true });
  for (let number = 0; number < 14; number += 1) await write(`From below ${number}`);
  await session.send('Network.emulateNetworkConditions', { ...network, latency: 0 });
  await expect(page.getByText('sent', { exact: true })).toBeInViewport();
  await page.waitForTimeout(1500);
  await expect(page.getByText('From below 13')).toBeInViewport();
});

test('whoever writes in a fast exchange stays at its end, however much comes in at once', async ({
  backEnd,
  context,
  make,
  page,
  signIn,
  writeAs,
}) => {
  test.slow();
  await make(makeReadSite(30));
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 29)).toBeInViewport();
  const session = await context.newCDPSession(page);
  const network = { offline: false, latency: 1000, downloadThroughput: -1, uploadThroughput: -1 };
  await session.send('Network.emulateNetworkConditions', network);
  // With a second of latency, Ben's twenty messages can still be on their way when Ann sends hers.
  // The view must end on her message, not at the first of his.
  for (let number = 0; number < 20; number += 1) await writeAs('ben', 'site', `Quick ${number}`);
  await page.getByRole('textbox').fill('Wait for me');
  await page.getByRole('button', { name: 'Send' }).tap();
  await expect(page.getByText('sent', { exact: true })).toBeInViewport();
  await page.waitForTimeout(1500);
  await expect(page.getByText('Wait for me')).toBeInViewport();
});

test('whoever is shown the first of what comes sees that more stands just below', async ({
  backEnd,
  make,
  page,
  signIn,
  writeAs,
}) => {
  await make(makeReadSite(30));
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 29)).toBeInViewport();
  // A and B become texts of 13 lines, A0 to A12 and B0 to B12. With First and the last message
  // that makes 28 lines, too many for the view. Sending them through Promise.all lets them come
  // nearly at once.
  const long = ['A', 'B'].map((name) => Array.from({ length: 13 }, (_, line) => `${name}${line}`).join('\n'));
  await Promise.all(['First', ...long, 'Done for today'].map((content) => writeAs('ben', 'site', content)));
  await expect(notRead(page)).toBeInViewport();
  await expect(page.getByText('Done for today')).not.toBeInViewport();
  await showNewest(page);
  await expect(page.getByText('Done for today')).toBeInViewport();
});

test('a quoted message a few rows up is one tap away, and all are read out in their order', async ({
  make,
  page,
  signIn,
}) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    const answer = { id: 'answer', senderId: 'ben', createdAt: timeOf(60), answerTo: 'm45', text: 'As I said' };
    makers.makeMessages('site', [...makeHistory(60), answer]);
    makers.readRoom({ roomId: 'site', userIds: ['ann'] });
  });
  await signIn('ann');
  await openRoom(page);
  await page.getByRole('button', { name: 'See message' }).tap();
  // The neighbour just above the quoted m45 is looked for, since words of m45 may also stand in
  // the quote.
  await expect(message(page, 44)).toBeInViewport();
  const readNumbers = async () => {
    const texts = await page.getByText(/^Message \d+$/).allTextContents();
    return texts.map((text) => Number(text.slice('Message '.length)));
  };
  // The texts come in document order, which is the order in which a screen reader takes them.
  // Every number has to exceed the one before it; the first is compared with -1, so that Message 0
  // passes. A row drawn twice would fail.
  await expect
    .poll(async () => (await readNumbers()).every((number, at, all) => number > (all[at - 1] ?? -1)))
    .toBe(true);
});

test('a quoted message is one tap away from the moment on in which its answer shows', async ({
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    const answer = { id: 'answer', senderId: 'ben', createdAt: timeOf(60), answerTo: 'm45', text: 'As I said' };
    makers.makeMessages('site', [...makeHistory(60), answer]);
    makers.readRoom({ roomId: 'site', userIds: ['ann'] });
  });
  await signIn('ann');
  // Started but not awaited before the conversation opens: the function runs in the page again and
  // again until the button exists, and clicks it in the same step. A locator's tap would first
  // wait until the button stands still, which is too late for this test.
  const tapAtOnce = page.waitForFunction(() => {
    const button = document.querySelector<HTMLElement>('[aria-label="See message"]');
    button?.click();
    return button !== null;
  });
  await openFromHome(page);
  await tapAtOnce;
  await expect(message(page, 44)).toBeInViewport();
});

test('whoever begins to write as a conversation opens stays where they are when a colleague does too', async ({
  backEnd,
  make,
  page,
  signIn,
  writeAs,
}) => {
  await make((makers) => {
    makeSite(makers);
    const made = makers.makeMessages('site', makeHistory(60));
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made[39] });
  });
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openFromHome(page);
  await expect(message(page, 40)).toBeInViewport();
  // As when the keyboard opens.
  await page.setViewportSize({ width: 390, height: 544 });
  // The list keeps its lower rows, so Message 40 slides out of view and Message 44 serves as the
  // mark.
  await expect(message(page, 40)).not.toBeInViewport();
  // The screen may still be sliding in from the side.
  const readHeight = async () => (await message(page, 44).boundingBox())?.y;
  const height = await readHeight();
  await writeAs('ben', 'site', 'Meanwhile');
  await page.waitForTimeout(1000);
  expect(await readHeight()).toBe(height);
});

test.describe('at a computer', () => {
  // In Playwright tap throws on a page without touch, so these tests click the room's card
  // themselves and don't use openFromHome, goBack or showNewest.
  test.use({ hasTouch: false, isMobile: false });

  test('whoever scrolls by keys as a conversation opens is not put back, and gets to its beginning', async ({
    backEnd,
    make,
    page,
    signIn,
    writeAs,
  }) => {
    test.slow();
    await make((makers) => {
      makeSite(makers);
      const made = makers.makeMessages('site', makeHistory(100));
      makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made[60] });
    });
    await backEnd.createAccount({ userId: 'ben' });
    await signIn('ann');
    await page.getByTestId('ide2e-room-card-title').click();
    await expect(message(page, 61)).toBeInViewport();
    // The click puts the conversation in reach of the keys that follow.
    await notRead(page).click();
    // A busy machine may still be drawing the conversation when the first one is pressed.
    await expect(async () => {
      await page.keyboard.press('PageUp');
      // The short timeout lets the next press follow soon when this one had no effect.
      await expect(message(page, 61)).not.toBeInViewport({ timeout: 500 });
    }).toPass();
    await writeAs('ben', 'site', 'Meanwhile');
    await page.waitForTimeout(500);
    await expect(message(page, 61)).not.toBeInViewport();
    await expect(async () => {
      await page.keyboard.press('PageUp');
      await expect(message(page, 0)).toBeInViewport({ timeout: 200 });
    }).toPass();
  });

  test('what comes while nobody sits there stays unread until it is read on the phone, or somebody is back', async ({
    backEnd,
    make,
    page,
    signIn,
    writeAs,
  }) => {
    test.slow();
    await make((makers) => {
      makeSite(makers);
      const made = makers.makeMessages('site', makeHistory(20));
      makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made.at(-1) });
    });
    await backEnd.createAccount({ userId: 'ben' });
    const isUnread = async () => (await backEnd.read('roomCard-1n/site@ann'))?.unread;
    // Has to come before signIn, so that the app's timers and clock are under control from its
    // start. From here on a minute without input passes in a moment.
    await page.clock.install();
    await signIn('ann');
    await page.getByTestId('ide2e-room-card-title').click();
    await expect(message(page, 19)).toBeInViewport();
    await writeAs('ben', 'site', 'Are you there?');
    await expect(page.getByText('Are you there?')).toBeInViewport();
    await expect.poll(isUnread).toBe(false);

    await page.clock.fastForward(60_000);
    // A minute without input counts as nobody there. Messages are shown all the same but stay
    // unread, until the call below reads them for Ann as her phone would. Each round starts from a
    // read conversation, so the next message has to make it unread anew.
    for (let number = 0; number < 12; number += 1) {
      await writeAs('ben', 'site', `The lorry comes ${number}`);
      await expect(page.getByText(`The lorry comes ${number}`, { exact: true })).toBeInViewport();
      expect(await isUnread()).toBe(true);
      const { lastMessageInfo } = (await backEnd.read('roomCard-1n/site@ann')) ?? {};
      const { id: messageId } = lastMessageInfo as { id: string };
      await callAs(backEnd, 'ann', 'acknowledgeReading', { roomId: 'site', messageId });
      await page.clock.fastForward(5000);
    }
    // The computer hears of the last one a moment later.
    await page.waitForTimeout(1000);
    await page.mouse.move(200, 300);
    await expect(notRead(page)).toHaveCount(0);
    await expect(page.getByText('The lorry comes 11')).toBeInViewport();

    // Kept for later on the phone. Nothing new has been seen by whoever only comes back.
    await page.clock.fastForward(60_000);
    await callAs(backEnd, 'ann', 'markRoomAsUnread', { roomId: 'site' });
    // Another height than before, 400 after 300, so that the pointer really moves.
    await page.mouse.move(200, 400);
    await page.waitForTimeout(1000);
    expect(await isUnread()).toBe(true);

    await page.clock.fastForward(60_000);
    // This time nothing is read elsewhere, so the view stays at the first of the 15 instead of
    // following the newest.
    for (let number = 0; number < 15; number += 1) {
      await writeAs('ben', 'site', `The lorry waits ${number}`);
      await page.clock.fastForward(5000);
    }
    await expect(notRead(page)).toBeInViewport();
    await expect(page.getByText('The lorry waits 0')).toBeInViewport();
    expect(await isUnread()).toBe(true);

    await page.mouse.move(200, 300);
    // A busy machine may still be leading them to the first of these when they have begun to scroll.
    await expect(async () => {
      // Coming back isn't enough to read what lies below the view: it takes scrolling to the end.
      await page.mouse.wheel(0, 5000);
      expect(await isUnread()).toBe(false);
    }).toPass();
  });

  test('whoever only reads for long is not moved when they touch the mouse, and needs none to read in a tab that was behind', async ({
    backEnd,
    make,
    page,
    signIn,
    writeAs,
  }) => {
    test.slow();
    await make((makers) => {
      makeSite(makers);
      const made = makers.makeMessages('site', makeHistory(60));
      makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made[30] });
    });
    await backEnd.createAccount({ userId: 'ben' });
    const isUnread = async () => (await backEnd.read('roomCard-1n/site@ann'))?.unread;
    // Measures the words before and after the pointer moves, with a second to settle on each side.
    // A scroll set off by the movement would change the box.
    const staysUnderMouse = async (words: Locator, y: number) => {
      await expect(words).toBeInViewport();
      await page.waitForTimeout(1000);
      const place = await words.boundingBox();
      await page.mouse.move(200, y);
      await page.waitForTimeout(1000);
      expect(await words.boundingBox()).toEqual(place);
    };
    await page.clock.install();
    await signIn('ann');
    await page.getByTestId('ide2e-room-card-title').click();
    await expect(message(page, 32)).toBeInViewport();
    await page.waitForTimeout(1000);
    await page.clock.fastForward(60_000);
    await staysUnderMouse(message(page, 32), 300);

    await page.getByRole('button', { name: 'See last message' }).click();
    await expect.poll(isUnread).toBe(false);
    // After this minute Quietly comes in with nobody there, and the movement of the mouse is what
    // makes it read.
    await page.clock.fastForward(60_000);
    await writeAs('ben', 'site', 'Quietly');
    await staysUnderMouse(page.getByText('Quietly'), 400);
    await expect.poll(isUnread).toBe(false);

    await putAway(page, true);
    await page.clock.fastForward(60_000);
    await writeAs('ben', 'site', 'Behind');
    await expect(page.getByText('Behind')).toBeAttached();
    expect(await isUnread()).toBe(true);
    // Coming back to the front counts as a sign of somebody, though a minute has passed and the
    // mouse hasn't moved since.
    await putAway(page, false);
    await expect.poll(isUnread).toBe(false);
  });
});
