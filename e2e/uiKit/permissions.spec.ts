/*
 * Asks for permissions through the buttons of a story and follows both the dialogs and the answers
 * that come back. Answers are appended to one text, so each check also shows that no earlier
 * answer was changed or given twice.
 */
import { expect, test } from '../support/gallery';

test('Permissions are asked for one after the other, also when the phone fails to tell about the first', async ({
  page,
  openStory,
}) => {
  await openStory('permissions/requests');
  const answers = page.locator('#answers');
  await page.locator('#both').tap();
  await expect(page.getByRole('heading')).toHaveText('Authorize access to your camera');
  // Leaving the first dialog counts as a denial, and the second request still gets its turn.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('heading')).toHaveText('Authorize access to your microphone');
  await expect(answers).toHaveText('camera:denied');
  await page.getByRole('button', { name: 'Grant' }).tap();
  await expect(answers).toHaveText('camera:denied audio_recording:granted');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // Now that it is there, nobody is bothered.
  await page.locator('#audio_recording').tap();
  // The third answer arrives without any tap in a dialog, since the permission was granted before.
  await expect(answers).toHaveText('camera:denied audio_recording:granted audio_recording:granted');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('A refusal is told at once and leaves the way to the settings; what the phone lacks is said', async ({
  page,
  openStory,
}) => {
  await openStory('permissions/requests');
  await page.locator('#location').tap();
  await page.getByRole('button', { name: 'Grant' }).tap();
  // Grant was tapped, yet the answer is "blocked", and it is there while the dialog still offers
  // the settings.
  await expect(page.locator('#answers')).toHaveText('location:blocked');
  await expect(page.getByRole('button', { name: 'Open settings' })).toBeVisible();
  await page.getByRole('button', { name: 'Not now' }).tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await page.locator('#read_contacts').tap();
  await expect(page.getByText('Your device does not have this feature')).toBeVisible();
  await page.keyboard.press('Escape');
  // Location appears once only, so "Not now" closed the dialog without adding a second answer.
  await expect(page.locator('#answers')).toHaveText('location:blocked read_contacts:unavailable');
});

test('An explainer gives way to its screen once the permission is there', async ({ page, openStory }) => {
  await openStory('permissions/inline');
  await page.getByRole('button', { name: 'Grant' }).tap();
  await expect(page.locator('#preferences')).toBeVisible();
});
