import dayjs from 'dayjs';

/** Calendar days where the phone is. They are 23 or 25 hours long when the clocks change. */
export const PlanningDateUtils = {
  startOfDay: (date: Date): Date => dayjs(date).startOf('day').toDate(),

  /** Negative when the second day comes first. */
  getDayDifference: (from: Date, to: Date): number =>
    Math.round(dayjs(to).startOf('day').diff(dayjs(from).startOf('day'), 'day', true)),

  /** At the same time of day. */
  addDays: (date: Date, days: number): Date => dayjs(date).add(days, 'day').toDate(),

  sameDay: (a: Date, b: Date): boolean => dayjs(a).isSame(b, 'day'),

  clone: (date: Date): Date => new Date(date),
};
