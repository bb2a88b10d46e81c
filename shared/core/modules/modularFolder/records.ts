import type { ModularFolder, ModularRecordProperties, ModularRecordProperty } from '../../domain/record/types';
import { getSchemaTitleColumn } from '../../domain/schema/columns';
import { ZSchemaRemarkableColumns } from '../../domain/schema/columnTypes';
import type { SchemaTree } from '../../domain/schema/types';

/** Every pending change says on the record that it is there. */
export function incrementPendingOperations(record: Pick<ModularFolder, 'pendingOptimisticOperations'>): void {
  record.pendingOptimisticOperations = (record.pendingOptimisticOperations ?? 0) + 1;
}

/** False and null are values: somebody has chosen them. */
export function isColumnValueNonEmpty({ value }: ModularRecordProperty): boolean {
  return value !== undefined && value !== '' && !(Array.isArray(value) && value.length === 0);
}

/** A record that the back end names needs any value at all, every other one a title. */
export function filterCreateableRecords(
  records: readonly ModularRecordProperties[],
  schema: SchemaTree,
): ModularRecordProperties[] {
  if (getSchemaTitleColumn(schema)?.type === 'automatedAutoIncrement') {
    return records.filter((properties) => Object.values(properties).some(isColumnValueNonEmpty));
  }
  return records.filter((properties) => {
    const title = properties[ZSchemaRemarkableColumns.TITLE]?.value;
    return typeof title === 'string' && title.length > 0;
  });
}

export function groupModularFolderDictByRoomId(
  records: Readonly<Record<string, ModularFolder | undefined>>,
): Record<string, Record<string, ModularFolder>> {
  const rooms: Record<string, Record<string, ModularFolder>> = {};
  for (const [id, record] of Object.entries(records)) {
    if (!record) continue;
    rooms[record.roomId] ??= {};
    Object.assign(rooms[record.roomId] ?? {}, { [id]: record });
  }
  return rooms;
}
