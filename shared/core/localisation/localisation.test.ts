/*
 * Checks the choice of language, the translated texts and the writing of numbers and dates. The
 * device language and the tables are mocked, and `start` loads a fresh translation setup for the
 * language it is given. The number and date cases use the formatters directly; the date case sets
 * the locale of the shared formatter before each group of checks.
 */
import type { i18n as I18n } from 'i18next';
import { dateFormatter } from './dateFormatter';
import { findClosestLanguage, getFallbackLanguage, getFallbackLanguages } from './languages';
import { NumberFormatter } from './numberFormatter';

let mockDeviceLanguage = 'fr-CA';
jest.mock('platform/device', () => ({ device: { getLanguage: () => mockDeviceLanguage } }));
jest.mock('./resources', () => {
  const english = {
    greeting: 'Hello {{name}}',
    onlyEnglish: 'Only here',
    results_one: '{{count}} result',
    results_other: '{{count}} results',
    pending: '{{count}} action',
    pending_other: '{{count}} actions',
    failedAt: 'Failed on {{at, YYYY}}',
    hint: 'Last: {{hint}}',
  };
  // Leaves out keys that the English table has, such as `onlyEnglish` and `results`, so that the
  // fallback shows.
  const french = {
    greeting: 'Bonjour {{name}}',
    pending: '{{count}} action fr',
    pending_other: '{{count}} actions fr',
  };
  return {
    i18nResources: {
      'en-GB': { load: async () => english },
      'en-US': { load: async () => english },
      'fr-FR': { load: async () => french },
      'it-IT': { load: () => Promise.reject(new Error('no network')) },
      'de-DE': { load: async () => ({}) },
      'es-ES': { load: async () => ({}) },
    },
  };
});

async function start(language: string): Promise<I18n> {
  mockDeviceLanguage = language;
  // The setup runs when its module loads, so the old copy must go and the language must be set
  // before `require`. Otherwise a second start would keep the first one's language.
  jest.resetModules();
  const { i18n, i18nReady } = require('./i18n') as typeof import('./i18n');
  await i18nReady;
  return i18n;
}

// An exact match comes first, so "en-us" misses "en-US" and takes the first English code in the
// list, "en-GB". "de_DE" has no hyphen, so all of it is compared as the language and matches
// nothing.
test.each([
  ['fr-CA', 'fr-FR'],
  ['en-us', 'en-GB'],
  ['EN-US', 'en-GB'],
  ['en-US', 'en-US'],
  ['de_DE', 'en-GB'],
  ['pt-BR', 'en-GB'],
  [undefined, 'en-GB'],
])('the texts of %s come from %s', (code, expected) => {
  expect(getFallbackLanguage(code)).toBe(expected);
});

test('the fallback chain ends in British English, each code once', () => {
  expect(getFallbackLanguages('de-AT')).toEqual({ 'de-AT': ['de-DE', 'en-GB'] });
  // The closest language and the last fallback are the same here, and the set keeps one of them.
  expect(getFallbackLanguages('en-GB')).toEqual({ 'en-GB': ['en-GB'] });
  expect(getFallbackLanguages()).toBe('en-GB');
  expect(findClosestLanguage(['it-IT'], 'pt-BR')).toBeUndefined();
});

test("texts follow the device's language, then the pool's", async () => {
  const i18n = await start('fr-CA');
  // The language stays the device's own code although its texts come from the "fr-FR" table.
  expect(i18n.language).toBe('fr-CA');
  // The "<" must come out as written, since escaping is turned off.
  expect(i18n.t('greeting', { name: 'Zoé <2 m' })).toBe('Bonjour Zoé <2 m');
  expect(i18n.t('onlyEnglish')).toBe('Only here');
  await i18n.changeLanguage('en-GB');
  expect(i18n.t('greeting', { name: 'Zoé' })).toBe('Hello Zoé');
});

test('a table that cannot be loaded leaves the English texts', async () => {
  const i18n = await start('it-IT');
  expect(i18n.t('greeting', { name: 'Zoé' })).toBe('Hello Zoé');
});

// French treats 0 as singular, and without a `pending_one` the plain `pending` serves. `results`
// takes its plural forms from English; without a count no form is chosen, and the key itself comes
// back.
test.each([
  ['results', { count: 1 }, '1 result'],
  ['results', { count: 1500 }, '1500 results'],
  ['results', {}, 'results'],
  ['pending', { count: 0 }, '0 action fr'],
  ['pending', { count: 2 }, '2 actions fr'],
  ['greeting', {}, 'Bonjour {{name}}'],
  ['failedAt', { at: new Date(2027, 0, 1) }, 'Failed on 2027'],
  ['failedAt', { at: 'yesterday' }, 'Failed on yesterday'],
  ['hint', { hint: '<bold>ab</bold>**' }, 'Last: <bold>ab</bold>**'],
  ['A sentence. With: punctuation {{name}}', { name: 'x' }, 'A sentence. With: punctuation x'],
])('t(%j, %j)', async (key, values, expected) => {
  const i18n = await start('fr-FR');
  expect(i18n.t(key, values)).toBe(expected);
});

test('numbers and amounts', () => {
  const british = new NumberFormatter('en-GB');
  expect(british.formatNumber(1234.5, 'kg')).toBe('1,234.5\u202fkg');
  expect(british.formatCurrency(10)).toBe('€10.00');
  expect(british.getCurrencySymbolFromCode('GBP')).toBe('£');
  expect(british.getCurrencySymbolFromCode('pounds')).toBe('€');
  // In German a full stop groups thousands, so "12.5" reads as 125, while the French comma below
  // marks decimals.
  expect(new NumberFormatter('de-DE').parseLocaleNumber('12.5')).toBe(125);
  expect(new NumberFormatter('fr-FR').parseLocaleNumber('12,5')).toBe(12.5);
  expect(new NumberFormatter('es-ES').parseLocaleNumber('')).toBe(0);
  // An underscore isn't valid in a locale code, yet the number still gets its German comma.
  expect(new NumberFormatter('de_DE').formatNumber(1.5)).toBe('1,5');
});

test('dates are told from the day that the reader lives in', () => {
  // Ten past midnight puts 23:55 only 15 minutes back, yet it must read as yesterday: days are
  // counted from midnight, not in elapsed hours. The 11th, four days back, gets its weekday; the
  // 2nd, 13 days back, its date; 31 December also its year, which differs.
  const now = new Date(2027, 0, 15, 0, 10);
  dateFormatter.setLocale('en-GB');
  const labels = [
    new Date(2027, 0, 15, 0, 5),
    new Date(2027, 0, 14, 23, 55),
    new Date(2027, 0, 11, 8, 30),
    new Date(2027, 0, 2),
    new Date(2026, 11, 31),
  ].map((date) => dateFormatter.getRelativeLabel(date, now));
  expect(labels).toEqual(['00:05', 'yesterday, 23:55', 'Monday, 08:30', '2 January', '31 December 2026']);
  dateFormatter.setLocale('de-DE');
  expect(dateFormatter.getRelativeLabel(new Date(2027, 0, 2), now)).toBe('2. Januar');
  expect(dateFormatter.format(new Date(2027, 0, 2, 8, 30))).toBe('Samstag, 2. Januar 2027 08:30');
  dateFormatter.setLocale('fr-FR');
  // 0 and -1 have words of their own, while -3 loses its sign to fill "il y a 3 jours".
  expect([0, -1, -3].map((offset) => dateFormatter.formatRelativeDelta(offset, 'days'))).toEqual([
    'aujourd’hui',
    'hier',
    'il y a 3 jours',
  ]);
});
