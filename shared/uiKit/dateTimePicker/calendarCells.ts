import dayjs, { type Dayjs } from 'dayjs';
import { getDateLocale } from 'shared/core/localisation/dateLocale';

/** How far around a date the picker shows others, from near to far. */
export const zooms = ['days', 'months', 'years'] as const;
export type Zoom = (typeof zooms)[number];

export type CalendarCell = { date: Dayjs; label: string; isOutside?: boolean };

const DAYS_IN_WEEK = 7;
const WEEKS_IN_SIGHT = 6;
const YEARS_IN_SIGHT = 12;
/** Outside of these, dates are written with another number of digits. */
const FIRST_YEAR = 1000;
const LAST_YEAR = 9999;

const count = (length: number) => Array.from({ length }, (_, index) => index);
/** Most dates that people look for are still to come. */
const getFirstYear = (date: Dayjs) => date.year() - YEARS_IN_SIGHT / 3;

export const toCalendarDate = (date: Date, language: string): Dayjs => dayjs(date).locale(getDateLocale(language));

export const getWeekdays = (date: Dayjs): CalendarCell[] =>
  count(DAYS_IN_WEEK).map((index) => {
    const day = date.startOf('week').add(index, 'day');
    return { date: day, label: day.format('dd') };
  });

/** What there is to choose from around the date. */
export function getCalendarCells(date: Dayjs, zoom: Zoom): CalendarCell[] {
  if (zoom === 'months') {
    return count(12).map((month) => ({ date: date.month(month), label: date.month(month).format('MMM') }));
  }
  if (zoom === 'years') {
    return count(YEARS_IN_SIGHT)
      .map((index) => getFirstYear(date) + index)
      .filter((year) => year >= FIRST_YEAR && year <= LAST_YEAR)
      .map((year) => ({ date: date.year(year), label: String(year) }));
  }
  const start = date.startOf('month').startOf('week');
  return count(DAYS_IN_WEEK * WEEKS_IN_SIGHT).map((index) => {
    // Days have 23 or 25 hours twice a year: the time of day is set once the day is known.
    const day = start.add(index, 'day').hour(date.hour()).minute(date.minute());
    return { date: day, label: String(day.date()), isOutside: day.month() !== date.month() };
  });
}

export function getCalendarTitle(date: Dayjs, zoom: Zoom): string {
  if (zoom === 'days') return date.format('MMMM YYYY');
  if (zoom === 'months') return date.format('YYYY');
  const firstYear = getFirstYear(date);
  return `${Math.max(firstYear, FIRST_YEAR)} – ${Math.min(firstYear + YEARS_IN_SIGHT - 1, LAST_YEAR)}`;
}

/** The date on the page before or after, nothing where there is none. */
export function turnCalendar(date: Dayjs, zoom: Zoom, pages: number): Dayjs | undefined {
  const years = zoom === 'years' ? YEARS_IN_SIGHT * pages : pages;
  const turned = zoom === 'days' ? date.add(pages, 'month') : date.add(years, 'year');
  return turned.year() >= FIRST_YEAR && turned.year() <= LAST_YEAR ? turned : undefined;
}

/** As the language counts them: "14", or "2 PM". */
export const formatHour = (date: Dayjs): string =>
  date.format(date.hour(13).minute(0).format('LT').includes('13') ? 'HH' : 'h A');

/** Once a year the clocks leave one out. */
export const getHours = (date: Dayjs): CalendarCell[] =>
  count(24)
    .map((hour) => date.hour(hour))
    .filter((time, hour) => time.hour() === hour)
    .map((time) => ({ date: time, label: formatHour(time) }));

const MINUTES_STEP = 5;

export const getMinutes = (date: Dayjs): CalendarCell[] =>
  count(60 / MINUTES_STEP).map((index) => {
    const minute = date.minute(index * MINUTES_STEP);
    return { date: minute, label: minute.format('mm') };
  });
