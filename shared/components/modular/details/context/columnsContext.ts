import { useMemo } from 'react';
import { isIncrementTitle, type ModularRecordProperties, ModularRecordUtils } from 'shared/core/domain/record';
import {
  type SchemaColumn,
  type SchemaLockLookup,
  type SectionLockInfo,
  ZSchemaRemarkableColumns,
  ZSchemaUtils,
} from 'shared/core/domain/schema';

/** What a screen says about one column of the records that it shows. */
export type ModularColumnContext = {
  /** Without it the column may be written. */
  editable?: (properties: ModularRecordProperties, recordId: string) => boolean;
  /** Of the section that holds the column. */
  getSectionLockInfo?: (properties: ModularRecordProperties) => SectionLockInfo;
  /** Begins with the cursor in the column's field. */
  autoFocus?: boolean;
  /** Whether nobody has written this text. What somebody types then takes its place. */
  isProvisional?: (text: string) => boolean;
};

export type ModularColumnsContext = {
  /** By column key. */
  columns: Readonly<Record<string, ModularColumnContext>>;
  getSectionLockInfoFromSectionKey?: (sectionKey: string, properties: ModularRecordProperties) => SectionLockInfo;
};

/** Of a column that the screen says nothing about. */
export const EMPTY_COLUMN_CONTEXT: ModularColumnContext = Object.freeze({});

/** Keeps people from writing into locked sections, and into what the back end fills in. */
export function useDefaultModularColumnContext(
  lockLookup: SchemaLockLookup,
  columns: readonly SchemaColumn[],
  /** Of the schema. Its new records are called by it. */
  name?: string,
): ModularColumnsContext {
  return useMemo(() => {
    const getLockInfo = (key: string, properties: ModularRecordProperties) =>
      ModularRecordUtils.getSectionLockInfoWithSchemaLockLookup(lockLookup, properties, key);
    const toColumnContext = (column: SchemaColumn): ModularColumnContext => ({
      editable: (properties) => !ZSchemaUtils.isReadOnlyColumn(column) && !getLockInfo(column.key, properties).isLocked,
      getSectionLockInfo: (properties) => getLockInfo(column.key, properties),
      ...(name !== undefined &&
        column.key === ZSchemaRemarkableColumns.TITLE && {
          isProvisional: (text: string) => isIncrementTitle({ name }, text),
        }),
    });
    return {
      columns: Object.fromEntries(columns.map((column) => [column.key, toColumnContext(column)])),
      getSectionLockInfoFromSectionKey: getLockInfo,
    };
  }, [lockLookup, columns, name]);
}
