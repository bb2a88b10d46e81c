/*
 * Checks where the cursor lands once a typed text is replaced, with a bar marking it in both
 * texts.
 */
import { findCursor } from './findCursor';

test.each([
  ['a digit typed into a number', '06 192| 34 56', '06 19 2|3 45 6'],
  ['a digit deleted from it', '06 1| 34 56', '06 1|3 45 6'],
  ['a blank deleted, which comes back', '06 12|34', '06 12| 34'],
  ['a capital in an address', 'ann.B|@c.example', 'ann.b|@c.example'],
  ['a blank refused by it', 'ann |@c.example', 'ann|@c.example'],
  ['a letter refused behind a blank', 'abc X|def', 'abc |def'],
  ['a text replaced by another', 'ab|c', 'xyz 12|3'],
])('the cursor stays where somebody writes: %s', (_, typed, shown) => {
  // In the first row four digits follow the bar, so the place is 7, in front of "3 45 6".
  const place = findCursor(typed.replace('|', ''), typed.indexOf('|'), shown.replace('|', ''));
  expect(place).toBe(shown.indexOf('|'));
});
