/*
 * Tests the page of a conversation: where it opens, how it grows while one reads, what others'
 * actions change in it, and what remains of it without a network. Most tests make a history whose
 * messages are numbered from 0, so that message can find one by its number and tests can compare
 * its place before and after an event. Where the network goes away, they first wait until the
 * phone has stored what it needs, since cutting it earlier would test something else. The helpers
 * at the top hold back the app's requests for live documents and measure movement frame by frame.
 */
import type { Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import { expect, test } from './support/app';
import { choose } from './support/messageMenu';
import { button, clickNotification, field, waitUntilKept, waitUntilStored } from './support/page';
import { drawPhoto, sendPhotos } from './support/photos';
import { dragList, makeHistory, makeReadSite, makeSite, message, openRoom, textOf, timeOf } from './support/site';

async function isInView(page: Page, selector: string): Promise<boolean> {
  // An element that isn't rendered has no box. It gets -1 and counts as out of view. Only the top
  // edge is looked at.
  const { y = -1 } = (await page.locator(selector).boundingBox()) ?? {};
  return y > 0 && y < (page.viewportSize()?.height ?? 0);
}

/** What the app asks for live documents leaves only when the returned function is called. */
async function holdQuestions(page: Page): Promise<() => void> {
  // The promise runs its function at once, so by the time of the return this has been replaced by
  // resolve.
  let letGo = () => {};
  const isOver = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  await page.route('**/Listen/channel?*', async (route) => {
    // Only what the app sends is held. The GET requests, through which answers stream in, go on.
    // Once let go, the promise stays resolved, and later questions pass without delay.
    if (route.request().method() === 'POST') await isOver;
    await route.continue();
  });
  return letGo;
}

/** Watches the messages: how far one of them moved on screen until there were others beyond them. */
const watchGrowth = (page: Page) =>
  page.evaluate(async () => {
    // Maps the number of each message to its top edge. Only elements without children count, or a
    // wrapper with the same text would be read as well. The number is still a string when it is
    // tested, so "Message 0" isn't lost.
    const readPlaces = () => {
      const places = new Map<number, number>();
      for (const element of document.querySelectorAll('#root *')) {
        const number = element.childElementCount === 0 && /^Message (\d+)$/.exec(element.textContent ?? '')?.[1];
        if (number) places.set(Number(number), element.getBoundingClientRect().top);
      }
      return places;
    };
    const before = readPlaces();
    const isInView = (place = -1) => place > 0 && place < innerHeight;
    let largestMove = 0;
    let framesAfterGrowth = 0;
    // Looks on for 30 frames after the first new message, because a jump may come some frames
    // later than the growth. Frames before it are measured, too. If nothing ever arrives, this
    // runs until the test times out.
    while (framesAfterGrowth < 30) {
      await new Promise(requestAnimationFrame);
      const now = readPlaces();
      for (const [number, place] of before) {
        // Only messages that were in view at the start matter. One that has since vanished from
        // the document counts as an infinite move and fails the test.
        if (isInView(place)) largestMove = Math.max(largestMove, Math.abs((now.get(number) ?? Infinity) - place));
      }
      if ([...now.keys()].some((number) => !before.has(number))) framesAfterGrowth += 1;
    }
    return largestMove;
  });

test('opens where one had stopped reading, and grows at both ends while what one reads stays where it is', async ({
  finger,
  make,
  page,
  signIn,
}) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    const made = makers.makeMessages('site', makeHistory(300));
    // Message 150 is the last one read, so the mark "Not read" belongs between 150 and 151.
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made[150] });
  });
  await signIn('ann');
  await openRoom(page);
  const topOf = async (text: string) => (await page.getByText(text, { exact: true }).boundingBox())?.y ?? 0;
  await expect(page.getByText('Not read')).toBeInViewport();
  expect(await topOf(textOf(150))).toBeLessThan(await topOf('Not read'));
  expect(await topOf('Not read')).toBeLessThan(await topOf(textOf(151)));

  // A finger that moves down by 500 uncovers older messages, and one that moves up uncovers newer
  // ones.
  for (const [distance, loader] of [
    [500, '#top-messages-loader'],
    [-500, '#bottom-messages-loader'],
  ] as const) {
    // One is at the end of what is there before more arrives, however long the finger takes.
    const letGo = await holdQuestions(page);
    while (!(await isInView(page, loader))) await dragList(finger, distance);
    // Begins to watch before the questions leave. Otherwise the first frames of the growth could
    // be missed.
    const move = watchGrowth(page);
    letGo();
    // Not even one pixel is tolerated.
    expect(await move).toBe(0);
  }
});

