/*
 * Checks how a text is cut into strings and tagged pairs, with nested, unwanted, unclosed and
 * empty tags.
 */
import { cutAtTags } from './taggedText';

const bold = (...pieces: unknown[]) => ({ tag: 'bold', pieces });

test.each([
  ['Type “<bold>OK</bold>” now', ['Type “', bold('OK'), '” now']],
  ['<bold>Use it to <blue>sign</blue>.</bold>', [bold('Use it to ', { tag: 'blue', pieces: ['sign'] }, '.')]],
  ['<bold>Slab <2 m</bold> > <3 m', [bold('Slab <2 m'), ' > <3 m']],
  ['<b>North</b> <Bold>wing</Bold>', ['<b>', 'North', '</b>', ' ', '<Bold>', 'wing', '</Bold>']],
  ['<bold>A <blue>B</bold> C', [bold('A ', '<blue>', 'B'), ' C']],
  ['A</bold> <bold>B', ['A', '</bold>', ' ', '<bold>', 'B']],
  ['<bold></bold>', [bold()]],
  ['', []],
])('%s', (text, pieces) => {
  // Neighbouring strings aren't joined: an unwanted "<b>" stays a piece of its own beside "North".
  expect(cutAtTags(text, ['bold', 'blue'])).toEqual(pieces);
});
