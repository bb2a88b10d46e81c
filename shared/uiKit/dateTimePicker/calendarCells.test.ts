/*
 * Checks the date arithmetic behind the calendar: the customs of each language, changing clocks,
 * months of unequal length and the last year on offer.
 */
import dayjs from 'dayjs';
import {
  getCalendarCells,
  getCalendarTitle,
  getHours,
  getWeekdays,
  toCalendarDate,
  turnCalendar,
} from './calendarCells';

/**
 * A text without a zone is read as local time, so 10:13 stays 10:13 wherever the tests run.
 */
const at = (text: string, language = 'fr-FR') => toCalendarDate(new Date(text), language);

// 1 May 2027 is a Saturday: its week begins on Monday 26 April or on Sunday 25 April.
test.each([
  ['en-GB', 'Mo', '26', '10'],
  ['en-US', 'Su', '25', '10 AM'],
  ['de-DE', 'Mo', '26', '10'],
])('a calendar in %s begins its weeks and counts its hours as people do there', (language, weekday, day, hour) => {
  const date = at('2027-05-05T10:13:00', language);
  expect(getWeekdays(date)[0]?.label).toBe(weekday);
  expect(getCalendarCells(date, 'days')[0]?.label).toBe(day);
  expect(getHours(date)[10]?.label).toBe(hour);
});

// The grid runs from 1 March to 11 April. Where clocks change on 28 March, 02:30 doesn't exist
// that day and the hour moves, so only the minutes are compared.
test('each day and each hour comes once, also when the clocks change', () => {
  const days = getCalendarCells(at('2027-03-10T02:30:00'), 'days').map(({ date }) => date);
  expect(new Set(days.map((day) => day.format('L'))).size).toBe(42);
  expect(days.filter((day) => day.minute() !== 30)).toEqual([]);
  const hours = getHours(at('2027-03-28T10:30:00')).map(({ label }) => label);
  expect(new Set(hours).size).toBe(hours.length);
});

// A day the new month lacks becomes its last one. Twelve years after 9990 is 10002, beyond the
// last year.
test.each([
  ['days', '9999-12-31T10:00:00', 1, undefined],
  ['days', '2027-01-31T10:00:00', 1, '2027-02-28'],
  ['months', '2028-02-29T10:00:00', -1, '2027-02-28'],
  ['years', '9990-06-01T10:00:00', 1, undefined],
] as const)('turning %s of %s by %s leads to %s', (zoom, date, pages, expected) => {
  expect(turnCalendar(at(date), zoom, pages)?.format('YYYY-MM-DD')).toBe(expected);
});

// The page would run from 9995 to 10006, and is cut after five years.
test('the years end where dates do', () => {
  const last = at('9999-06-01T10:00:00');
  expect(getCalendarTitle(last, 'years')).toBe('9995 – 9999');
  expect(getCalendarCells(last, 'years')).toHaveLength(5);
  expect(dayjs(getCalendarCells(last, 'days')[20]?.date).isValid()).toBe(true);
});