test('whoever begins to read before the messages themselves have come stays where they are', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    const made = makers.makeMessages('site', makeHistory(60));
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made[20] });
  });
  await signIn('ann');
  await page.getByTestId('ide2e-room-card-title').waitFor();
  // What is unread comes onto the device meanwhile.
  await page.waitForTimeout(2500);
  // Held before the room opens, so that what appears at first can only come from the device.
  const letGo = await holdQuestions(page);
  await page.getByTestId('ide2e-room-card-title').tap();
  await expect(message(page, 21)).toBeInViewport();
  const place = await message(page, 21).boundingBox();
  // Waits until the back end has noted that Ann read on from m20. If the list took its place from
  // that mark again when the messages come, message 21 would move.
  await expect.poll(async () => (await backEnd.read('userRooms/site@ann'))?.lastReadMessageId).not.toBe('m20');
  letGo();
  // Leaves time for a late jump. The comparison would otherwise succeed before the messages have
  // come.
  await page.waitForTimeout(2000);
  expect(await message(page, 21).boundingBox()).toEqual(place);
});

test('a quoted message thousands back is one tap away, and so is the way home', async ({
  context,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    // The answer comes right after message 3099 and quotes message 50. As everything has been
    // read, the room opens at the end, with some 3050 messages between the two.
    makeSite(makers);
    const made = makers.makeMessages('site', [
      ...makeHistory(3100),
      { id: 'answer', senderId: 'ben', createdAt: timeOf(3100), answerTo: 'm50', text: 'As I said in May' },
    ]);
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made.at(-1) });
  });
  await signIn('ann');
  await openRoom(page);
  // What is quoted comes after the messages.
  await expect(page.getByRole('button', { name: 'See message' })).toBeInViewport();
  // The quoted message is too far back to be on the phone, so without a network the jump has to be
  // refused in words.
  await context.setOffline(true);
  await page.getByRole('button', { name: 'See message' }).tap();
  await expect(page.getByText('Action not possible')).toBeVisible();
  await context.setOffline(false);
  await page.getByRole('button', { name: 'See message' }).tap();
  await expect(message(page, 50)).toBeInViewport();
  // The neighbour is checked as well, since the quoted message has to appear among those around
  // it, not alone.
  await expect(message(page, 49)).toBeInViewport();
  await page.getByRole('button', { name: 'See last message' }).tap();
  await expect(page.getByText('As I said in May')).toBeInViewport();
  await expect(page.getByRole('button', { name: 'See last message' })).toBeHidden();
});

