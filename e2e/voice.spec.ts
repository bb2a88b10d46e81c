/*
 * Records voice messages in a room that Ann and Ben share, and checks that they survive lost
 * networks, a change of conversation and the loss of the room. Each test begins with Ann in that
 * room. What is passed to speak happens during the recording, and so decides how long it lasts.
 * The number of microphones tells whether a message is there: 1 without any, 2 after one, and the
 * first is then the one to play.
 */
import type { Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import { expect, test } from './support/app';
import { microphones, speak, stopwatch } from './support/microphone';
import { button, clickNotification, waitForStart, waitUntilKept, waitUntilStored } from './support/page';

async function openRoom(page: Page): Promise<void> {
  await page.goto('/conversations/site');
  await waitForStart(page);
  // The conversation is on screen once it has a microphone; the tests count them from there.
  await expect(microphones(page)).not.toHaveCount(0);
}

/** Resolves to the length, in seconds, of what is played next, once it has been played to its end. */
const listen = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const { play } = HTMLMediaElement.prototype;
        // Wraps play for every media element of this page. A promise settles once, so only the
        // first recording to end is reported. Callers start listening before they tap and await
        // the result afterwards: awaiting at once would block the tap that starts the sound.
        HTMLMediaElement.prototype.play = function playAloud() {
          this.addEventListener('ended', () => resolve(this.duration));
          return play.call(this);
        };
      }),
  );

test.beforeEach(async ({ make, signIn, page }) => {
  await make(({ makePool, makeRoom, makeUser }) => {
    makePool({ id: 'acme' });
    for (const id of ['ann', 'ben']) makeUser({ id, pools: { acme: 'standard' } });
    makeRoom({ id: 'site', poolId: 'acme', title: 'Riverside', memberIds: ['ann', 'ben'] });
    makeRoom({ id: 'yard', poolId: 'acme', title: 'Yard', memberIds: ['ann', 'ben'] });
  });
  await signIn('ann');
  await openRoom(page);
});

test('a voice message waits in a basement, and is heard by a colleague', async ({ page, context, openAs }) => {
  await context.setOffline(true);
  await speak(page, async (finger) => {
    await expect(stopwatch(page)).toHaveCount(1);
    // A thumb in a glove doesn't lie still, and mustn't turn the page.
    await finger.move({ x: 100, y: 780 });
    // Matches from "1." up to "9.", so at least one second has been recorded. The check on the
    // length that Ben hears relies on it.
    await expect(stopwatch(page)).toHaveValue(/^[1-9]\./);
  });
  // The message is shown to its sender while there is still no network.
  await expect(microphones(page)).toHaveCount(2);
  await context.setOffline(false);

  const bens = await openAs('ben');
  await openRoom(bens);
  await expect(microphones(bens)).toHaveCount(2);
  const heard = listen(bens);
  await microphones(bens).first().tap();
  expect(await heard).toBeGreaterThan(1);
});

test('what was spoken while a colleague had the home list open is heard in their basement', async ({
  page,
  openAs,
}) => {
  const bens = await openAs('ben');
  await waitUntilKept(bens);
  await speak(page, () => expect(stopwatch(page)).toHaveValue(/^[1-9]\./));
  // Ben's device must have stored the recording before his network goes, or there would be nothing
  // to play.
  await waitUntilStored(bens, '/temporary/');
  await bens.context().setOffline(true);
  await bens.getByTestId('ide2e-room-card-title').filter({ hasText: 'Riverside' }).tap();
  await expect(microphones(bens)).toHaveCount(2);
  const heard = listen(bens);
  await microphones(bens).first().tap();
  expect(await heard).toBeGreaterThan(1);
});

test('whoever presses a recording that is still on its way sees that it is', async ({ page, openAs }) => {
  await speak(page, () => expect(stopwatch(page)).toHaveValue(/^[1-9]\./));
  await expect(microphones(page)).toHaveCount(2);
  const bens = await openAs('ben');
  let arrive = () => {};
  // The executor runs at once, so arrive is the real resolve before anybody can call it. Until
  // then requests for storage are held; afterwards they pass straight through.
  const isThere = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  // Set before the room opens, so that no download can slip past.
  await bens.context().route(/\/storage\//, (route) => isThere.then(() => route.continue()));
  await openRoom(bens);
  await expect(microphones(bens)).toHaveCount(2);
  await microphones(bens).first().tap();
  const sign = microphones(bens).first().getByRole('progressbar');
  await expect(sign).toBeVisible();
  arrive();
  await expect(sign).toHaveCount(0);
});

test('what somebody has said before the conversation closes under the finger is not lost', async ({
  backEnd,
  page,
}) => {
  await speak(page, async () => {
    await expect(stopwatch(page)).toHaveValue(/^[1-9]\./);
    // Leads to another conversation in the middle of the recording, which must nevertheless be
    // found on return.
    await clickNotification(page, 'yard');
    await expect(page.locator('#conversation-title')).toHaveText('Yard');
  });
  await clickNotification(page, 'site');
  await expect(microphones(page)).toHaveCount(2);
  await backEnd.createAccount({ userId: 'ben' });

  await speak(page, async () => {
    await expect(stopwatch(page)).toHaveValue(/^[1-9]\./);
    // This time Ann loses the room itself while she speaks, so the recording can no longer go
    // there and is offered for sharing.
    await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', removedUserIds: ['ann'] });
    await expect(page.getByText('Your photos and files for it are still on this device.')).toBeVisible();
  });
  await expect(button(page, 'Share')).toBeVisible();
});

test('what was too short is not sent, and says why', async ({ page }) => {
  // However busy the machine is, this microphone is on only once the finger has left.
  const isAskedFor = page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        const { mediaDevices } = navigator;
        const turnOn = mediaDevices.getUserMedia.bind(mediaDevices);
        mediaDevices.getUserMedia = async (constraints) => {
          // The listener is in place before resolve lets the finger go, so its leaving can't be
          // missed.
          const hasLeft = new Promise((leave) => addEventListener('touchend', leave, { once: true }));
          resolve();
          await hasLeft;
          return turnOn(constraints);
        };
      }),
  );
  // The finger stays only until the microphone has been asked for. Waiting for the stopwatch
  // instead would never end, as the microphone waits for the finger.
  await speak(page, () => isAskedFor);
  await expect(page.getByText('Press and hold to speak')).toBeVisible();
  await expect(microphones(page)).toHaveCount(1);
});

test('without its permission the microphone says what it needs', async ({ page, context }) => {
  await context.clearPermissions();
  // Clearing took away every permission, so notifications are granted again and the microphone
  // alone is lacking.
  await context.grantPermissions(['notifications']);
  await speak(page, () => page.waitForTimeout(100));
  await expect(page.getByRole('dialog')).toBeVisible();
  await expect(stopwatch(page)).toHaveCount(0);
});
