/*
 * Pins down which texts count as emojis alone, including joined sequences, flags, keycaps, blanks,
 * a lone surrogate and excessive length.
 */
import { textIsOnlyEmojis } from './textIsOnlyEmojis';

test.each([
  ['👍', true],
  [' 👍🏽 👷🏽‍♀️\n👨‍👩‍👧 ', true],
  ['🇫🇷🇪🇸', true],
  ['🏴󠁧󠁢󠁳󠁣󠁴󠁿 1️⃣ ❤️ ☎️ ⌚', true],
  ['Ok 👍', false],
  ['👍 @everyone', false],
  ['12 #', false],
  ['© ™ ✓ → ☎', false],
  ['\ud83d', false],
  ['  ', false],
  ['', false],
  ['😀'.repeat(5000), false],
])('%j: %s', (text, isOnly) => {
  expect(textIsOnlyEmojis(text)).toBe(isOnly);
});
