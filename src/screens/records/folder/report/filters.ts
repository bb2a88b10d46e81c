/*
 * Defines what people can choose for an export and turns it into filters for the back end. Dates
 * and records that were entered for another scope stay in the choices but are left out of the
 * filters.
 */
import type { Given, RawRoomReportFilters } from 'shared/core/backend/raw/calls';

export type ReportScope = 'whole_pool' | 'dates' | 'elements';

export type DateRange = { from: Date; until: Date };

export type ReportChoices = {
  scope: ReportScope;
  dates: DateRange;
  /** Ids of records by schema id. */
  chosen: Readonly<Record<string, readonly string[]>>;
  includeDocuments: boolean;
  includeMessages: boolean;
};

export type RoomReportFilters = Given<RawRoomReportFilters>;

function toWholeDays({ from, until }: DateRange): DateRange {
  // `setHours` changes a date in place. These dates are also held in the form's state, so copies
  // are changed instead.
  const [start, end] = [new Date(from), new Date(until)];
  start.setHours(0, 0, 0, 0);
  end.setHours(23, 59, 59, 999);
  return { from: start, until: end };
}

/** What the back end is to put into the export. */
export function buildRoomReportFilters(choices: ReportChoices): RoomReportFilters {
  const { scope, dates, chosen, includeDocuments, includeMessages } = choices;
  return {
    includeDocuments,
    includeMessages,
    ...(scope === 'dates' && { dateRange: toWholeDays(dates) }),
    ...(scope === 'elements' && { folderIds: Object.values(chosen).flat() }),
  };
}
