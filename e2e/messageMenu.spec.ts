/*
 * Plays the menu of a message through in a real browser: reacting, answering, correcting, asking
 * for details, deleting and reporting. Ann acts on the main page, and what she does is largely
 * checked on a second page where Ben is signed in, since a change that shows on her own screen may
 * not have reached anybody. The later tests look at timing instead: a message that arrives during
 * a long press, and a correction interrupted by a notification. Their data is made before anybody
 * signs in.
 */
import type { Page } from '@playwright/test';
import { signIn as signInCaller } from '../testing/caller';
import { expect, test } from './support/app';
import { choose, hold, menu } from './support/messageMenu';
import { button, clickNotification, field, liftFinger } from './support/page';
import { makeReadSite, makeSite, message, openRoom } from './support/site';

/**
 * Matches only elements whose whole text is this one, so the counts below aren't raised by longer
 * texts that contain it, and "Its dry" isn't taken for "It's dry".
 */
const said = (page: Page, text: string) => page.getByText(text, { exact: true });

/**
 * Filling replaces what the field already holds. The same steps therefore send a new message, an
 * answer or a correction, and an empty text clears what was there.
 */
async function write(page: Page, text: string): Promise<void> {
  await field(page, 'Message').fill(text);
  await button(page, 'Send').tap();
}

test('what somebody does with a message, the others see', async ({ context, make, openAs, page, signIn }) => {
  test.slow();
  const createdAt = new Date();
  await make((makers) => {
    makeSite(makers);
    const caption = [{ type: 'text', content: 'The left wall' }] as const;
    const made = makers.makeMessages('site', [
      { senderId: 'ben', createdAt, text: 'Is the wall dry?' },
      { senderId: 'ann', createdAt, type: 'image', attachment: { caption } },
      { senderId: 'ann', createdAt, text: 'Its dry' },
      { senderId: 'ann', createdAt, text: 'The code is 4711' },
    ]);
    makers.readRoom({ roomId: 'site', userIds: ['ann', 'ben'], message: made.at(-1) });
  });
  const bens = await openAs('ben');
  await openRoom(bens);
  await signIn('ann');
  await openRoom(page);

  await choose(page, said(page, 'Is the wall dry?'), '👍');
  await expect(bens.getByText('👍 1')).toBeVisible();
  await choose(page, said(page, 'Is the wall dry?'), 'Answer');
  await write(page, 'See the photo');
  await expect(said(bens, 'See the photo')).toBeVisible();
  // Two, because Ben sees the question itself and once more as the quotation above Ann's answer.
  await expect(said(bens, 'Is the wall dry?')).toHaveCount(2);

  await choose(page, said(page, 'Its dry'), 'Edit this message');
  // Until the old text stands in the field the correction hasn't begun, and what is sent would
  // become a new message.
  await expect(field(page, 'Message')).toHaveValue('Its dry');
  // The correction is sent without a network: Ann has to see it at once, and Ben once the
  // connection is back.
  await context.setOffline(true);
  await write(page, "It's dry");
  await expect(said(page, "It's dry")).toBeVisible();
  await context.setOffline(false);
  await expect(said(bens, "It's dry")).toBeVisible();

  await choose(page, button(page, 'Open media'), 'Edit comment');
  // An empty correction takes the caption off the picture, on both screens.
  await write(page, '');
  await expect(said(page, 'The left wall')).toHaveCount(0);
  await expect(said(bens, 'The left wall')).toHaveCount(0);

  await choose(page, said(page, 'The code is 4711'), 'Infos');
  // The seed has marked both Ann and Ben as readers, yet one is counted: the sender is left out.
  await expect(page.getByText('Read by (1)')).toBeVisible();
  await expect(said(page, 'Ben Carter').last()).toBeInViewport();
  await button(page, 'Close').last().tap();
  await choose(page, said(page, 'The code is 4711'), 'More options', 'Remove for everyone');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).tap();
  await expect(bens.getByText('Ann Baker has deleted this message.')).toBeVisible();
  await expect(said(bens, 'The code is 4711')).toHaveCount(0);

  await write(page, 'Forget it');
  // Ben has the menu open on the very message that Ann now deletes. It has to close by itself, or
  // he could still act on something that is gone.
  await hold(bens, said(bens, 'Forget it'));
  await choose(page, said(page, 'Forget it'), 'More options', 'Remove for everyone');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).tap();
  await expect(menu(bens)).toHaveCount(0);

  await choose(bens, said(bens, "It's dry"), 'More options', 'Report/Block');
  await button(bens, 'Report content').tap();
  await expect(bens.getByText('The report has been successfully sent')).toBeVisible();
});

test('a message stays under the finger that holds it down, whatever others write meanwhile', async ({
  backEnd,
  finger,
  make,
  page,
  signIn,
}) => {
  await make(makeReadSite(30));
  await backEnd.createAccount({ userId: 'ben' });
  // Ben has no page here. He writes by calling the back end directly, so that his messages come at
  // exactly the moment the test needs.
  const ben = await signInCaller(backEnd.url, await backEnd.customToken('ben'));
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 29)).toBeInViewport();
  // The text serves as the id too, so each call needs a text of its own.
  const write = (content: string) =>
    ben.call('v69-addTextMessage', { roomId: 'site', optimisticId: content, text: [{ type: 'text', content }] });
  await write('Hurry');
  await expect(said(page, 'Hurry')).toBeInViewport();
  await liftFinger(page);
  // Measured only after "Hurry" has come into view, because its arrival moves the older messages.
  // The point is the upper left corner of message 28.
  const { x = 0, y = 0 } = (await message(page, 28).boundingBox()) ?? {};
  await finger.down({ x, y });
  // Comes while the finger is down and the menu isn't yet checked for. If the list moved now,
  // another message would lie under the finger.
  await write('Please');
  await expect(menu(page)).toBeVisible({ timeout: 2000 });
  await finger.up();
  await menu(page).getByRole('button', { name: 'Answer' }).tap();
  // The message and its quotation in the answer field: the menu belonged to number 28 and not to a
  // neighbour.
  await expect(message(page, 28)).toHaveCount(2);
  await expect(said(page, 'Please')).toBeInViewport();
});

test('a half-made correction waits in its own conversation when a notification leads to another one', async ({
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    makers.makeRoom({ id: 'yard', poolId: 'acme', title: 'Yard', memberIds: ['ann', 'ben'] });
    makers.makeMessages('site', [{ senderId: 'ann', createdAt: new Date(), text: 'Load at gate A' }]);
  });
  await signIn('ann');
  await openRoom(page);
  await choose(page, said(page, 'Load at gate A'), 'Edit this message');
  await field(page, 'Message').fill('Load at gate B');
  await clickNotification(page, 'yard');
  // Has to go out as a new message in the other conversation, not as the text of the correction
  // left behind.
  await write(page, 'On my way');
  await expect(said(page, 'On my way')).toBeVisible();
  await clickNotification(page, 'site');
  await expect(field(page, 'Message')).toHaveValue('Load at gate B');
  await liftFinger(page);
  await button(page, 'Send').tap();
  await expect(said(page, 'Load at gate B')).toBeVisible();
  // The old text is gone, so what was sent after coming back was still a correction and not a
  // second message.
  await expect(said(page, 'Load at gate A')).toHaveCount(0);
});
