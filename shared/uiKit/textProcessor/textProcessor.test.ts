/*
 * Checks how texts are cut into links, painted words and plain pieces. Most samples go through
 * mark, which joins the pieces into one marked string, so a single comparison covers what was
 * found, where it ends and which address it opens. The order of the matchers matters throughout,
 * since a character belongs to the first one that found it.
 */
import { findPieces } from './findPieces';
import {
  customAutoLinkUrlMatcher,
  frenchPhoneMatcher,
  getTextProcessorRegex,
  IntlPhoneMatcher,
  type LinkMatcher,
  mailMatcher,
} from './matchers';

const linkMatchers = [mailMatcher, customAutoLinkUrlMatcher, frenchPhoneMatcher, IntlPhoneMatcher];
/**
 * Without isPaint a found word would be hidden from the web address matcher too, and would break
 * the link around it.
 */
const buildHighlights = (...words: string[]): LinkMatcher[] =>
  getTextProcessorRegex(words).map(({ pattern }) => ({ pattern, isPaint: true }));

/** The text with its finds: "[piece](address)" for links, "{piece}" for what is painted. */
const mark = (text: string, matchers: readonly LinkMatcher[] = linkMatchers) =>
  findPieces(text, matchers)
    .map(({ text: piece, found }) => {
      // A link's groups hold the whole match even if painting has split it, so each of its pieces
      // gets the full address.
      if (!found) return piece;
      return found.by.getLinkUrl ? `[${piece}](${found.by.getLinkUrl(found.groups)})` : `{${piece}}`;
    })
    .join('');

// Where undefined is expected, the default parameter puts in the text itself: nothing in that row
// may become a link.
test.each([
  ['at 06 12 34 56 78.', 'at [06 12 34 56 78](tel:0612345678).'],
  ['Tel:06.12.34.56.78', 'Tel:[06.12.34.56.78](tel:0612345678)'],
  ['0612 345 678', '[0612 345 678](tel:0612345678)'],
  ['+33 6 12 34 56 78', '[+33 6 12 34 56 78](tel:+33612345678)'],
  ['+33 (0)6 12 34 56 78', '[+33 (0)6 12 34 56 78](tel:+33612345678)'],
  ['0033 (0) 612345678', '[0033 (0) 612345678](tel:0033612345678)'],
  ['06 12 34 56 78 90', '[06 12 34 56 78](tel:0612345678) 90'],
  ['+33 06 12 34 56 78', '+33 [06 12 34 56 78](tel:0612345678)'],
  ['6 12 34 56 78, 0 6 12 34 56 78, 06  12 34 56 78, 06 12 34 56 7', undefined],
  ['00 33 6 12 34 56 78, no. 061234567890', undefined],
  [
    '+49 (0)170 1234567 or +1 (212) 555-0123',
    '[+49 (0)170 1234567](tel:+491701234567) or [+1 (212) 555-0123](tel:+12125550123)',
  ],
  ['+49 0211 123 456, 0171 23 45 67 89', '[+49 0211 123 456](tel:+49211123456), 0171 23 45 67 89'],
  ['+49 171 2345678 10 Uhr', '[+49 171 2345678](tel:+491712345678) 10 Uhr'],
  ['+225 07 08 09 10 11', '[+225 07 08 09 10 11](tel:+2250708091011)'],
  ['05.03.2025 14:30, 15.05.2025 08.30, 05.03.25 14.30, 12.03.25-14.03.25, 05-03-2025 14h', undefined],
  ['+1 500 000 €, +4 350 000, +500 000 000, +1234.567 m, +104.50 103.20, +245.37 245.12', undefined],
  ['+39 (0)6 1234 5678', '[+39 (0)6 1234 5678](tel:+390612345678)'],
  ['1+12 345 678, +12 345', undefined],
])('phone numbers: %s', (text, expected = text) => {
  expect(mark(text)).toBe(expected);
});

