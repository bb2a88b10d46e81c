import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { PlanningDateUtils } from './dates';
import { OfflineAssignationDetailsSelectors } from './offlineBundles';
import { TimespanUtils } from './timespan';
import type {
  AssignationDetails,
  DayAssignationDetails,
  PlanningAssignationDetailsSlice,
  PlanningAssignationDetailsState,
  Timespan,
} from './types';

const { addDays, getDayDifference, sameDay, startOfDay } = PlanningDateUtils;

/** Work without an end in sight may be given one in a far year, and a phone would count its days for minutes. */
const MOST_DAYS = 366;

/** One item for each day of the assignation from today on. */
function buildDayItemsFromTimespan(today: Date, assignation: AssignationDetails): DayAssignationDetails[] {
  const { start, end } = assignation.timespan;
  const first = Math.max(0, getDayDifference(start, today));
  const count = Math.min(getDayDifference(start, end) - first + 1, MOST_DAYS);
  return Array.from({ length: Math.max(0, count) }, (_, at) => ({ ...assignation, day: addDays(start, first + at) }));
}

const byDayAndId = (one: DayAssignationDetails, other: DayAssignationDetails) =>
  one.day.getTime() - other.day.getTime() || (one.id < other.id ? -1 : 1);

function groupByDay(items: readonly DayAssignationDetails[]): DayAssignationDetails[][] {
  const groups: DayAssignationDetails[][] = [];
  for (const item of items) {
    const group = groups.at(-1);
    if (group?.[0] && sameDay(group[0].day, item.day)) group.push(item);
    else groups.push([item]);
  }
  return groups;
}

const selectState = ({
  planningAssignationDetails,
}: PlanningAssignationDetailsSlice): PlanningAssignationDetailsState => planningAssignationDetails;

export const AssignationDetailsSelectors = {
  selectState,
  /** As the back end sent them. */
  selectRaw: (state: PlanningAssignationDetailsSlice) => selectState(state).assignationDetails,
  selectFetched: (state: PlanningAssignationDetailsSlice) => selectState(state).fetched,
  buildDayItemsFromTimespan,

  /** Only changes with the assignations: whoever shows it over midnight leaves out what is past. */
  selectDayByDay: createSelector([OfflineAssignationDetailsSelectors.selectAllArray], (assignations) => {
    const today = startOfDay(new Date());
    const items = assignations.flatMap((assignation) => buildDayItemsFromTimespan(today, assignation));
    return groupByDay(items.sort(byDayAndId));
  }),

  selectResourcesIdInTimespan: (timespan: Timespan) => selectResourcesIdBetween(+timespan.start, +timespan.end),
};

/** One selector for all spans that are the same. */
const selectResourcesIdBetween = weakMapMemoize((start: number, end: number) =>
  createSelector([OfflineAssignationDetailsSelectors.selectAllArray], (assignations): ReadonlySet<string> => {
    const span = { start: new Date(start), end: new Date(end) };
    const planned = assignations.filter(({ timespan }) => TimespanUtils.intersects(span, timespan));
    return new Set(planned.map(({ resourceId }) => resourceId));
  }),
);
