/*
 * Searches a conversation of 1000 messages for a word and moves between the hits, which lie too
 * far apart to be on screen together. Two messages get texts of their own, and the single test
 * walks through them in one long sequence: without network, with a slow one, from the folder, and
 * after a removal. Later steps build on the search that earlier ones left behind, so their order
 * matters.
 */
import { callAs } from '../testing/caller';
import { expect, test } from './support/app';
import { makeHistory, makeSite, openRoom, textOf } from './support/site';

test('a word leads to its place in a long conversation, and from there to the next one', async ({
  backEnd,
  context,
  make,
  page,
  signIn,
}) => {
  // The keys are positions in the history, counted from 0. "scaffold" occurs in both texts, once
  // in capitals and as part of a longer word, while "%" occurs only in the second.
  const found = { 40: 'The scaffold is up', 700: 'Échafaudage, or SCAFFOLDING at 100 %' };
  await make((makers) => {
    makeSite(makers);
    const history = makeHistory(1000).map((message, number) => ({
      ...message,
      text: found[number as keyof typeof found] ?? textOf(number),
    }));
    const made = makers.makeMessages('site', history);
    // Ann has read up to message 999, the last one, so both hits lie well back in what she has
    // read.
    makers.readRoom({ roomId: 'site', userIds: ['ann'], message: made.at(-1) });
  });
  await signIn('ann');
  await openRoom(page);
  await page.getByRole('button', { name: 'Search', exact: true }).tap();
  await expect(page.getByText('Search for a message')).toBeInViewport();
  const field = page.getByRole('textbox', { name: 'Search' });
  await expect(field).toBeFocused();

  await context.setOffline(true);
  await field.fill('scaffold');
  await expect(page.getByText('Action not possible')).toBeVisible();
  await context.setOffline(false);
  // Nothing is typed again: the search that failed offline is made once the network is back.
  await expect(page.getByText('2 results')).toBeVisible();
  const results = page.getByLabel('search result');
  // The newer hit comes first, so 700 stands before 40, and "Next" later leads from 700 back to
  // 40.
  await expect(results).toContainText([found[700], found[40]]);
  await expect(results.last()).toHaveAccessibleName(/Ben Carter, .*, The scaffold is up$/);

  await field.fill('%');
  // The sign is searched for literally. As a wildcard it would match far more than one message.
  await expect(page.getByText('1 result', { exact: true })).toBeVisible();
  await field.fill('scaffold');
  await expect(page.getByText('2 results')).toBeVisible();
  await results.first().tap();
  await expect(results).toHaveCount(0);
  await expect(page.getByText(found[700])).toBeInViewport();
  // The neighbour shows that the list was loaded around the hit and not just the hit itself.
  await expect(page.getByText(textOf(699), { exact: true })).toBeInViewport();

  // Whoever gives up on a slow network is left in peace when the message comes after all.
  let answer = () => {};
  const isAnswered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/Listen/**', async (route) => {
    await isAnswered;
    await route.continue();
  });
  await page.getByRole('button', { name: 'Next' }).tap();
  // A spinner takes its place.
  await expect(page.getByText('1 / 2')).toHaveCount(0);
  await page.getByRole('button', { name: 'Close' }).last().tap();
  answer();
  // Nothing visible marks that a late answer was ignored, so the test gives it a fixed time to do
  // harm.
  await page.waitForTimeout(2000);
  await expect(page.getByText(found[700])).toBeInViewport();
  await expect(page.getByRole('button', { name: 'Next' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Search', exact: true }).first().tap();
  await results.first().tap();
  await expect(results).toHaveCount(0);
  await page.getByRole('button', { name: 'Next' }).tap();
  await expect(page.getByText(found[40])).toBeInViewport();
  await expect(page.getByText(textOf(41), { exact: true })).toBeInViewport();
  // Message 40 is the second of two hits, so there is nothing further to go to.
  await expect(page.getByRole('button', { name: 'Next' })).toBeDisabled();

  // From the folder too the way leads to the messages.
  await page.getByText('Folder', { exact: true }).tap();
  await page.getByRole('button', { name: 'Search', exact: true }).first().tap();
  await results.first().tap();
  await expect(results).toHaveCount(0);
  await expect(page.getByText(found[700])).toBeInViewport();

  // Nobody reads here what its author has removed.
  await page.getByRole('button', { name: 'Search', exact: true }).first().tap();
  await expect(page.getByText('2 results')).toBeInViewport();
  await backEnd.createAccount({ userId: 'ben' });
  expect(await callAs(backEnd, 'ben', 'removeMessage', { messageId: 'm40' })).toMatchObject({ status: 200 });
  await expect(results).toHaveCount(1);
  await expect(page.getByText('1 result', { exact: true })).toBeVisible();
});
