/*
 * Measures parts of the gallery in a browser: a long list, a change of language and typing into a
 * large form, each against a simpler counterpart. Stories are opened by changing the hash of the
 * address, and the same page serves all rounds of a measurement. Ours and bare take turns within a
 * round, so a machine that slows down midway affects both. The list is judged by the 95th
 * percentile of its frames, the other two by their median.
 */
import type { Browser, Page } from '@playwright/test';
import { serveFolder } from '../e2e/support/serveFolder';
import { builds } from './support/builds';
import { flickAwayFrom, measureFrames } from './support/frames';
import { phone } from './support/phone';
import { median, percentile } from './support/statistics';
import type { Comparison, Measures } from './types';

const rounds = 9;
const firstRow = '0 Éva Müller';

async function openGallery(browser: Browser): Promise<Page> {
  const { url } = await serveFolder(builds.gallery);
  const page = await (await browser.newContext(phone)).newPage();
  await page.goto(url);
  await page.locator('#splash').waitFor({ state: 'detached' });
  return page;
}

const openStory = (page: Page, name: string) =>
  page.evaluate((name) => {
    location.hash = name;
  }, name);

async function measureList(page: Page, story: string): Promise<readonly number[]> {
  // Opening the story happens inside the measured action, so the frames of the first drawing count
  // as well as those of the flicks.
  const frames = await measureFrames(page, async () => {
    await openStory(page, story);
    await page.getByText(firstRow, { exact: true }).waitFor();
    await flickAwayFrom(page, firstRow, 20);
  });
  // Leaves the story again. Setting the hash to the value it already has changes nothing, so the
  // next round could not open the same story afresh.
  await openStory(page, '');
  return frames;
}

async function measureSelectionList(browser: Browser): Promise<Comparison> {
  const page = await openGallery(browser);
  const [ours, bare]: [number[], number[]] = [[], []];
  for (let round = 0; round < rounds; round += 1) {
    ours.push(...(await measureList(page, 'selectionList/long')));
    bare.push(...(await measureList(page, 'selectionList/bare')));
  }
  return { ours: percentile(ours, 0.95), bare: percentile(bare, 0.95), goal: { milliseconds: 17 } };
}

/** From a change of the address, or from a press on the button, until everything up to this last line is laid out. */
const timeDrawing = (page: Page, story: string | undefined, lastLine: string) =>
  page.evaluate(
    async ({ story, lastLine }) => {
      const startedAt = performance.now();
      // The observer is in place before the hash changes or the button is clicked, so no change to
      // the document can slip past it.
      const isLaidOut = new Promise<void>((resolve) => {
        new MutationObserver((_records, observer) => {
          // The text of the whole root must end with the last line. While it doesn't, the observer
          // stays connected and looks again at the next change.
          if (!document.getElementById('root')?.textContent?.endsWith(lastLine)) return;
          observer.disconnect();
          // Asking for a rectangle forces the browser to compute the layout at once, which brings
          // that work into the measured time.
          document.body.getBoundingClientRect();
          resolve();
        }).observe(document.body, { subtree: true, childList: true, characterData: true });
      });
      // Without a story the click on the button is what is timed, in the story that is already
      // open.
      if (story) location.hash = story;
      else document.getElementById('change')?.click();
      await isLaidOut;
      return performance.now() - startedAt;
    },
    { story, lastLine },
  );

async function measureLanguage(browser: Browser): Promise<Comparison> {
  const page = await openGallery(browser);
  const [ours, bare]: [number[], number[]] = [[], []];
  for (let round = 0; round < 2 * rounds; round += 1) {
    // Round 0 draws the screen in en-GB and switches to de-DE. Round 1 expects to find it in de-DE
    // and switches back. The 18 rounds therefore hold nine switches in each direction, and leaving
    // one out would make the next wait for the wrong last line.
    const [language, next] = round % 2 === 0 ? ['en-GB', 'de-DE'] : ['de-DE', 'en-GB'];
    bare.push(await timeDrawing(page, 'languages/screen', `Language: ${language}`));
    ours.push(await timeDrawing(page, undefined, `Language: ${next}`));
    await openStory(page, '');
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.5 } };
}

const letters = [...'measured'];

/** From each key until its letter has been drawn. */
async function timeLetters(page: Page, story: string): Promise<readonly number[]> {
  await openStory(page, story);
  const field = page.locator('#form-first');
  await field.focus();
  // The array stays in the page and the listener goes on filling it. The handle lets later calls
  // look at that same array.
  const lengths = await field.evaluateHandle((element) => {
    const lengths: number[] = [];
    element.addEventListener('keydown', () => {
      const pressedAt = performance.now();
      // The frame is drawn between this callback and the next task.
      requestAnimationFrame(() => setTimeout(() => lengths.push(performance.now() - pressedAt)));
    });
    return lengths;
  });
  for (const [index, letter] of letters.entries()) {
    await page.keyboard.press(letter);
    // The next key waits until the time of this one is noted: after the third letter the array
    // must hold three. Two letters are thus never on their way at once.
    await page.waitForFunction(([lengths, count]) => lengths.length === count, [lengths, index + 1] as const);
  }
  const measured = await lengths.jsonValue();
  await openStory(page, '');
  return measured;
}

async function measureForm(browser: Browser): Promise<Comparison> {
  const page = await openGallery(browser);
  const [ours, bare]: [number[], number[]] = [[], []];
  // Eight letters in nine rounds give 72 times for each story, and the median is taken over all of
  // them.
  for (let round = 0; round < rounds; round += 1) {
    ours.push(...(await timeLetters(page, 'records/hundreds')));
    bare.push(...(await timeLetters(page, 'records/one')));
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.5 } };
}

export const measures: Measures = {
  'A letter is written into a form of 300 columns (bare: into the same field alone)': measureForm,
  'A list of 10,000 people opens and scrolls, 95 of 100 frames (bare: their names)': measureSelectionList,
  'A screen changes its language (bare: its first drawing)': measureLanguage,
};
