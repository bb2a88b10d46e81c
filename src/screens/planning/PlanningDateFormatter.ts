/*
 * Words the heading of a day in the planning, relative to the current time.
 */
import { dateFormatter } from 'shared/core/localisation/dateFormatter';
import { PlanningDateUtils } from 'shared/core/modules/planning';
import { capitalise } from 'shared/core/runtime/helpers';

const longDay = { weekday: 'long', day: 'numeric', month: 'long' } as const;

export const PlanningDateFormatter = {
  /** "Today", then "Tuesday 5 January". */
  formatMobileViewDay(day: Date): string {
    const distance = PlanningDateUtils.getDayDifference(new Date(), day);
    // A distance of 0 gets the relative wording. Tomorrow, at 1, is already written out as a date.
    return capitalise(
      distance < 1 ? dateFormatter.formatRelativeDelta(distance, 'days') : dateFormatter.formatAbsolute(day, longDay),
    );
  },
};
