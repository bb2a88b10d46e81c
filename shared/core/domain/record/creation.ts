import { uuid } from '../../runtime/device';
import { getSchemaTitleColumn } from '../schema/columns';
import type { FolderSchema, Schema, SchemaTree } from '../schema/types';
import { iterateColumns } from '../schema/walks';
import type { ModularRecord, ModularRecordProperties } from './types';

export const create = (schema: Pick<Schema, 'id'>): ModularRecord => ({
  id: uuid(),
  properties: {},
  schemaId: schema.id,
});

/** What a new record is called until the back end names it. */
export function optimisticallyCreateIncrementTitle(schema: FolderSchema): string {
  const column = getSchemaTitleColumn(schema);
  const number = schema.autoIncrement + 1;
  if (column?.type === 'automatedAutoIncrement') return `${column.prefix}${number}`;
  return column?.type === 'shortText' ? `${schema.name} #${number}` : '';
}

/** Whether nobody has given the record a name of its own yet. */
export function isIncrementTitle({ name }: Pick<FolderSchema, 'name'>, title: string): boolean {
  const start = `${name} #`;
  return title.startsWith(start) && /^\d+$/.test(title.slice(start.length));
}

/** Names the user as the creator wherever the schema asks for one. Changes the given properties. */
export function fillAutomatedUserValues(
  schema: SchemaTree,
  properties: ModularRecordProperties,
  userId: string,
): ModularRecordProperties {
  for (const { key, type } of iterateColumns(schema.rootSection)) {
    if (type === 'automatedCreatedBy') properties[key] ??= { columnType: type, value: [userId] };
  }
  return properties;
}
