/*
 * Each row gives a name, the selection here, the stored choice before and after the change, and
 * the outcome. Order counts, as `toEqual` compares arrays by position.
 */
import { rebaseSelection } from './selection';

test.each([
  ['nothing here', ['a', 'b'], ['a', 'b'], ['c'], ['c']],
  ['a tick here, another there', ['a', 'b'], ['a'], ['a', 'c'], ['a', 'c', 'b']],
  ['a tick taken away here', ['a'], ['a', 'b'], ['a', 'b', 'c'], ['a', 'c']],
  ['a tick taken away there', ['a', 'b', 'c'], ['a', 'b'], ['a'], ['a', 'c']],
  ['the same tick on both sides', ['a', 'b'], ['a'], ['b', 'a'], ['b', 'a']],
])('%s', (_, selection, before, stored, expected) => {
  expect(rebaseSelection(selection, before, stored)).toEqual(expected);
});
