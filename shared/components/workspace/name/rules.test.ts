/*
 * Checks how names are cleaned and which rules they break. Cleaning runs both letter by letter and
 * on the whole text, since the two can differ.
 */
import { cleanValue, findBrokenNameRules } from './rules';

/**
 * For "a  b" the held text goes "a", "a-", then "a--" shrinks to "a-", then "a-b".
 */
const type = (text: string) => Array.from(text).reduce((held, letter) => cleanValue(held + letter), '');

test.each([
  ['My Team', 'my-team', 'my-team'],
  ['café', 'caf-', 'caf-'],
  ['a  b_.c', 'a-b-c', 'a-b--c'],
  ['a🏗b', 'a-b', 'a-b'],
])('"%s" becomes "%s" when typed and "%s" when pasted', (text, typed, pasted) => {
  expect(type(text)).toBe(typed);
  expect(cleanValue(text)).toBe(pasted);
});

test.each([
  ['', ['nameTooShort']],
  ['-A', ['nameTooShort']],
  ['a-b', []],
  ['a--b', []],
  ['ab-', ['nameInvalidStartEnd']],
  ['Étage', ['nameNotLowerCase', 'nameInvalidCharacters', 'nameInvalidStartEnd']],
])('"%s" breaks %j', (name, rules) => {
  expect(findBrokenNameRules(name)).toEqual(rules.map((rule) => `newWorkspace.validation.${rule}`));
});
