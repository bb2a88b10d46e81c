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

/** One item for each day of the assignation from today on. */
function buildDayItemsFromTimespan(today: Date, assignation: AssignationDetails): DayAssignationDetails[] {
  const { start, end } = assignation.timespan;
  const lastDay = getDayDifference(start, end);
  const items: DayAssignationDetails[] = [];
  for (let at = Math.max(0, getDayDifference(start, today)); at <= lastDay; at++) {
    items.push({ ...assignation, day: addDays(start, at) });
  }
  return items;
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
