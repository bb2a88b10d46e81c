/*
 * Tests how text messages are written, kept and sent while the network fails, the app restarts or
 * somebody else signs in. Before each test a room with one question by Ben is made, and Ann and
 * Ben get accounts. The fixture openPhone gives each person a separate browser context and signs
 * them in through enter. A phone opened at the address of network can be cut off, while one opened
 * at the back end's own address shows what has really arrived.
 */
import type { Page } from '@playwright/test';
import { type Network, startNetwork } from '../testing/network';
import { test as base, expect } from './support/app';
import { choose } from './support/messageMenu';
import { giveWay, waitForSignIn, waitForStart, waitUntilKept, waitUntilStored } from './support/page';

type Fixtures = {
  /** A way to the back end that fails on command. */
  network: Network;
  /** Opens the room as this person, at the address by which the phone reaches the back end. */
  enter(page: Page, userId: string, url?: string): Promise<void>;
  /** A phone of somebody's own, with the room open. Its screen has place for the given number of short messages. */
  openPhone(userId: string, rows?: number, url?: string): Promise<Page>;
};

const test = base.extend<Fixtures>({
  network: async ({ backEnd }, use) => {
    // Runs only for tests that use this fixture, directly or through another one. What follows use
    // happens when the test is over.
    const network = await startNetwork(backEnd.url);
    await use(network);
    await network.stop();
  },
  enter: ({ backEnd }, use) =>
    use(async (page, userId, url = backEnd.url) => {
      // Has to be read before goto changes the address. A new page is at about:blank, while any
      // other has already shown the app to somebody, and goes through giveWay before the sign-in.
      const isUsed = page.url() !== 'about:blank';
      await page.goto(`${url}/auth?token=${await backEnd.customToken(userId)}`);
      if (isUsed) await giveWay(page);
      await waitForSignIn(page, userId);
      await openRoom(page, url);
    }),
  openPhone: ({ browser, enter }, use) =>
    use(async (userId, rows = 8, url?) => {
      // Eight rows give a height of 1040 pixels, twenty give 2000. Tests that compare places on
      // screen ask for as many rows as they write messages.
      const viewport = { width: 390, height: 400 + rows * 80 };
      // A context has its own storage and its own session, so two people don't share anything on
      // the device.
      const context = await browser.newContext({ viewport, hasTouch: true, permissions: ['notifications'] });
      const page = await context.newPage();
      await enter(page, userId, url);
      return page;
    }),
});

/**
 * Loads the page anew, so tests also use it as a restart of the app.
 */
async function openRoom(page: Page, url: string): Promise<void> {
  await page.goto(`${url}/conversations/site`);
  await waitForStart(page);
}

/**
 * Exact, since "Message 1" would otherwise match "Message 10", too.
 */
const message = (page: Page, text: string) => page.getByText(text, { exact: true });
const field = (page: Page) => page.locator('#room-text-message-input');
/**
 * Messages that wait to be sent have one each, so the count tells how many are still on the phone.
 */
const clocks = (page: Page) => page.locator('#message-sending-indicator');

async function write(page: Page, text: string): Promise<void> {
  await field(page).fill(text);
  await page.getByRole('button', { name: 'Send', exact: true }).tap();
  // An empty field shows that the app has taken the text over, not that the back end has it.
  await expect(field(page)).toHaveValue('');
}

test.beforeEach(async ({ backEnd, make }) => {
  await make(({ makeMessages, makePool, makeRoom, makeUser }) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    makeUser({ id: 'ann', firstName: 'Ann', lastName: 'Baker', pools: { acme: 'standard' } });
    makeUser({ id: 'ben', firstName: 'Ben', lastName: 'Carter', pools: { acme: 'owner' } });
    makeUser({ id: 'zoe', firstName: 'Zoë', lastName: 'Martin', pools: { acme: 'standard' } });
    makeRoom({ id: 'site', poolId: 'acme', title: 'Riverside', memberIds: ['ann', 'ben', 'zoe'] });
    makeMessages('site', [{ id: 'question', senderId: 'ben', createdAt: new Date(), text: 'Is the wall dry?' }]);
  });
  // Zoë is only mentioned and never signs in, so she needs no account.
  for (const userId of ['ann', 'ben']) await backEnd.createAccount({ userId });
});

