/*
 * Checks the emoji data and the functions around it without drawing anything: skin tones, short
 * names, the spread of columns, and the search with its keywords.
 */
import { buildEmojiRows } from './emojiRows';
import { charFromEmojiObject, emojiList, getEmoji } from './emojis';
import { evenlySpread } from './evenlySpread';
import { getLocalizedKeywordsForEmoji } from './keywords';
import type { SkinToneVariant } from './skinTones';

// The tractor has no skin tones, so asking for one must leave it as it is.
test.each([
  ['wave', 'medium', '👋🏽'],
  ['wave', 'default', '👋'],
  ['muscle', 'dark', '💪🏿'],
  ['tractor', 'light', '🚜'],
] satisfies [string, SkinToneVariant, string][])('%s in the tone "%s" is %s', (name, variant, expected) => {
  const emoji = emojiList.find(({ short_names }) => short_names.includes(name));
  expect(emoji && charFromEmojiObject(emoji, variant)).toBe(expected);
});

test('an emoji is known by each of its short names', () => {
  expect([getEmoji('camera'), getEmoji('thumbsup'), getEmoji('+1'), getEmoji('nothing')]).toEqual([
    '📷',
    '👍',
    '👍',
    undefined,
  ]);
});

// At 361, seven emojis of 40 take 280, and the remaining 81 make six gaps of 13.5. An eighth
// column would need 8 × 40 + 7 × 8 = 376.
test.each([
  [328, 7, 8],
  [361, 7, 13.5],
  [288, 6, 9.6],
])('a width of %d takes %d columns, %d apart', (width, numColumns, gap) => {
  expect(evenlySpread(width, 40, 8)).toEqual({ numColumns, gap });
});

test('people find emojis in their own language', () => {
  expect(getLocalizedKeywordsForEmoji('⭐', 'fr-FR')).toContain('étoile');
  expect(getLocalizedKeywordsForEmoji('✍️', 'de-DE')).toContain('Schreiben');
  // A language without words gives an empty list, not the words of another language.
  expect(getLocalizedKeywordsForEmoji('⭐', 'nl-NL')).toEqual([]);
  // All have words in every language, whatever form their characters take in the data.
  const characters = emojiList.map((emoji) => charFromEmojiObject(emoji));
  for (const language of ['en-GB', 'fr-FR', 'it-IT', 'de-DE', 'es-ES']) {
    // Comparing the characters left without words, instead of counting them, makes a failure name
    // them.
    expect(characters.filter((character) => getLocalizedKeywordsForEmoji(character, language).length === 0)).toEqual(
      [],
    );
  }
});

test('a search finds with and without accents, in the language of the workspace', () => {
  const find = (searchText: string, language?: string) =>
    buildEmojiRows({ searchText, language, recent: ['👍'], numColumns: 7 });
  // Without this, the two comparisons below would also pass if nothing were found at all.
  expect(find('étoile', 'fr-FR').length).toBeGreaterThan(0);
  expect(find('Etoile', 'fr-FR')).toEqual(find('étoile', 'fr-FR'));
  expect(find('étoile ', 'fr-FR')).toEqual(find('étoile', 'fr-FR'));
  expect(find('étoile', 'de-DE')).toEqual([]);
  // Without a search the recent emojis come first, as one row that holds all their lines.
  expect(find('')[0]).toEqual({ kind: 'recent', lines: [['👍']] });
});
