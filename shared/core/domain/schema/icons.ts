/*
 * Picks icon names for columns and for schemas. A column's type gives its icon through a table
 * with a general fallback, and two settings of a column come before that table. Schema icons go
 * through a map of their own, which has no fallback.
 */
import type { ZColumnType } from './columnTypes';
import type { SchemaColumn } from './types';

const typeIcons: Partial<Record<ZColumnType, string>> = {
  attachment: 'image-03',
  automatedAutoIncrement: 'align-left',
  automatedCreatedAt: 'calendar-automatic',
  automatedCreatedBy: 'user-automatic',
  checkbox: 'check',
  currency: 'currency-euro',
  date: 'calendar',
  geolocation: 'map-04',
  join: 'none',
  number: 'hash-01',
  roomName: 'align-left',
  selectMultiple: 'list',
  selectSingle: 'triangle-down',
  signature: 'edit-04',
  user: 'user-01',
};

/**
 * Types missing from the table, such as `shortText` and `longText`, get the fallback.
 */
export const getIconFromColumnType = (type: ZColumnType) => typeIcons[type] ?? 'type-01';

export function getIcon(column: SchemaColumn): string {
  // Any mode but `gallery` shows a file. A gallery falls through to the table and gets `image-03`.
  if (column.type === 'attachment' && column.mode !== 'gallery') return 'file-04';
  if (column.type === 'user' && column.allowMultiple) return 'users-01';
  return getIconFromColumnType(column.type);
}

/** What the icon stored with a schema is called among the app's icons. */
export const schemaIconsMap: Readonly<Record<string, string>> = {
  unchecked: 'check-done-01',
  flag: 'flag-03',
  gallery_empty: 'image-03',
  calendar: 'calendar',
  forms: 'file-06',
  key: 'key-01',
  briefcase: 'briefcase-01',
  tools: 'tool-02',
  clip: 'attachment-01',
  highlighter: 'brush-01',
  paste: 'clipboard',
  'bar-chart': 'bar-chart-01',
  'message-circle-01': 'message-circle-01',
};

/**
 * Undefined for an unmapped name, so the caller has to handle that case.
 */
export const getSchemaIconName = (icon: string): string | undefined => schemaIconsMap[icon];
