/*
 * Writes in the gallery's text fields and checks their labels, focus, size, cursor and links. Each
 * test opens a story of its own kind of field and works on it with touches and keys. Places are
 * measured with one shared helper, and where something moves the measuring is repeated until it
 * has come to rest.
 */
import type { Locator } from '@playwright/test';
import { expect, test } from '../support/gallery';

/**
 * Reads the place once and throws if there is none, so callers can use its numbers directly. It
 * doesn't wait for a movement to end; callers poll it for that.
 */
const boxOf = async (locator: Locator) => {
  const box = await locator.boundingBox();
  if (!box) throw new Error('It is not there');
  return box;
};

test.describe('A labelled field', () => {
  test('lifts its label while it is written in or holds a text, wherever it is touched', async ({
    page,
    openStory,
    finger,
  }) => {
    await openStory('inputs/labelled');
    const field = page.locator('#field-input');
    const label = page.locator('#field').getByText('Search');
    // Taken before the first touch, as the measure for the lifted label and for its return.
    const resting = await boxOf(label);
    const { x, y } = await boxOf(page.locator('#field'));
    // This is 3 pixels below the upper edge of the frame, so the frame has to pass the focus on to
    // its input.
    await finger.tap({ x: x + 100, y: y + 3 });
    await expect(field).toBeFocused();
    // The label shrinks to three quarters, with a tolerance of 0.05: one that is 20 high must end
    // between 14.95 and 15.05.
    await expect.poll(async () => (await boxOf(label)).height).toBeCloseTo(resting.height * 0.75, 1);
    expect((await boxOf(label)).y).toBeLessThan(resting.y - 8);
    await page.keyboard.type('a b');
    // The focus goes to another field, so from here the text alone keeps the label up.
    await page.locator('#uncontrolled-input').tap();
    await expect(field).toHaveValue('a b');
    await expect.poll(async () => (await boxOf(label)).height).toBeCloseTo(resting.height * 0.75, 1);
    // Filling gives the field the focus, so it must also be left before the label can come down to
    // exactly where it was.
    await field.fill('');
    await field.blur();
    await expect.poll(() => boxOf(label)).toEqual(resting);
  });

  test('begins and ends the writing by its pencil', async ({ page, openStory }) => {
    await openStory('inputs/labelled');
    const field = page.locator('#field-input');
    await page.locator('#field-edit-button').tap();
    await expect(field).toBeFocused();
    await page.locator('#field-edit-button').tap();
    await expect(field).not.toBeFocused();
  });

  test('takes no focus while it is disabled', async ({ page, openStory, finger }) => {
    await openStory('inputs/labelled');
    const field = page.getByRole('textbox', { name: 'Edit', disabled: true });
    const { x, y } = await boxOf(field);
    // A locator's own tap would wait for the field to be enabled, so the finger touches the place
    // instead.
    await finger.tap({ x: x + 40, y: y + 30 });
    await expect(page.getByRole('textbox').and(page.locator(':focus'))).toHaveCount(0);
  });

  test('gets the focus that it asks for', async ({ page, openStory }) => {
    await openStory('inputs/auto-focused');
    await expect(page.locator('#code-input')).toBeFocused();
  });

  // Each row makes one test: what surrounds the field, the story, the button that brings it and
  // the id of the field.
  for (const [around, story, button, id] of [
    ['panel', 'layout/panels', '#rising', 'rising-field-input'],
    ['step', 'steps/flow', '#next', 'step-input'],
  ] as const) {
    test(`gets it once the ${around} around it stands still`, async ({ page, openStory }) => {
      await openStory(story);
      // This is not awaited yet: the listener has to be there before the tap that leads to the
      // focus.
      const placeAtFocus = page.evaluate(
        (fieldId) =>
          new Promise<{ x: number; y: number }>((resolve) =>
            document.addEventListener('focusin', ({ target }) => {
              // Other elements may get the focus first. They are passed over until the wanted
              // field has it.
              const field = target as Element;
              const { x, y } = field.getBoundingClientRect();
              // A browser scrolls to whatever gets the focus, even if that is still on its way.
              if (field.id === fieldId) resolve({ x: x + window.scrollX, y: y + window.scrollY });
            }),
          ),
        id,
      );
      await page.locator(button).tap();
      const place = await placeAtFocus;
      // After 400 ms any movement would be over. A field focused while its panel was still rising
      // would now lie higher than the place noted, and fail.
      await page.waitForTimeout(400);
      expect(await boxOf(page.locator(`#${id}`))).toMatchObject(place);
    });
  }

  test('stays in sight when the keyboard takes half of the screen', async ({ page, openStory }) => {
    await openStory('inputs/labelled');
    const last = page.getByRole('textbox').last();
    await last.tap();
    // The smaller window plays the part of the keyboard, and the whole field has to be within what
    // remains.
    await page.setViewportSize({ width: 390, height: 400 });
    await expect(last).toBeInViewport({ ratio: 1 });
  });
});