test('two people mention and answer each other', async ({ openPhone }) => {
  const anns = await openPhone('ann');
  const bens = await openPhone('ben');
  await field(anns).tap();
  await anns.keyboard.type('Ask @');
  await expect(anns.getByRole('button', { name: 'everyone' })).toBeVisible();
  // Without a key press for each letter, as phones write.
  await anns.keyboard.insertText('zoe');
  await expect(anns.getByRole('button', { name: 'everyone' })).toBeHidden();
  // Fast fingers write on before the phone has a moment for anything else.
  await anns.getByRole('button', { name: 'Zoë Martin' }).evaluate(async (name: HTMLElement) => {
    name.click();
    // Lets promises go on for a moment, but no timer and no frame gets its turn before the next
    // letters arrive.
    await Promise.resolve();
    document.execCommand('insertText', false, 'about ');
  });
  await anns.keyboard.type('it.\nNot me.');
  await expect(field(anns)).toHaveValue('Ask @Zoë Martin about it.\nNot me.');
  await choose(anns, message(anns, 'Is the wall dry?'), 'Answer');
  await field(anns).tap();
  await expect(anns.getByText('Answer to Ben Carter')).toBeVisible();
  await anns.getByRole('button', { name: 'Send', exact: true }).tap();
  await expect(anns.getByText('Answer to Ben Carter')).toBeHidden();
  await expect(field(anns)).toBeFocused();

  // Playwright treats a line break in the page's text as a space when it compares.
  await expect(message(bens, 'Ask @Zoë Martin about it. Not me.')).toBeVisible();
  // Once as the question itself, and once as the quote in the answer.
  await expect(message(bens, 'Is the wall dry?')).toHaveCount(2);
  await write(bens, 'A'.repeat(10_000));
  // The last character is half of a surrogate pair, which UTF-8 can't carry, so the replacement
  // character arrives in its place. The tags have to be shown as plain text.
  await write(bens, '<b>Thanks</b> 👷🏽\ud83d');
  // She is still at the beginning of the long one.
  await anns.getByRole('button', { name: 'See last message' }).tap();
  await expect(message(anns, '<b>Thanks</b> 👷🏽\ufffd')).toBeVisible();
  await expect(clocks(bens)).toHaveCount(0);
});

test('what is written in a basement waits, outlives the app, and leaves in order', async ({ network, openPhone }) => {
  const texts = Array.from({ length: 20 }, (_, index) => `Message ${index + 1}`);
  const bens = await openPhone('ben', texts.length);
  const anns = await openPhone('ann', texts.length, network.url);
  await expect(message(anns, 'Is the wall dry?')).toBeVisible();
  await waitUntilKept(anns);

  network.cut();
  for (const text of texts) await write(anns, text);
  await expect(clocks(anns)).toHaveCount(texts.length);
  // A page of the same context shares its storage but not its memory, so only messages that were
  // stored can show up in it.
  const reopened = await anns.context().newPage();
  await anns.close();
  await openRoom(reopened, network.url);
  await expect(clocks(reopened)).toHaveCount(texts.length);

  // The phone can't know that this message has arrived, and sends it again. If that made a second
  // copy, the comparison of all texts at the end would fail.
  network.loseNextAnswer('addTextMessage');
  network.restore();
  // The phone notices it after some seconds, and rests after the lost answer.
  await expect(message(bens, 'Message 20')).toBeVisible({ timeout: 30_000 });
  await expect(clocks(reopened)).toHaveCount(0);
  await expect(message(reopened, 'Is the wall dry?')).toBeVisible();
  for (const page of [bens, reopened]) {
    // Sorts by place on screen, as the order of the elements in the document need not be the same.
    const places = await page
      .getByText(/^Message \d+$/)
      .evaluateAll((elements) =>
        elements.map((element) => ({ text: element.textContent, top: element.getBoundingClientRect().top })),
      );
    expect(places.sort((one, other) => one.top - other.top).map(({ text }) => text)).toEqual(texts);
  }
});

test('what waits in a silent network leaves soon after it, also from a restarted app', async ({
  network,
  openPhone,
}) => {
  const bens = await openPhone('ben');
  const anns = await openPhone('ann', 8, network.url);
  await expect(message(anns, 'Is the wall dry?')).toBeVisible();
  await waitUntilKept(anns);

  // In a silence requests stay open without an answer, so the app gets no error that would tell it
  // to try again.
  network.fallSilent();
  await write(anns, 'Not yet');
  await expect(clocks(anns)).toHaveCount(1);
  const reopened = await anns.context().newPage();
  await anns.close();
  // By then the start has asked for more than a browser has connections.
  const isBusy = reopened.waitForRequest('**/outside/events');
  await openRoom(reopened, network.url);
  await isBusy;

  network.restore();
  // Fails if the app waits much longer before it tries again.
  await expect(message(bens, 'Not yet')).toBeVisible({ timeout: 15_000 });
  await expect(clocks(reopened)).toHaveCount(0);
});