test('what one person does, the other sees as it happens', async ({ finger, make, page, signIn, openAs, writeAs }) => {
  await make((makers) => {
    makeSite(makers);
    const made = makers.makeMessages('site', [
      ...makeHistory(40),
      {
        id: 'own',
        senderId: 'ann',
        createdAt: timeOf(40),
        text: 'The wall is dry',
        reactions: { ann: { emoji: '🎉', reactedAt: timeOf(41) } },
      },
    ]);
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made.at(-1) });
    // Ben has read up to message 20, so opening the room is what turns "sent" into "read by
    // everyone" on Ann's phone.
    makers.readRoom({ roomId: 'site', userIds: ['ben'], message: made[20] });
  });
  await signIn('ann');
  await openRoom(page);
  await expect(page.getByText('sent', { exact: true })).toBeInViewport();

  const bens = await openAs('ben');
  await openRoom(bens);
  // What he had written since he last read is behind him.
  await expect(bens.getByText('The wall is dry')).toBeInViewport();
  await expect(page.getByText('read by everyone')).toBeInViewport();
  // Ann has already reacted with the same emoji, so his tap makes it 2.
  await bens.getByRole('button', { name: '🎉' }).tap();
  await expect(page.getByText('🎉 2')).toBeInViewport();

  // Whoever stands at the end follows; whoever reads further up is left in peace.
  await writeAs('ben', 'site', 'Then we paint');
  await expect(page.getByText('Then we paint')).toBeInViewport();
  await dragList(finger, 600);
  const place = await message(page, 35).boundingBox();
  await writeAs('ben', 'site', 'Tomorrow at eight');
  // Once Ben sees his message, the back end has it. Ann's place is then compared with the one from
  // before.
  await expect(bens.getByText('Tomorrow at eight')).toBeInViewport();
  expect(await message(page, 35).boundingBox()).toEqual(place);
  await page.getByRole('button', { name: 'See last message' }).tap();
  await expect(page.getByText('Tomorrow at eight')).toBeInViewport();
});

test('somebody who is taken out of the conversation is told so, also when they are in its folder or see who has read', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    // The list of recipients is opened on a message of Ann's own, so one of them has to be hers.
    const own = { senderId: 'ann', createdAt: timeOf(5), text: 'Here I am' };
    makers.makeMessages('site', [...makeHistory(5), own]);
  });
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 4)).toBeInViewport();
  await page.getByRole('tab', { name: 'Folder' }).tap();
  // Waits until the folder has taken the place of the messages, so that the removal finds her
  // there.
  await expect(message(page, 4)).not.toBeInViewport();
  await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', removedUserIds: ['ann'] });
  await expect(page.getByText("You'll no longer see its messages.")).toBeVisible();
  await expect(page.getByRole('button', { name: 'Menu' })).toBeVisible();
  await expect(message(page, 4)).toBeHidden();

  // Lets her in again, so that the same can be tried from the page that shows who has read.
  await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', addedUserIds: ['ann'] });
  await page.getByTestId('ide2e-room-card-title').tap();
  // The list of conversations, which is still leaving, has the same words behind a name.
  await choose(page, page.getByText('Here I am', { exact: true }), 'Infos');
  // Only Ben is counted, as the author is no recipient of her own message.
  await expect(page.getByText('Sent to (1)')).toBeVisible();
  await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', removedUserIds: ['ann'] });
  await expect(page.getByRole('button', { name: 'Menu' })).toBeInViewport();
  // The phone still keeps it.
  await page.goto('/conversations/site');
  await expect(page.getByText("This conversation no longer exists, or you can't read it")).toBeVisible();
  await expect(message(page, 4)).toBeHidden();
});

test('whoever loses the workspace with the conversation that they are in hears of the workspace', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeReadSite(5)(makers);
    // With a second workspace Ann still belongs somewhere after she has lost the first.
    makers.makePool({ id: 'other' });
  });
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 4)).toBeInViewport();
  const inPools = { other: { role: 'standard', joinedAt: new Date() } };
  // The old fields are spread in, so that only the membership changes. As inPools names just the
  // other workspace, she is out of "acme" before she is taken out of the conversation.
  await backEnd.write('users/ann', { ...(await backEnd.read('users/ann')), inPools });
  await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', removedUserIds: ['ann'] });
  await expect(button(page, 'Menu')).toBeInViewport();
  await expect(page.getByText("You're no longer part of this workspace")).toBeVisible();
});

