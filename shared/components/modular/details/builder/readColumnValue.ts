import { toRawColumnType } from 'shared/core/backend/normalisers/columns';
import type { ModularRecordProperties, ModularRecordProperty } from 'shared/core/domain/record';
import type { SchemaColumn, ZColumnType } from 'shared/core/domain/schema';

/** One choice and several are kept in the same form, as are a text and an automatic number. */
export const holdsSameValues = (one: ZColumnType, other: ZColumnType): boolean =>
  toRawColumnType(one) === toRawColumnType(other);

/** Nothing where the value is left from when the column was of another type: its editor couldn't show it. */
export function readColumnValue(
  { key, type }: SchemaColumn,
  properties: ModularRecordProperties,
): ModularRecordProperty['value'] {
  const property = properties[key];
  return property && holdsSameValues(property.columnType, type) ? property.value : undefined;
}
