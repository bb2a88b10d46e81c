/*
 * Opens the menu in the drawer and checks what it offers, how it moves under a finger, and where
 * its help entries lead. Before each test Ann is signed in with two workspaces that differ in
 * language and in her role. The entries that appear therefore tell which workspace is in force.
 */
import { expect, test } from '../support/app';
import { waitUntilKept } from '../support/page';

test.beforeEach(async ({ make, signIn }) => {
  await make(({ makePool, makeUser }) => {
    makePool({ id: 'acme', name: 'Acme Builders', language: 'en-GB' });
    makePool({ id: 'dupont', name: 'Dupont Construction', language: 'fr-FR' });
    // As an owner Ann may invite people, as an external she may not, so the invitation entry has
    // to vanish on the switch to the second workspace.
    makeUser({ id: 'ann', pools: { acme: 'owner', dupont: 'external' } });
  });
  await signIn('ann');
});

test('another workspace brings its language and rights, also to the next start, without network too', async ({
  page,
  context,
}) => {
  await page.getByRole('button', { name: 'Menu' }).tap();
  await expect(page.getByRole('button', { name: 'Invite collaborators' })).toBeVisible();
  await page.getByRole('button', { name: 'Acme Builders' }).tap();
  await page.getByRole('radio', { name: 'Acme Builders' }).tap();
  await page.getByRole('radio', { name: 'Dupont Construction' }).tap();
  await expect(page.getByText('Switched to Dupont Construction')).toBeVisible();

  const workspace = page.getByRole('button', { name: 'Dupont Construction (invité)' });
  await page.getByRole('button', { name: 'Menu' }).tap();
  await expect(workspace).toBeVisible();
  await expect(page.getByRole('button', { name: 'Aide' })).toBeVisible();
  // The menu has just been seen in French, so a count of 0 means that the entry is missing and not
  // that it is still named in English.
  await expect(page.getByRole('button', { name: 'Inviter des collègues' })).toHaveCount(0);

  // The app and the chosen workspace have to be in the browser before the offline reload.
  await waitUntilKept(page);
  await context.setOffline(true);
  await page.reload();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await expect(workspace).toBeVisible();
});

test('the drawer follows the finger, comes back, and leaves when flicked away', async ({ page, finger }) => {
  const entry = page.getByRole('button', { name: 'Help' });
  // The entry's left edge stands for the whole drawer: 0 when it is open, negative as it moves out
  // to the left.
  const left = async () => (await entry.boundingBox())?.x;
  await page.getByRole('button', { name: 'Menu' }).tap();
  await expect.poll(left).toBe(0);

  await finger.down({ x: 300, y: 600 });
  // A busy machine tells of a fast finger only when it has gone far.
  await finger.move({ x: 290, y: 600 });
  await finger.move({ x: 200, y: 600 });
  // The finger went from 300 to 200, so the drawer stands at -100.
  await expect.poll(left).toBe(-100);
  await finger.move({ x: 260, y: 600 }, 400);
  // Let go at 260, the drawer is 40 short of open and slides back to 0.
  await finger.up();
  await expect.poll(left).toBe(0);

  // What lies under a finger that drags is not pressed.
  const { y } = (await entry.boundingBox()) ?? { y: 0 };
  // The drag starts on the "Help" entry itself, so a press that got through would open its
  // contents.
  await finger.drag({ x: 250, y: y + 20 }, { x: 150, y: y + 20 }, 60);
  await expect(entry).toBeHidden();
  await expect(page.getByText('Contact support')).toHaveCount(0);
});

test('help and news are there to read, and support is there to ask', async ({ page, context, backEnd }) => {
  const open = async (...names: string[]) => {
    // The wait begins before the first tap, as a page that opened earlier would be missed. It
    // isn't awaited until all names have been tapped.
    const opened = context.waitForEvent('page');
    for (const name of names) await page.getByRole('button', { name, exact: true }).tap();
    return opened;
  };
  const news = await open('Menu', "What's new");
  await expect(news.getByRole('heading', { name: "What's new" })).toBeVisible();
  // The menu is still open in the first page, so "Help" is tapped without "Menu".
  const help = await open('Help', 'Help center');
  await expect(help.getByRole('heading', { name: 'Join your colleagues' })).toBeVisible();
  await help.getByRole('link', { name: 'Contact support' }).tap();
  await help.getByRole('textbox').fill('My name is Ann, not An');
  await help.getByRole('button', { name: 'Send' }).tap();
  await expect(help.getByText('Thank you.')).toBeVisible();
  expect(await backEnd.sent('question')).toMatchObject([{ text: 'My name is Ann, not An' }]);
});
