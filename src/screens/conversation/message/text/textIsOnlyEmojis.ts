/** Characters that phones draw as emoji unless told otherwise, and others that a variation selector turns into one. */
const picture =
  '(?:[\\u{1f300}-\\u{1f5ff}\\u{1f600}-\\u{1f64f}\\u{1f680}-\\u{1f6ff}\\u{1f7e0}-\\u{1f7ff}\\u{1f900}-\\u{1faff}' +
  '\\u{1f004}\\u{1f0cf}\\u{1f18e}\\u{1f191}-\\u{1f19a}\\u{1f201}-\\u{1f251}' +
  '\\u231a\\u231b\\u23e9-\\u23ec\\u23f0\\u23f3\\u25fd\\u25fe\\u2614\\u2615\\u2648-\\u2653\\u267f\\u2693\\u26a1\\u26aa' +
  '\\u26ab\\u26bd\\u26be\\u26c4\\u26c5\\u26ce\\u26d4\\u26ea\\u26f2\\u26f3\\u26f5\\u26fa\\u26fd\\u2705\\u270a\\u270b\\u2728' +
  '\\u274c\\u274e\\u2753-\\u2755\\u2757\\u2795-\\u2797\\u27b0\\u27bf\\u2b1b\\u2b1c\\u2b50\\u2b55]' +
  '|[\\u00a9\\u00ae\\u203c-\\u3299]\\ufe0f)';
const skinTone = '[\\u{1f3fb}-\\u{1f3ff}]';
const tags = '[\\u{e0020}-\\u{e007f}]*';
const part = `${picture}\\ufe0f?${skinTone}?${tags}`;
const flag = '[\\u{1f1e6}-\\u{1f1ff}]{2}';
const keycap = '[0-9#*]\\ufe0f?\\u20e3';

const onlyEmojis = new RegExp(`^\\s*(?:(?:${part}(?:\\u200d${part})*|${flag}|${keycap})\\s*)+$`, 'u');

/** More of them are a picture of their own, not a big word. */
const LONGEST = 200;

/** Whether there is nothing but emojis, blanks aside: they speak for themselves and are drawn large. */
export const textIsOnlyEmojis = (text: string): boolean => text.length < LONGEST && onlyEmojis.test(text);