test('whoever looks at records or documents of a conversation that they are taken out of is led away, and not told that there are none', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make((makers, documents) => {
    makeSite(makers);
    makers.makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags' });
    // Lets the records of this schema appear in the folder of the room.
    documents.collection('roomSchemaVisibilities-projection-41').update('site', { whitelist: ['snags'] });
    makers.makeRecord({ schemaId: 'snags', roomId: 'site', values: { title: 'Crack' } });
    makers.makeDirectory({ roomId: 'site', name: 'Plans' });
  });
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  // Each round ends with Ann at home and let in again, which is where the next one begins.
  for (const list of ['Snags', 'All documents', 'Plans']) {
    await page.getByTestId('ide2e-room-card-title').tap();
    await page.getByRole('tab', { name: 'Folder' }).tap();
    await page.getByText(list, { exact: true }).tap();
    // The members button belongs to the page before. Once it is out of view, the list has come in,
    // and the removal finds her there.
    await expect(button(page, 'Members')).not.toBeInViewport();
    await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', removedUserIds: ['ann'] });
    await expect(button(page, 'Menu')).toBeInViewport();
    await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', addedUserIds: ['ann'] });
  }
});

test('what comes back to its author when they are taken out of a conversation no longer stands there when they are let in again', async ({
  backEnd,
  context,
  make,
  page,
  signIn,
}) => {
  await make(makeReadSite(5));
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 4)).toBeInViewport();
  await waitUntilKept(page);
  await context.setOffline(true);
  await field(page, 'Message').fill('From the basement');
  await button(page, 'Send').tap();
  // The text has to be on the device before Ann is taken out, since the app is to find it there
  // when the network returns.
  await waitUntilStored(page, 'From the basement');
  await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', removedUserIds: ['ann'] });
  await context.setOffline(false);
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('From the basement');
  await question.getByRole('button', { name: 'Close' }).tap();
  // Closing the question also drops the stored message. Ann is let in only after that, or the
  // message could come back from the storage.
  await waitUntilStored(page, 'From the basement', false);
  await expect(button(page, 'Menu')).toBeInViewport();
  await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', addedUserIds: ['ann'] });
  await page.getByTestId('ide2e-room-card-title').tap();
  await expect(message(page, 4)).toBeInViewport();
  await expect(page.getByText('From the basement')).toHaveCount(0);
});

test('a notification leads to what it tells of, also whoever is reading something older there', async ({
  finger,
  make,
  page,
  signIn,
  writeAs,
  backEnd,
}) => {
  await make(makeReadSite(60));
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 59)).toBeInViewport();
  // Goes up far enough that the end is out of view. A reader at the end would follow a new message
  // anyway, and the notification would prove nothing.
  for (let drag = 0; drag < 3; drag += 1) await dragList(finger, 400);
  await writeAs('ben', 'site', 'Come at once');
  await expect(message(page, 59)).not.toBeInViewport();
  await clickNotification(page, 'site');
  await expect(page.getByText('Come at once')).toBeInViewport();
});

test('a hasty second tap on "back" does not open the menu in the same place', async ({
  finger,
  make,
  page,
  signIn,
}) => {
  await make(makeSite);
  await signIn('ann');
  await openRoom(page);
  // Measured beforehand, because the button leaves with the first tap. The second tap then lands
  // on the same point of the home page, where the menu button is.
  const back = await page.getByRole('button', { name: 'Close', exact: true }).boundingBox();
  const point = { x: (back?.x ?? 0) + 10, y: (back?.y ?? 0) + 10 };
  await finger.tap(point);
  await finger.tap(point);
  await expect(page.getByRole('heading', { name: 'Conversations' })).toBeInViewport();
  // Long enough for the menu to come in.
  await page.waitForTimeout(700);
  await expect(page.getByRole('button', { name: 'Disconnect' })).not.toBeInViewport();
  // Shows that the menu does open on a deliberate tap, so its absence before was due to the hasty
  // one.
  await page.getByRole('button', { name: 'Menu' }).tap();
  await expect(page.getByRole('button', { name: 'Disconnect' })).toBeInViewport();
});

