/*
 * Checks that an acronym comes from the name fields, and from the username when both of these are
 * empty.
 */
import { buildUserAcronym } from '.';

test.each([
  ['Marie', 'Dupont', '', 'MDU'],
  ['Marie', '', '', 'MAR'],
  ['Al', '', '', 'AL'],
  ['', 'Dupont', 'marie', undefined],
  ['', '', 'jean_dupont', 'JDU'],
  ['', '', 'jean-pierre', 'JEA'],
  ['', '', '12345', undefined],
  ['', '', '', undefined],
])('%s %s (%s) is %s', (firstName, lastName, username, expected) => {
  expect(buildUserAcronym({ firstName, lastName, username })).toBe(expected);
});