// Brackets opened within the address belong to it, so "b_(c)" keeps its own and leaves the outer
// one to the sentence. "Https" is lowered in the address only, not in the text.
test.each([
  ['see https://a.example/b, then.', 'see [https://a.example/b](https://a.example/b), then.'],
  ['see https://a.example.', 'see [https://a.example](https://a.example).'],
  [
    'xhttp://me:pw@a-b.example:8080/?q=é#x y',
    'x[http://me:pw@a-b.example:8080/?q=é#x](http://me:pw@a-b.example:8080/?q=é#x) y',
  ],
  [
    'https://a..example https://a.example?q=1',
    '[https://a](https://a)..example [https://a.example?q=1](https://a.example?q=1)',
  ],
  ['Https://a.example a.example http://', '[Https://a.example](https://a.example) a.example http://'],
  ['(see https://a.example/b_(c)).', '(see [https://a.example/b_(c)](https://a.example/b_(c))).'],
  [
    '[https://a.example/b?] “https://bücher.example/é”',
    '[[https://a.example/b](https://a.example/b)?] “[https://bücher.example/é](https://bücher.example/é)”',
  ],
  ['https://a.example/0612345678', '[https://a.example/0612345678](https://a.example/0612345678)'],
])('web addresses: %s', (text, expected = text) => {
  // The mail matcher is left out: asked first, it would take "pw@a-b.example" out of the address
  // that holds a name and a password.
  expect(mark(text, linkMatchers.slice(1))).toBe(expected);
});

test('mail addresses', () => {
  expect(mark('a.b+c@büro.example. Slab <2 m @ 3 €')).toBe(
    '[a.b+c@büro.example](mailto:a.b+c@büro.example). Slab <2 m @ 3 €',
  );
});

// A painted "34" hides two digits from the phone matchers, so no number is found there. Empty and
// blank words are dropped, since a space would otherwise be painted everywhere.
test.each([
  [['34'], '06 12 34 56 78', '06 12 {34} 56 78'],
  [['b'], 'https://a.example/b/c', '[https://a.example/](https://a.example/b/c){b}[/c](https://a.example/b/c)'],
  [['(2', '.*', '', ' '], 'a (2 .* b', 'a {(2} {.*} b'],
  [['plan', 'planning'], 'planning, plan', '{planning}, {plan}'],
  [['a'], 'mail a@b.example', 'm{a}il [a@b.example](mailto:a@b.example)'],
])('search words %j in "%s"', (words, text, expected) => {
  // Mail addresses are asked before the words and so are never painted; the other links come after
  // them.
  expect(mark(text, [mailMatcher, ...buildHighlights(...words), ...linkMatchers.slice(1)])).toBe(expected);
});

test('a pattern that somebody left in the middle of another text finds all the same', () => {
  const pattern = /a/g;
  // This leaves lastIndex at 4, past the end of "abc": matchAll would start from there if
  // findPieces didn't copy the pattern.
  pattern.test('xxxa');
  expect(mark('abc', [{ pattern }])).toBe('{a}bc');
});

test.each([
  ['letters', 'a'],
  ['digits', '0'],
  ['beginnings of addresses', 'https://a.'],
  ['brackets in an address', 'https://a.example/(b'],
  ['beginnings of mail addresses', 'a@a.'],
  ['dots and hyphens', '.-'],
  ['numbers', '+33 6 12 34 56 78 '],
])('100,000 characters of %s take no longer than a blink', (_, part) => {
  // A broken count is rounded down by repeat: 18 characters go in 5,555 times, which makes 99,990.
  const text = part.repeat(100_000 / part.length);
  const before = process.cpuUsage();
  expect(
    findPieces(text, [...linkMatchers, ...buildHighlights('https', 'a')])
      .map((piece) => piece.text)
      .join(''),
  ).toBe(text);
  // Its own time: on a busy machine the clock counts that of others, too.
  expect(process.cpuUsage(before).user / 1000).toBeLessThan(1000);
});