test('quick swipes turn the pages of a conversation, and never lead out of it', async ({
  finger,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    makers.makeMessages('site', makeHistory(30));
  });
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 4)).toBeInViewport();
  // Each pair holds where the finger starts and where it ends, from the left edge of the screen.
  const [left, right] = [
    [280, 100],
    [100, 280],
  ] as const;
  // Goes to the folder and back, then to the photos and back. As it ends where it began, the same
  // four can be repeated at once, which makes eight swipes in a row.
  const swipes = [
    [left, 'ConversationFolder'],
    [right, 'ConversationMessenger'],
    [right, 'PhotoTab'],
    [left, 'ConversationMessenger'],
  ] as const;
  for (const [[from, to], name] of [...swipes, ...swipes]) {
    await finger.drag({ x: from, y: 400 }, { x: to, y: 400 }, 48);
    await expect(page.getByRole('tab', { name, selected: true })).toBeVisible();
  }
});

test("a link to a conversation that is gone, or somebody else's, leads home and says why", async ({
  context,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    makers.makeRoom({ id: 'office', poolId: 'acme', title: 'Salaries', memberIds: ['ben'] });
  });
  await signIn('ann');
  await waitUntilKept(page);
  const told = page.getByText("This conversation no longer exists, or you can't read it");
  // The first one exists but has only Ben as a member, the second was never made. Both get the
  // same words.
  for (const roomId of ['office', 'nowhere']) {
    await page.goto(`/conversations/${roomId}`);
    await expect(told).toBeVisible();
    await expect(page.getByRole('button', { name: 'See information' })).toBeHidden();
  }

  // Without network nobody knows.
  await context.setOffline(true);
  await page.goto('/conversations/office');
  await expect(page.getByText('Waiting for network').last()).toBeVisible();
  // A check for something hidden succeeds at once, so the app first gets time to claim wrongly
  // that the conversation is gone.
  await page.waitForTimeout(1500);
  await expect(page.getByRole('button', { name: 'Close' })).toBeVisible();
  await expect(told).toBeHidden();
  await context.setOffline(false);
  await expect(told).toBeVisible();
});

test('a conversation opened for the first time in a basement shows what is written there', async ({
  context,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    makers.makeMessages('site', makeHistory(3));
  });
  await signIn('ann');
  const room = page.getByTestId('ide2e-room-card-title');
  await room.waitFor();
  await waitUntilKept(page);
  await context.setOffline(true);
  // The room is opened for the first time only now, so the phone knows no more of it than what
  // came with the home list.
  await room.tap();
  await expect(page.getByRole('button', { name: 'See information' })).toContainText('Riverside');
  const members = page.getByRole('button', { name: 'Members' });
  // A number that isn't known yet must not be shown as nobody.
  await expect(members).not.toContainText('0');
  await page.getByRole('textbox').fill('From below');
  await page.getByRole('button', { name: 'Send' }).tap();
  await expect(page.getByText('From below')).toBeInViewport();
  await context.setOffline(false);
  // Number 2 is the last of the three messages, which can arrive only now.
  await expect(message(page, 2)).toBeInViewport();
  await expect(page.getByText('sent', { exact: true })).toBeInViewport();
  await expect(members).toContainText('2');
});

test('a conversation that was read before can be read in a basement, also after a restart', async ({
  context,
  finger,
  make,
  page,
  signIn,
}) => {
  await make(makeReadSite(60));
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 59)).toBeInViewport();
  await waitUntilKept(page);
  await context.setOffline(true);
  // Loads the app anew without a network, so everything that follows comes from the device.
  await page.goto('/');
  await openRoom(page);
  await expect(message(page, 59)).toBeInViewport();
  // Ann is reading further up when she writes, and sending has to bring her back to the end.
  await dragList(finger, 400);
  await expect(message(page, 59)).not.toBeInViewport();
  await page.getByRole('textbox').fill('From below');
  await page.getByRole('button', { name: 'Send' }).tap();
  await expect(page.getByText('From below')).toBeInViewport();
  await context.setOffline(false);
  await expect(page.getByText('sent', { exact: true })).toBeInViewport();
  await expect(message(page, 59)).toBeInViewport();
});

