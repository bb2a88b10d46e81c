import { useMemo } from 'react';
import { type SchemaColumn, type SchemaTree, ZSchemaUtils } from 'shared/core/domain/schema';

const hasNothingToChoose = (column: SchemaColumn) =>
  (column.type === 'selectSingle' || column.type === 'selectMultiple') && Object.keys(column.options).length === 0;

/** The schema with what somebody can fill in for a room that is still to be made. */
export function useRoomTableSchemaForCreation<Schema extends SchemaTree>(schema: Schema): Schema {
  return useMemo(
    () =>
      ZSchemaUtils.withoutSpecificColumns(
        schema,
        (column) => ZSchemaUtils.isColumnAutomated(column) || hasNothingToChoose(column),
      ),
    [schema],
  );
}
