/*
 * Follows the tour that a conversation offers to newcomers, from its invitation to its end. Each
 * test starts in the first of Ann's two rooms, with the tour still due to her. The second room
 * shows what the app remembers of the tour elsewhere: nothing more after its end, the first step
 * again after leaving it. Steps that point at a button are passed by checking that "Next" lies
 * upon that button, the others by a plain tap.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './support/app';
import { button, waitForStart } from './support/page';

const field = (page: Page) => page.locator('#room-text-message-input');
const invitation = (page: Page) => page.getByText('Start tutorial', { exact: true });
const skip = (page: Page) => button(page, 'Skip');

/**
 * Gives the middle in whole pixels, so that fractions of a pixel don't part two things that lie on
 * each other: x 10.4 and width 31 give 25.9, thus 26. An element without a box counts as being at
 * 0, 0.
 */
async function findCenter(element: Locator) {
  const { x, y, width, height } = (await element.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  return { x: Math.round(x + width / 2), y: Math.round(y + height / 2) };
}

/** Presses what the tour points at, once it does. */
async function pressPointedAt(page: Page, element: Locator): Promise<void> {
  // Both places are read anew on each try, because the pointer may still be on its way.
  await expect(async () => {
    expect(await findCenter(button(page, 'Next'))).toEqual(await findCenter(element));
  }).toPass({ timeout: 10_000 });
  await button(page, 'Next').tap();
}

test.beforeEach(async ({ make, signIn, page }) => {
  await make(({ makePool, makeRoom, makeUser }, documents) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    makeUser({ id: 'ann', firstName: 'Ann', lastName: 'Baker', pools: { acme: 'standard' } });
    makeRoom({ id: 'site', title: 'Harbour Bridge', poolId: 'acme', memberIds: ['ann'] });
    makeRoom({ id: 'tower', title: 'North Tower', poolId: 'acme', memberIds: ['ann'] });
    // The mark is set on what belongs to Ann, so it comes after she is made.
    documents.collection('onboarding').update('ann', { shouldShowConversationOnboarding: true });
  });
  await signIn('ann');
  await page.goto('/conversations/site');
  await waitForStart(page);
});

test('a newcomer is shown the camera, the reports and the folder, and is invited no more', async ({ page }) => {
  await invitation(page).tap();
  await expect(page.getByText('tap here to send photos')).toBeVisible();
  await pressPointedAt(page, page.locator('#ide2e-camera-action'));
  await expect(page.getByText('they will be positioned on the map!')).toBeVisible();
  // This step is passed without comparing places, as it speaks of the map and not of a button.
  await button(page, 'Next').tap();

  await expect(page.getByText('tap here to send reports')).toBeVisible();
  await pressPointedAt(page, page.locator('#ide2e-schemas-action'));
  await expect(page.getByText('🦺 Safety check')).toBeVisible();
  await button(page, 'Next').tap();

  await expect(page.getByText('tap here to open your project folder')).toBeVisible();
  await pressPointedAt(page, page.getByRole('tab', { name: 'ConversationFolder' }));
  // The app ends before the back end has heard of it.
  await page.route('**/*acknowledgeConversationOnboarding', (route) => route.abort());
  // The call that reports the end is aborted, so the app has to remember by itself that the tour
  // is done.
  await button(page, 'Easy!').tap();
  await expect(skip(page)).toBeHidden();
  await expect(invitation(page)).toBeHidden();
  await page.unrouteAll();

  // A full page load drops what the app held in memory, so the invitation can stay away only if
  // the end was kept elsewhere.
  await page.goto('/conversations/tower');
  await waitForStart(page);
  // The field shows that the room is ready. Before that a missing invitation would mean nothing.
  await expect(field(page)).toBeVisible();
  await expect(invitation(page)).toBeHidden();
});

test('whoever leaves the tour begins again, and whoever has begun to write goes on without pointers', async ({
  page,
}) => {
  await invitation(page).tap();
  await pressPointedAt(page, page.locator('#ide2e-camera-action'));
  await button(page, 'Next').tap();
  await expect(page.getByText('tap here to send reports')).toBeVisible();
  await skip(page).tap();
  await expect(skip(page)).toBeHidden();

  // The buttons beside the field give way to what is written.
  await field(page).fill('Good morning');
  // Skipping doesn't count as finishing, so the invitation is still there and leads to the first
  // step again.
  await invitation(page).tap();
  await expect(page.getByText('tap here to send photos')).toBeVisible();
  await expect(page.locator('#ide2e-camera-action')).toBeHidden();
  // With the camera button hidden there is no place to compare with, so "Next" is tapped wherever
  // it stands.
  await button(page, 'Next').tap();
  await expect(page.getByText('they will be positioned on the map!')).toBeVisible();

  await page.goBack();
  await expect(skip(page)).toBeHidden();
  // In the other room the tour shows its first step without the invitation being tapped. Nothing
  // is written there, so it can point at the camera again.
  await page.getByText('North Tower', { exact: true }).tap();
  await expect(page.getByText('tap here to send photos')).toBeVisible();
  await pressPointedAt(page, page.locator('#ide2e-camera-action'));
  await expect(page.getByText('they will be positioned on the map!')).toBeVisible();
});
