/*
 * Pins the initials for names with separators, punctuation and accents, where only plain letters
 * and digits count.
 */
import { buildPoolAcronym } from './buildPoolAcronym';

test.each([
  ['Acme Corp', 'AC'],
  ['acme', 'A'],
  ['12 rue Haute', '1R'],
  ['Acme_  -Corp', 'AC'],
  ['Acme & Co', 'A'],
  ['Acme.Corp', 'A'],
  ['Été Construction', 'T'],
  ['Équipe Nord', 'QN'],
  ['!!!', ''],
])('%s is %s', (name, acronym) => {
  expect(buildPoolAcronym(name)).toBe(acronym);
});
