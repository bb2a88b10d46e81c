/*
 * Pins down when a name counts as taken: case, accents and outer spaces don't matter, but
 * "etudes-plans" lacks the spaces around the sign and stays a name of its own.
 */
import { getOfferedCategories } from './offeredCategories';

test.each([
  ['Études & Plans', 'etudes - plans', false],
  ['Études & Plans', 'etudes-plans', true],
  [' Œuvres ', 'OEUVRES', false],
  ['Сметы', 'Чертежи', true],
  ['Сметы', 'сметы', false],
])('%s beside a folder %s is offered: %s', (name, taken, isOffered) => {
  expect(getOfferedCategories([{ id: 'category', name }], [{ name: taken }])).toHaveLength(isOffered ? 1 : 0);
});
