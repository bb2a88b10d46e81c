import { findColumn } from './properties';
import type { ModularRecord } from './types';

type WithProperties = Pick<ModularRecord, 'properties'>;

export const getModularFolderHighlighedCheckboxValue = (columnKey: string | undefined, record: WithProperties) =>
  columnKey ? findColumn(record.properties, columnKey, 'checkbox') : undefined;

/** "2/5": how many of the records are checked. */
export function getCompletedCheckboxRatio(records: readonly WithProperties[], columnKey?: string): string {
  const completed = columnKey ? records.filter(({ properties }) => properties[columnKey]?.value) : [];
  return `${completed.length}/${records.length}`;
}

/** Beside a schema's name: how many records there are, and how many of them are done if one can tell. */
export const getModularFolderSummary = (columnKey: string | undefined, records: readonly WithProperties[]) =>
  columnKey ? getCompletedCheckboxRatio(records, columnKey) : String(records.length);
