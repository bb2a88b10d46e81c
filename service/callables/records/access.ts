import type { Permission } from 'shared/core/domain/permissions/grants';
import type { ReadableDocuments } from '../../documents/typedDocuments';
import { notFound, Refusal } from '../../http/refusal';
import { type ColumnPlace, hasLock, placesOf } from '../../projections/recordLocks';
import type { FolderSchema, ModularRecord } from '../../projections/records';
import { requireGranted, requireRoom } from '../rights';
import type { ReadingContext } from '../types';

export type OpenRecord = {
  readonly id: string;
  readonly record: ModularRecord;
  readonly schema: FolderSchema;
  readonly places: ReadonlyMap<string, ColumnPlace>;
};

export function findFolderSchema({ collection }: ReadableDocuments, schemaId: string): FolderSchema {
  const schema = collection('schemas-projection-48').get(schemaId)?.fields;
  if (schema?.collection !== 'folder') throw notFound('Schema');
  return schema;
}

/** A record of a room that the caller sees, to do with it what takes these permissions. */
export function requireRecord(context: ReadingContext, id: string, ...permissions: readonly Permission[]): OpenRecord {
  const record = context.documents.collection('modularFolders-projection-2n').get(id)?.fields;
  if (!record) throw notFound('Record');
  requireRoom(context, record.roomId);
  requireGranted(context, record.poolId, ...permissions);
  const schema = findFolderSchema(context.documents, record.schemaId);
  return { id, record, schema, places: placesOf(schema.rootSection) };
}

export const locked = () => new Refusal(409, 'Locked', 'The answers are locked');

/** Nothing of a record goes while somebody vouches for a part of it. */
export function requireUnlocked({ places, record }: OpenRecord): void {
  if (hasLock(places, record.properties)) throw locked();
}
