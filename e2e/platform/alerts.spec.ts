/*
 * Shows an alert that neither keys nor a click beside it can close, and then closes it with its
 * button, whose onPress is noticed through the page's console.
 */
import { expect, test } from '../support/screenlessApp';

test('an alert stays until one of its buttons is pressed', async ({ page }) => {
  await page.goto('/');
  await page.evaluate(() =>
    window.platform.alerts.show({
      title: 'Update Zelfor',
      message: 'Please update the app.\n\nNeed a hand?',
      buttons: [{ text: 'Update', style: 'cancel', onPress: () => console.log('updated') }],
    }),
  );
  const alert = page.getByRole('alertdialog', { name: 'Update Zelfor' });
  await expect(alert).toBeVisible();
  // A browser may let a page refuse the first Escape yet close a dialog on a later one, so one
  // press would prove little.
  for (const key of ['Escape', 'Escape', 'Escape']) await page.keyboard.press(key);
  await page.mouse.click(5, 5);
  await expect(alert).toBeVisible();

  const pressed = page.waitForEvent('console', (message) => message.text() === 'updated');
  await alert.getByRole('button', { name: 'Update' }).tap();
  await pressed;
  await expect(alert).toHaveCount(0);
});
