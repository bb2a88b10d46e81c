/*
 * Checks that each scope sends its own restriction and leaves out the others, though the same
 * choices hold dates and records throughout.
 */
import { buildRoomReportFilters, type ReportChoices } from './filters';

/**
 * Months count from 0, so the range runs from 3 March, 18:40, to 5 March, 9:00. Expected are
 * midnight on the 3rd and the last millisecond of the 5th.
 */
const choices: ReportChoices = {
  scope: 'whole_pool',
  dates: { from: new Date(2027, 2, 3, 18, 40), until: new Date(2027, 2, 5, 9) },
  chosen: { defects: ['crack', 'leak'], logs: ['monday'] },
  includeDocuments: true,
  includeMessages: false,
};
const content = { includeDocuments: true, includeMessages: false };

test.each<[ReportChoices['scope'], object]>([
  ['whole_pool', content],
  ['elements', { ...content, folderIds: ['crack', 'leak', 'monday'] }],
  // The days that were chosen count whole, where the phone is.
  [
    'dates',
    { ...content, dateRange: { from: new Date(2027, 2, 3), until: new Date(new Date(2027, 2, 6).getTime() - 1) } },
  ],
])('an export of %s asks for no more than that', (scope, expected) => {
  expect(buildRoomReportFilters({ ...choices, scope })).toEqual(expected);
});
