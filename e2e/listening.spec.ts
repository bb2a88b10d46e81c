import type { Locator, Page } from '@playwright/test';
import { makeTune } from '../service/sample/media/tune';
import { callAs } from '../testing/caller';
import { expect, test } from './support/app';
import type { Finger } from './support/finger';
import { microphones, speak, stopwatch } from './support/microphone';
import { button } from './support/page';
import { dragList, makeHistory, makeSite, message, openRoom, timeOf } from './support/site';

/** Whatever is played lasts sixteen times as long, and stands in the page. */
const playSlowly = (page: Page) =>
  page.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function playSlowly() {
      this.playbackRate = 1 / 16;
      document.head.append(this);
      return play.call(this);
    };
  });

const countSounds = (page: Page) =>
  page.locator('audio').evaluateAll((sounds) => sounds.filter((sound) => !(sound as HTMLAudioElement).paused).length);

/** A press before the file is there only asks for it, and shows a wheel. The button is known by its sign for "play". */
const listen = (voice: Locator, play: string) =>
  expect(async () => {
    await voice.tap();
    await expect(voice).toHaveText(new RegExp(`^[^${play}]$`), { timeout: 3000 });
  }).toPass();

const history = 30;

/** The microphone beside the field, and one of the two voice messages: the other is too far away to have a row. */
const seeOneVoice = (page: Page) => expect(microphones(page)).toHaveCount(2);

async function readOldest(page: Page, finger: Finger): Promise<void> {
  await expect(async () => {
    await dragList(finger, 600);
    await expect(message(page, 0)).toBeInViewport({ timeout: 200 });
  }).toPass();
  await seeOneVoice(page);
}

async function readNewest(page: Page): Promise<void> {
  await button(page, 'See last message').tap();
  await expect(message(page, history - 1)).toBeInViewport();
  await seeOneVoice(page);
}

test('whoever reads on elsewhere in the conversation hears a voice message to its end', async ({
  backEnd,
  finger,
  make,
  page,
  signIn,
}) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    const speak = (id: string, number: number) =>
      ({ id, type: 'audio', senderId: 'ben', createdAt: timeOf(number) }) as const;
    makers.makeMessages('site', [speak('lift', -1), ...makeHistory(history), speak('crane', history)]);
    makers.readRoom({ roomId: 'site', userIds: ['ann'] });
  });
  await page.route(/\/files\//, (route) => route.fulfill({ body: makeTune(), contentType: 'audio/wav' }));
  await playSlowly(page);
  await signIn('ann');
  await openRoom(page);
  await seeOneVoice(page);
  const voice = microphones(page).first();
  const play = await voice.innerText();
  await listen(voice, play);
  await readOldest(page, finger);
  await expect(voice).toHaveText(play);
  expect(await countSounds(page)).toBe(1);
  await readNewest(page);
  await expect(voice).not.toHaveText(play);

  await readOldest(page, finger);
  await listen(voice, play);
  expect(await countSounds(page)).toBe(1);
  await readNewest(page);
  await expect(voice).toHaveText(play);

  // Taken back by its author, it has no row that could stop it.
  await listen(voice, play);
  await readOldest(page, finger);
  expect(await countSounds(page)).toBe(1);
  await backEnd.createAccount({ userId: 'ben' });
  expect(await callAs(backEnd, 'ben', 'removeMessage', { messageId: 'crane' })).toMatchObject({ status: 200 });
  await expect.poll(() => countSounds(page)).toBe(0);

  await listen(voice, play);
  await readNewest(page);
  expect(await countSounds(page)).toBe(1);
  await button(page, 'Close').tap();
  await expect.poll(() => countSounds(page)).toBe(0);
});

test('whoever listens to what they have just spoken hears it on as it leaves', async ({
  context,
  make,
  page,
  signIn,
}) => {
  await make(makeSite);
  await playSlowly(page);
  await signIn('ann');
  await openRoom(page);
  await expect(microphones(page)).toHaveCount(1);
  await context.setOffline(true);
  await speak(page, () => expect(stopwatch(page)).toHaveValue(/^[1-9]\./));
  await seeOneVoice(page);
  const voice = microphones(page).first();
  const play = await voice.innerText();
  await listen(voice, play);
  await context.setOffline(false);
  await expect(page.getByText('sent', { exact: true })).toBeVisible();
  // Its copy from the back end would take the place of this one at once.
  await page.waitForTimeout(1000);
  expect(await countSounds(page)).toBe(1);
  await voice.tap();
  await expect(voice).toHaveText(play);
  expect(await countSounds(page)).toBe(0);
});