test('A message field grows with its text, then scrolls, and shows names in their colour', async ({
  page,
  openStory,
}) => {
  await openStory('inputs/composer');
  const field = page.getByRole('textbox', { name: 'Message' });
  const { height } = await boxOf(field);
  await field.press('End');
  await page.keyboard.type('\nOne @Marc');
  // One more line makes the field 20 pixels higher.
  expect((await boxOf(field)).height).toBe(height + 20);
  await expect(page.getByText('@Marc')).toHaveCSS('color', 'rgb(37, 70, 207)');
  await page.keyboard.type('\n2\n3\n4\n5\n6\n7');
  // Six more lines are in by now, so the field has stopped growing and its lower edge must still
  // be on the page: at most 844 - 16 + 8 = 836.
  const bottom = (await boxOf(field)).y + (await boxOf(field)).height;
  // The line that is written is the last, above the page's padding of 16.
  expect(bottom).toBeLessThanOrEqual(844 - 16 + 8);
  await page.keyboard.press('Control+Home');
  await page.keyboard.type('First ');
  await expect(field).toHaveValue(/^First @Anna kommt\nOne/);
  // The top may not rise above 844 - 16 - 130 - 8 = 690. Eight lines of 20 would need 160 pixels,
  // more than the 130 allowed here, so the field has to scroll.
  expect((await boxOf(field)).y).toBeGreaterThan(844 - 16 - 130 - 8);
});

test('The cursor stays where somebody corrects a text that is put in order, or is full', async ({
  page,
  openStory,
}) => {
  await openStory('inputs/plain');
  const groups = page.getByRole('textbox', { name: 'In groups' });
  await groups.press('Home');
  // Three steps to the right pass "06 ". Then 9, 9 and 8 go in and the x is dropped, which gives
  // the digits 06 998 12345678, grouped anew in pairs. The cursor has to stay behind the digit
  // just typed, though the spaces move.
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowRight', '9', '9', 'x', '8']) await groups.press(key);
  await expect(groups).toHaveValue('06 99 81 23 45 67 8');
  // Three presses remove 8, 9 and 9. The fourth passes the space and takes the 6, which leaves 0
  // and 12345678. A cursor thrown to the end would have removed the last digits instead.
  for (let count = 0; count < 4; count += 1) await groups.press('Backspace');
  await expect(groups).toHaveValue('01 23 45 67 8');

  const limited = page.getByRole('textbox', { name: 'Limited' });
  await limited.press('Home');
  // There is room for three letters, so d, e and f are refused. The four emoji behind the cursor
  // stay whole, although each takes two UTF-16 units and could be cut in half.
  await page.keyboard.type('abcdef');
  await expect(limited).toHaveValue(`abc${'👷'.repeat(4)}`);
});

test('A link in a field can be pressed, and the text around it written in', async ({ page, openStory }) => {
  await openStory('inputs/plain');
  const link = page.getByText('https://plans.example/b/3?v=12');
  // The tap reports the address and must not also start the writing, hence the check that the
  // field has no focus.
  await link.tap();
  await expect(page.locator('#pressed')).toHaveText('https://plans.example/b/3?v=12');
  const field = page.getByRole('textbox', { name: 'With links' });
  await expect(field).not.toBeFocused();
  await field.press('End');
  // The line break at the end adds nothing to the value.
  await page.keyboard.type('and\n');
  await expect(field).toHaveValue('Plan: https://plans.example/b/3?v=12 and');
});

test.describe('A search bar', () => {
  test('clears its text and goes on, or cancels and lets the keyboard go', async ({ page, openStory }) => {
    await openStory('inputs/search');
    const field = page.getByRole('textbox', { name: 'Search' }).first();
    const events = page.locator('#events');
    await field.tap();
    await page.keyboard.type('a');
    await page.getByRole('button', { name: 'Empty' }).first().tap();
    // Emptying reports a clear and then a change to an empty text. "Cancel" below reports the same
    // pair again, although the field is empty by then.
    await expect(events).toHaveText('change:a clear change:');
    await expect(field).toBeFocused();
    await expect(page.getByRole('button', { name: 'Empty' })).toHaveCount(0);
    await page.getByRole('button', { name: 'Cancel' }).tap();
    await expect(events).toHaveText('change:a clear change: clear change:');
    await expect(field).not.toBeFocused();
    await expect(page.getByRole('button', { name: 'Cancel' })).toHaveCount(0);
  });

  test('widens out of its button and back, and keeps its text', async ({ page, openStory }) => {
    await openStory('inputs/search');
    await page.locator('#grow').tap();
    const field = page.getByRole('textbox', { name: 'Search' }).last();
    await expect(field).toBeFocused();
    // The field widens step by step, so its width is polled until it is 390 - 32 - 64 = 294.
    await expect.poll(async () => Math.round((await boxOf(field)).width)).toBe(390 - 32 - 64);
    await page.keyboard.type('crane');
    await page.getByRole('button', { name: 'Cancel' }).last().tap();
    await expect(page.locator('#grow')).toBeVisible();
    await expect(field).not.toBeFocused();
    // Unlike the bar above, which is emptied by "Cancel", this one folds up with its text kept.
    await expect(field).toHaveValue('crane');
  });
});