test('what came in while the home list was open can be read in a basement, where nothing jumps when the network returns', async ({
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
  const room = page.getByTestId('ide2e-room-card-title');
  await room.waitFor();
  await waitUntilKept(page);
  const readCard = () => backEnd.read('roomCard-1n/site@ann');
  // The home list has the newest one, too.
  const written = (text: string) => page.getByText(text, { exact: true });
  const readPlace = async (text: string) => (await written(text).boundingBox())?.y ?? 0;

  // Takes the id of the newest message from the card in the back end and waits until the phone has
  // stored it. It returns that card, so that the caller can see whether it changes later.
  const waitUntilNewestKept = async () => {
    const card = await readCard();
    const newest = card?.lastMessageInfo as { id: string } | undefined;
    await waitUntilStored(page, String(newest?.id));
    return card;
  };
  // Writes the messages while Ann is on the home list, then cuts the network and opens the room.
  // It must therefore begin on the home list, and it leaves the phone offline in the room.
  const readInBasement = async (day: string, count: number) => {
    for (let number = 1; number <= count; number += 1) {
      await writeAs('ben', 'site', `${day} ${number}.`);
      // The phone goes on from there.
      if (number === 5) await waitUntilNewestKept();
    }
    const card = await waitUntilNewestKept();
    // Keeping messages on the phone must not count as reading them, so the card is still the same.
    expect(await readCard()).toEqual(card);
    await context.setOffline(true);
    await room.tap();
    await expect(page.getByText('Not read')).toBeInViewport();
    // The first unread messages follow the mark. The newest may be far below.
    for (const number of [1, 2, 3]) await expect(written(`${day} ${number}.`)).toBeInViewport();
  };

  // This phone has never shown the conversation.
  await readInBasement('Monday', 3);
  await expect(message(page, 59)).toBeInViewport();
  await page.waitForTimeout(1000);
  const place = await readPlace('Monday 1.');
  await context.setOffline(false);
  // With the network back, the phone reports what Ann has read. That is also the sign that it has
  // caught up.
  await expect.poll(readCard).toMatchObject({ unread: false });
  await page.waitForTimeout(2000);
  // Allows less than two pixels of difference.
  expect(Math.abs((await readPlace('Monday 1.')) - place)).toBeLessThan(2);
  await page.getByRole('button', { name: 'Close', exact: true }).tap();

  // More than the back end gives at once.
  await readInBasement('Tuesday', 40);
  // The first drags lead on into the later messages. If the phone had kept only the start and the
  // end of the forty, a gap would show here.
  for (let drag = 0; drag < 2; drag += 1) await dragList(finger, -400);
  await expect(written('Tuesday 12.')).toBeInViewport();
  await expect(page.getByTestId('missing-messages-loader')).toHaveCount(0);
});

test('photos that came in or left while the home list was open are seen in a basement', async ({
  backEnd,
  context,
  make,
  page,
  signIn,
}) => {
  await make(makeReadSite(5));
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  await waitUntilKept(page);
  await button(page, 'More options').tap();
  const library = page.getByText('Photo & Video Library');
  // The library entry is brought up before the network goes, so that the photo can be chosen
  // offline.
  await library.waitFor();
  await context.setOffline(true);
  const choosing = page.waitForEvent('filechooser');
  await library.tap();
  await (await choosing).setFiles({ name: 'pier.jpg', mimeType: 'image/jpeg', buffer: await drawPhoto() });
  await button(page, 'Send').last().tap();
  const photos = page.getByTestId(/^message-image-img-container/).locator('img');
  await expect(photos).toHaveCount(1);
  await button(page, 'Close').tap();

  // A set of addresses, so a photo that is fetched twice counts once.
  const fetched = new Set<string>();
  page.on('requestfinished', (request) => request.url().includes('/images?') && fetched.add(request.url()));
  await context.setOffline(false);
  // Ann's own photo has left the phone and is fetched from the back end once. The three that Ben
  // sends make it four. She is on the home list all the while.
  await expect.poll(() => fetched.size, { timeout: 20_000 }).toBe(1);
  await sendPhotos(backEnd, 'Monday', 'Tuesday', 'Wednesday');
  await expect.poll(() => fetched.size, { timeout: 20_000 }).toBe(4);
  await context.setOffline(true);
  await page.getByTestId('ide2e-room-card-title').tap();
  await expect(photos).toHaveCount(4);
  const readWidths = () => photos.evaluateAll((all) => all.map((photo) => (photo as HTMLImageElement).naturalWidth));
  // A picture that can't be loaded has a natural width of 0, so this shows that all four files are
  // on the device and not just their messages.
  await expect.poll(readWidths).toEqual([800, 800, 800, 800]);
});

test('without network one reads what a shift has written, and sees where messages are missing', async ({
  context,
  finger,
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    const made = makers.makeMessages('site', makeHistory(300));
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made[30] });
  });
  await signIn('ann');
  // Message 30 was the last one read. Message 170 lies well beyond it, and once it is stored, a
  // long stretch of unread messages is on the phone.
  await waitUntilStored(page, 'm170');
  await waitUntilKept(page);
  await context.setOffline(true);
  await openRoom(page);
  await expect(message(page, 31)).toBeInViewport();
  await button(page, 'See last message').tap();
  await expect(message(page, 299)).toBeInViewport();
  const gap = page.getByTestId('missing-messages-loader');
  // Drags again until the gap comes into view. The short timeout keeps each failed look from
  // costing the usual waiting time.
  await expect(async () => {
    await dragList(finger, 400);
    await expect(gap).toBeInViewport({ timeout: 100 });
  }).toPass();
  // The gap must lie between message 180, which belongs to the stretch after the last one read,
  // and message 270, which belongs to the newest ones.
  const tops = [message(page, 180), gap, message(page, 270)].map(async (each) => (await each.boundingBox())?.y ?? 0);
  const [before = 0, between = 0, after = 0] = await Promise.all(tops);
  expect([before < between, between < after]).toEqual([true, true]);
});