test('a message leaves while questions that a silent network lost still hold every connection of the page', async ({
  network,
  openPhone,
}) => {
  const bens = await openPhone('ben');
  const anns = await openPhone('ann', 8, network.url);
  await expect(message(anns, 'Is the wall dry?')).toBeVisible();
  network.fallSilent();
  await anns.evaluate(() => {
    // Browsers open at most six connections to a host over HTTP/1.1, so these use them up. The
    // differing addresses keep the requests apart. Nobody awaits them, or evaluate would hang.
    for (let n = 0; n < 6; n++) void fetch(`/lost?${n}`);
  });
  network.restore();
  await write(anns, 'It is dry');
  await expect(message(bens, 'It is dry')).toBeVisible();
});

test('a message that was refused says so, and can be sent again', async ({ openPhone }) => {
  const anns = await openPhone('ann');
  const bens = await openPhone('ben');
  const refusal = { status: 400, json: { error: { message: 'refused', details: {} } } };
  // Refuses one request only, so "Second" and the later retry get through.
  await anns.route('**/*addTextMessage', (route) => route.fulfill(refusal), { times: 1 });
  await write(anns, 'First');
  await expect(anns.getByRole('button', { name: 'Retry' })).toBeVisible();
  await write(anns, 'Second');
  // A refused message must not hold up the ones written after it.
  await expect(message(bens, 'Second')).toBeVisible();
  await expect(message(bens, 'First')).toBeHidden();

  // Closes the first offer to retry, to check that the mark on the message leads to it again.
  await anns.getByRole('button', { name: 'Close', exact: true }).tap();
  await anns.getByText('⚠️ Message not sent').tap();
  await anns.getByRole('button', { name: 'Retry' }).tap();
  await expect(message(bens, 'First')).toBeVisible();
  await expect(anns.getByRole('button', { name: 'Retry' })).toBeHidden();
});

test('whoever signs in next on a phone neither sees nor sends what waits there', async ({ enter, openPhone }) => {
  const phone = await openPhone('ann');
  let triesForAnn = 0;
  await phone.route('**/*addTextMessage', (route) => {
    // Only requests with Ann's text are counted and aborted, so Ben's go through on the same
    // phone.
    if (!route.request().postData()?.includes('By Ann')) return route.continue();
    triesForAnn++;
    return route.abort();
  });
  await write(phone, 'By Ann');
  await expect(clocks(phone)).toHaveCount(1);

  await enter(phone, 'ben');
  // Tries made until Ben had signed in don't count, only those made in his session.
  triesForAnn = 0;
  await write(phone, 'By Ben');
  await expect(phone.getByText('sent', { exact: true })).toBeVisible();
  await expect(message(phone, 'By Ann')).toHaveCount(0);
  expect(triesForAnn).toBe(0);
  // From here on Ann's message can leave, as soon as she is back.
  await phone.unroute('**/*addTextMessage');

  await enter(phone, 'ann');
  // While the conversation slides in, the list under it shows its last words, too.
  await expect(message(phone, 'By Ann')).toHaveCount(1);
  await expect(clocks(phone)).toHaveCount(0);
  await expect(message(phone, 'By Ben')).toHaveCount(1);
});

test('half-written text is there again after a restart, and only for the one who wrote it', async ({
  enter,
  openPhone,
  backEnd,
}) => {
  const phone = await openPhone('ann');
  await field(phone).tap();
  await phone.keyboard.type('Ask @zoe');
  await phone.getByRole('button', { name: 'Zoë Martin' }).tap();
  await phone.keyboard.type('for the');
  await expect(phone.getByRole('textbox', { name: 'Message' })).toHaveValue('Ask @Zoë Martin for the');
  // A restart right after typing could come before the text is stored.
  await waitUntilStored(phone, 'for the');

  await openRoom(phone, backEnd.url);
  await expect(field(phone)).toHaveValue('Ask @Zoë Martin for the');
  await enter(phone, 'ben');
  await expect(field(phone)).toHaveValue('');
  await enter(phone, 'ann');
  await expect(field(phone)).toHaveValue('Ask @Zoë Martin for the');
  await phone.getByRole('button', { name: 'Send', exact: true }).tap();
  await expect(message(phone, 'Ask @Zoë Martin for the')).toBeVisible();
  // Waits until the text is gone from the storage, so that the restart shows whether a sent draft
  // stays away.
  await waitUntilStored(phone, 'for the', false);
  await openRoom(phone, backEnd.url);
  await expect(message(phone, 'Ask @Zoë Martin for the')).toBeVisible();
  await expect(field(phone)).toHaveValue('');
});
