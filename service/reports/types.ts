import type { RawReportFormat } from 'shared/core/backend/raw';

/** A file of a record. Only what may be a picture has a path, where its content lies on the disk. */
export type ReportFile = { name: string; path?: string /** What somebody wrote below it, or said. */; words?: string };

/** What a cell of a spreadsheet holds. Numbers and days have a form in which it calculates. */
export type Cell = { text: string; value?: number | Date /** How the value is shown. */; format?: string };

export type Answer = Cell & {
  label: string;
  /** The field's name in templates. */
  reportKey: string;
  files: readonly ReportFile[];
  /** The message that this one answers, in short. */
  quote?: { author: string; text: string };
};

/** A section of the form with its own answers. Those of the sections inside follow as parts of their own. */
export type ReportPart = { title: string /** Who vouches for it. */; note?: string; answers: readonly Answer[] };

/** All that a report says, ready to be sent to another thread. */
export type Report = {
  title: string;
  /** What kind of record it is, and where it belongs. */
  subtitle: string;
  parts: readonly ReportPart[];
  /** Every answer by itself. What was filled in before the form stopped asking for it isn't among them. */
  fields: readonly Answer[];
};

export type Table = { title: string; header: readonly string[]; rows: readonly (readonly Cell[])[] };

export type Format = RawReportFormat | 'pdf';

/** Written by a template where there is one. */
type Written = { format: Format; templatePath?: string };

/** What the other thread is asked for, with its answer. */
export type Jobs = {
  writeReport: { given: Written & { report: Report }; made: Uint8Array };
  /** All in one packed file, each under its title. */
  writeReports: { given: Written & { reports: readonly Report[] }; made: Uint8Array };
  writeTable: { given: Table; made: Uint8Array };
  /** Nothing for a file that is no such document. */
  findTags: { given: { format: RawReportFormat; path: string }; made: readonly string[] | undefined };
};
export type JobName = keyof Jobs;
export type Job = { [Name in JobName]: { name: Name; given: Jobs[Name]['given'] } }[JobName];