test('who writes in a basement while a colleague deletes the conversation gets their words and photos back', async ({
  backEnd,
  context,
  make,
  page,
  signIn,
}) => {
  await make(makeSite);
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  const field = page.locator('#room-text-message-input');
  await context.setOffline(true);
  await field.fill('The pier has a crack');
  await page.getByRole('button', { name: 'Send', exact: true }).tap();
  // The text now waits to be sent. It is the first of three things that Ann must get back.
  await expect(field).toHaveValue('');
  await button(page, 'More options').tap();
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('Photo & Video Library').tap();
  await (await choosing).setFiles([{ name: 'crack.jpg', mimeType: 'image/jpeg', buffer: await drawPhoto() }]);
  await button(page, 'Send').last().tap();
  // Filling needs exactly one matching field, so this waits until that is the case after the photo
  // has been sent off.
  await expect(field).toHaveCount(1);
  // Never sent, only left in the field. Such a draft has to come back, too.
  await field.fill('It is wet');
  // They may look at something else by the time that the network is back.
  await page.getByRole('button', { name: 'Close', exact: true }).tap();
  await expect(page.getByRole('heading', { name: 'Conversations' })).toBeInViewport();
  // Happens while Ann is offline, so her phone learns of it only together with the refusal of what
  // she wrote.
  await callAs(backEnd, 'ben', 'deleteRoom', { roomId: 'site' });
  await context.setOffline(false);
  const goodbye = page.getByRole('alertdialog');
  for (const text of ['The pier has a crack', 'It is wet', 'Your photos and files']) {
    await expect(goodbye).toContainText(text, { timeout: 30_000 });
  }
  // The app may end before they have read that.
  await waitUntilStored(page, 'hasError');
  // After the restart the same words must come from the storage.
  await page.reload();
  for (const text of ['The pier has a crack', 'It is wet', 'Your photos and files']) {
    await expect(goodbye).toContainText(text, { timeout: 30_000 });
  }
  // Listens before the tap, since the download may begin at once. In this browser sharing ends in
  // a download.
  const saved = page.waitForEvent('download');
  await goodbye.getByRole('button', { name: 'Share' }).tap();
  await saved;
  await expect(goodbye).toHaveCount(0);
  // What was given back leaves the storage only after Ann has taken it.
  await waitUntilStored(page, 'hasError', false);
});
