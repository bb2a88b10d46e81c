/*
 * Opens several tabs of one browser for the same user and checks what they share: news, unsent
 * text, half-made work and changes waiting for the network. Before each test ann and ben get the
 * room they share, and ann is then signed in on the first page. Further pages come from the same
 * browser context, so they share its storage and her session. Where a tab is closed or followed by
 * another one, the test first waits until its work is stored, because that is how it reaches the
 * next tab.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/app';
import { choose } from './support/messageMenu';
import { button, field, kill, liftFinger, waitUntilStored } from './support/page';
import { drawPhoto } from './support/photos';

test.beforeEach(async ({ make, backEnd }) => {
  await make(({ makePool, makeUser, makeRoom }) => {
    makePool({ id: 'acme' });
    // The id doubles as the first name, which is why the answer in a later test is announced as
    // one to "ben".
    for (const id of ['ann', 'ben']) makeUser({ id, firstName: id, pools: { acme: 'standard' } });
    makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben'], title: 'Bridge' });
  });
  await backEnd.createAccount({ userId: 'ben' });
});

test('the app works in any number of tabs', async ({ page, signIn, writeAs }) => {
  await signIn('ann');
  await expect(page.getByTestId('ide2e-room-card-title')).toBeVisible();
  const tabs = [page];
  // The signed-in page is the first of the eight, so seven more are opened. Each has to show the
  // room before the next one starts.
  while (tabs.length < 8) {
    const tab = await page.context().newPage();
    await tab.goto('/');
    await expect(tab.getByTestId('ide2e-room-card-title')).toBeVisible();
    tabs.push(tab);
  }

  // The tab that the others hear the news from closes.
  await page.close();
  await writeAs('ben', 'site', 'The crane is here');
  // The first entry is the page just closed, so the seven others are asked. The message was
  // written after the closing, so one of them must have taken over the listening.
  for (const tab of tabs.slice(1)) await expect(tab.getByText('The crane is here')).toBeVisible();
});

test('a tab beside another one opens conversations that neither has shown', async ({ make, page, signIn }) => {
  const sites = ['North', 'South', 'West', 'Mill', 'Harbour'];
  await make(({ makePool, makeUser, makeRoom, makeMessage }) => {
    makePool({ id: 'acme' });
    makeUser({ id: 'ann', pools: { acme: 'standard' } });
    // The first text is the same in all five rooms and the second one names its room, so a
    // conversation that shows another room's messages fails.
    for (const title of sites) {
      makeRoom({ id: title, poolId: 'acme', memberIds: ['ann'], title });
      makeMessage({ roomId: title, text: 'Keys are in the box' });
      makeMessage({ roomId: title, text: `The crane leaves ${title}` });
    }
  });
  await signIn('ann');
  await expect(page.getByText('North', { exact: true })).toBeVisible();
  const other = await page.context().newPage();
  await other.goto('/');
  for (const title of sites) {
    await other.getByText(title, { exact: true }).tap();
    // An expectation on a locator fails when several elements match, and a text may stand on the
    // page more than once, so the last match is taken.
    for (const text of ['Keys are in the box', `The crane leaves ${title}`])
      await expect(other.getByText(text, { exact: true }).last()).toBeInViewport();
    // The next title is tapped in the list, so the tab has to return there after each room.
    await other.goBack();
  }
});

test('what one tab has sent can not be sent by another one', async ({ page, signIn, writeAs }) => {
  await writeAs('ben', 'site', 'Is the wall dry?');
  await signIn('ann');
  await page.goto('/conversations/site');
  // The answer is begun before the second tab exists, so that tab has to find it when it opens the
  // room.
  await choose(page, page.getByText('Is the wall dry?'), 'Answer');
  const other = await page.context().newPage();
  await other.goto('/conversations/site');
  const written = page.locator('#room-text-message-input');
  const writtenThere = other.locator('#room-text-message-input');

  // The second field has the focus before the text arrives from the first tab. What is typed there
  // afterwards must go behind it: "Nearly" and " so" make "Nearly so" in both tabs.
  await writtenThere.focus();
  await written.fill('Nearly');
  await expect(writtenThere).toHaveValue('Nearly');
  await expect(other.getByText('Answer to ben')).toBeVisible();
  await other.keyboard.type(' so');
  await expect(written).toHaveValue('Nearly so');

  await button(page, 'Send').tap();
  // The message appears once in the other tab. Its empty field and the vanished answer then show
  // that nothing is left there to send a second time.
  await expect(other.getByText('Nearly so', { exact: true })).toHaveCount(1);
  await expect(writtenThere).toHaveValue('');
  await expect(other.getByText('Answer to ben')).toBeHidden();
});

test('what was half made waits for its tab to close, and then for no other', async ({ context, page, signIn }) => {
  await signIn('ann');
  await button(page, 'New project conversation').tap();
  await field(page, 'Project conversation name').fill('12 Station Road');
  // Without this wait the second tab could find nothing merely because nothing was stored yet, and
  // its missing offer would prove nothing.
  await waitUntilStored(page, '12 Station Road');
  const other = await context.newPage();
  await other.goto('/');
  // From then on it would be offered.
  await expect(button(other, 'New project conversation')).toBeVisible();
  // A check for absence passes at once, so the offer is first given a second to appear.
  await other.waitForTimeout(1_000);
  await expect(field(other, 'Project conversation name')).toHaveCount(0);

  // The second tab stays open. It doesn't hold the unfinished conversation, so it must not keep
  // the third one from getting it.
  await page.close();
  const next = await context.newPage();
  await next.goto('/');
  await expect(field(next, 'Project conversation name')).toHaveValue('12 Station Road');
});

test('photos that two tabs hold for one conversation wait for both to end', async ({ context, page, signIn }) => {
  await signIn('ann');
  // Opens the room in the given tab, chooses a photo, writes a comment and returns once the
  // comment is stored. After that the tab may close without losing it.
  const stage = async (tab: Page, words: string) => {
    await tab.goto('/conversations/site');
    await button(tab, 'More options').tap();
    // The wait for the file chooser begins before the tap that opens it and is awaited afterwards.
    // Begun later, it could miss the event.
    const choosing = tab.waitForEvent('filechooser');
    await tab.getByText('Photo & Video Library').tap();
    await (await choosing).setFiles({ name: 'wall.jpg', mimeType: 'image/jpeg', buffer: await drawPhoto() });
    await tab.getByPlaceholder('Add a comment…').fill(words);
    await waitUntilStored(tab, words);
  };
  await stage(page, 'Dry');
  const other = await context.newPage();
  await stage(other, 'Wet');
  for (const tab of [page, other]) await tab.close();
  const next = await context.newPage();
  await next.goto('/');
  // Neither tab's work replaces the other's: the comments are joined by a line break in the order
  // they were made, and both photos are there to select.
  await expect(next.getByPlaceholder('Add a comment…')).toHaveValue('Dry\nWet');
  await expect(button(next, 'Select')).toHaveCount(2);
});

test('what was written or corrected without network leaves also when its tab is closed and another one is open', async ({
  context,
  page,
  signIn,
  writeAs,
  backEnd,
}) => {
  await signIn('ann');
  await writeAs('ann', 'site', 'Its dry');
  const other = await context.newPage();
  // Both tabs load the room while there is still a network, since neither could open it once the
  // context is offline.
  for (const tab of [other, page]) {
    await tab.goto('/conversations/site');
    await expect(tab.getByText('Its dry', { exact: true })).toBeVisible({ timeout: 20_000 });
  }
  await choose(page, page.getByText('Its dry', { exact: true }), 'Edit this message');
  await expect(page.locator('#room-text-message-input')).toHaveValue('Its dry');
  // This cuts off the whole context, so the other tab can't send anything yet either.
  await context.setOffline(true);
  await page.locator('#room-text-message-input').fill('It is dry');
  await button(page, 'Send').tap();
  await expect(page.getByText('It is dry', { exact: true })).toBeVisible();
  await liftFinger(page);
  await page.locator('#room-text-message-input').fill('From the basement');
  await button(page, 'Send').tap();
  await expect(page.locator('#message-sending-indicator')).toHaveCount(1);
  // Closing the page before the message is stored would lose it, and the other tab would have
  // nothing to send.
  await waitUntilStored(page, 'From the basement');
  await page.close();
  // The network returns after the writing tab has gone, so whatever reaches the back end now was
  // sent by the tab that didn't write it.
  await context.setOffline(false);
  await expect(other.getByText('From the basement', { exact: true })).toBeVisible({ timeout: 20_000 });
  // The stored messages are searched as one JSON text, so the words count wherever they stand in
  // it. Polling allows for the time that sending and storing take.
  const readMessages = async () => JSON.stringify(await backEnd.readAll('messages-projection-2n'));
  for (const words of ['basement', 'It is dry']) await expect.poll(readMessages, { timeout: 20_000 }).toContain(words);
});

// The fixed time stops the clock that the pages read while their timers go on. A start that waited
// for the killed page to grow old would wait forever.
test('after an abrupt end the next start waits for nobody', async ({ context, page, signIn, writeAs }) => {
  // A page that was killed counts as open for some seconds. Here they never pass.
  await context.clock.setFixedTime(new Date());
  await signIn('ann');
  await expect(page.getByTestId('ide2e-room-card-title')).toBeVisible();
  await kill(page);

  // Written after the kill, this message can't be among what the killed page had stored, so the
  // next page must fetch it itself.
  await writeAs('ben', 'site', 'The crane is here');
  const next = await context.newPage();
  await next.goto('/');
  await expect(next.getByText('The crane is here')).toBeVisible();
});
