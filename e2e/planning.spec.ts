/*
 * Follows one person's planning from the first look at the week to a start without network. All
 * days are counted from today in the phone's time zone, so the assignations made with at and the
 * headings expected from title speak of the same days. readWeek flattens the visible page into one
 * list, which is compared at the start, after a colleague has moved an assignation, and again
 * offline.
 */
import type { Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import { expect, test } from './support/app';
import { button, waitForStart, waitUntilKept } from './support/page';
import { makeSite } from './support/site';

/** Where the phone is, another day may have begun than where the journey runs. */
const getTimeZone = () => test.info().project.use.timezoneId;

/** In the middle of the phone's day, so many days from now. */
function noon(days: number): Date {
  // The Swedish format writes year, month and day with hyphens, which Date.parse can read once a
  // time is put behind it.
  const today = new Date().toLocaleDateString('sv-SE', { timeZone: getTimeZone() });
  // Days are added in UTC, where each has 86,400,000 milliseconds, so a change to summer time
  // can't shift the result: noon(2) is noon(0) plus 172,800,000.
  return new Date(Date.parse(`${today}T12:00:00Z`) + days * 86_400_000);
}
const at = (days: number) => ({ start: noon(days), end: new Date(noon(days).getTime() + 3_600_000) });
const title = (days: number) =>
  noon(days).toLocaleDateString('en-GB', {
    weekday: 'long',
    day: 'numeric',
    month: 'long',
    timeZone: getTimeZone(),
  });

/** Days and what is to be done on them, as they follow each other. */
const readWeek = (page: Page) =>
  page.locator('[role=heading], [role=button]').evaluateAll((elements) =>
    elements.flatMap((element) => {
      // A label wins over the text inside, and the anchored pattern drops each heading or button
      // that is neither a day nor one of the three activities.
      const text = element.getAttribute('aria-label') ?? element.textContent ?? '';
      return element.checkVisibility() && /^(Today|\w+day \d+ \w+|Riverside|Training|Depot)$/.test(text) ? [text] : [];
    }),
  );

const place = { coords: { latitude: 50.63, longitude: 3.05 }, address: { description: 'Quay 3, Lille' } };

test('somebody follows their week, finds the way to work and its conversation, and has it all without network', async ({
  make,
  signIn,
  page,
  context,
  backEnd,
}) => {
  await make((makers) => {
    makeSite(makers);
    const work = { poolId: 'acme', resourceId: 'acme@ann', userId: 'ann' };
    const room = { roomId: 'site', activityName: 'Riverside', geolocation: place };
    makers.makeAssignation({ ...work, ...room, id: 'first', timespan: at(0) });
    makers.makeAssignation({ ...work, ...room, id: 'next', timespan: at(1) });
    makers.makeAssignation({ ...work, activityName: 'Training', timespan: at(2) });
    // Yesterday's work and ben's are both called Depot. readWeek would list that name, so its
    // absence from the expected week shows that neither appears.
    makers.makeAssignation({ ...work, activityName: 'Depot', timespan: at(-1) });
    makers.makeAssignation({ ...work, activityName: 'Depot', userId: 'ben', timespan: at(1) });
  });
  await signIn('ann');
  await button(page, 'Planning').tap();
  const week = ['Today', 'Riverside', title(1), 'Riverside', title(2), 'Training'];
  await expect.poll(() => readWeek(page)).toEqual(week);

  // The last Riverside is tomorrow's, with the id 'next', which ben moves while ann has it open.
  await button(page, 'Riverside').last().tap();
  await expect(page.getByText('Quay 3, Lille')).toBeInViewport();
  await backEnd.createAccount({ userId: 'ben', email: 'ben@zelfor.example' });
  await callAs(backEnd, 'ben', 'editAssignationTimespan', { assignationId: 'next', ...at(3) });
  // The move from day 1 to day 3 leaves day 1 empty, so its heading goes too, and Training now
  // comes before the second Riverside.
  const moved = ['Today', 'Riverside', title(2), 'Training', title(3), 'Riverside'];
  await expect.poll(() => readWeek(page)).toEqual(moved);

  await context.route(/google/, (route) => route.fulfill({ body: '' }));
  const directions = context.waitForEvent('page');
  await button(page, 'Directions').tap();
  // A new tab can exist before it has gone to its address, so the address is polled.
  await expect.poll(async () => (await directions).url()).toContain(encodeURIComponent('50.63,3.05'));
  await (await directions).close();
  await button(page, 'View conversation').tap();
  await expect(page.getByRole('tab', { name: 'PhotoTab' })).toBeInViewport();
  await page.goBack();
  await expect(button(page, 'Training')).toBeInViewport();

  await waitUntilKept(page);
  await context.setOffline(true);
  await page.goto('/planning');
  await waitForStart(page);
  await expect.poll(() => readWeek(page)).toEqual(moved);
  await button(page, 'Close').tap();
  await expect(button(page, 'Planning')).toBeInViewport();
});
