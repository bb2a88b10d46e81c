import { useMemo, useRef } from 'react';
import type { ModularRecordProperty } from 'shared/core/domain/record';
import { type SchemaColumn, type ZColumnType, ZSchemaUtils } from 'shared/core/domain/schema';
import type { ModernFile } from 'shared/core/files/modernFile';
import { isColumnValueNonEmpty } from 'shared/core/modules/modularFolder';
import { isEqual } from 'shared/core/modules/poolMember';
import type { SetModularValue } from '../editors';
import { holdsSameValues, readColumnValue } from './readColumnValue';
import type { ModularDetailsParameters, WrittenValue } from './types';

type Source = Pick<
  ModularDetailsParameters,
  'id' | 'rootSection' | 'recordProperties' | 'updateRecord' | 'keepLostValue' | 'updateRecordSignature'
>;

const writtenTypes: ReadonlySet<ZColumnType> = new Set([
  'attachment',
  'checkbox',
  'currency',
  'date',
  'geolocation',
  'longText',
  'number',
  'selectMultiple',
  'selectSingle',
  'shortText',
  'user',
  'roomMembers',
]);

/** An empty text is no other value than none at all. */
const toContent = (value: unknown) =>
  value !== null && isColumnValueNonEmpty({ value } as ModularRecordProperty) ? value : undefined;

/** What was last given for this record. Another one in its place begins anew: what is still to be written stays apart. */
function useLatestOfRecord(source: Source): { readonly current: Source } {
  const holder = useRef({ current: source });
  if (holder.current.current.id !== source.id) holder.current = { current: source };
  holder.current.current = source;
  return holder.current;
}

/**
 * Gives for each column the function that writes into it, always the same one: whatever changes in the record or in its
 * schema, it finds its column when it's called. It leaves alone what is there already. Fields are written each time
 * that somebody leaves them, and without network the same text once more would later replace a colleague's.
 */
export function useColumnSetters(source: Source): (column: SchemaColumn) => SetModularValue | undefined {
  const latest = useLatestOfRecord(source);
  return useMemo(() => {
    const setters = new Map<string, SetModularValue | undefined>();

    /** `written` is the column as it was when its editor began. */
    function write(written: SchemaColumn, value: WrittenValue | undefined): void {
      const { id, rootSection, recordProperties, updateRecord, keepLostValue } = latest.current;
      const column = ZSchemaUtils.findColumn(rootSection, written.key);
      if (!column) console.error(`Column with key ${written.key} does not exist`);
      if (!column || !holdsSameValues(column.type, written.type)) {
        if (toContent(value) !== undefined) keepLostValue?.({ id, column: written, value });
        return;
      }
      const stored = readColumnValue(column, recordProperties);
      const isThere = isEqual(toContent(stored), toContent(value));
      if (!isThere) updateRecord({ id, column, value });
    }

    function makeSetter(column: SchemaColumn): SetModularValue | undefined {
      const { key, type } = column;
      if (type === 'signature')
        return (value) => latest.current.updateRecordSignature(key, value as ModernFile | undefined);
      return writtenTypes.has(type) ? (value) => write(column, value) : undefined;
    }

    return (column) => {
      const name = `${column.type} ${column.key}`;
      if (!setters.has(name)) setters.set(name, makeSetter(column));
      return setters.get(name);
    };
  }, [latest]);
}
