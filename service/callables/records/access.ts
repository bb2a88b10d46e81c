import type { Permission } from 'shared/core/domain/permissions/grants';
import type { ReadableDocuments } from '../../documents/typedDocuments';
import { notFound, Refusal } from '../../http/refusal';
import { type ColumnPlace, hasLock, placesOf } from '../../projections/recordLocks';
import { findLogs } from '../../projections/recordLogs';
import type { FolderSchema, ModularRecord } from '../../projections/records';
import { requireGranted, requireRoom } from '../rights';
import type { ReadingContext } from '../types';

export type OpenRecord = {
  readonly id: string;
  readonly record: Pick<ModularRecord, 'poolId' | 'roomId' | 'schemaId' | 'properties'>;
  readonly schema: Pick<FolderSchema, 'name' | 'highlightedCheckbox'>;
  readonly places: ReadonlyMap<string, ColumnPlace>;
  /** Or its form was: nothing can be written into it any more. */
  readonly isDeleted?: boolean;
};

export function findFolderSchema({ collection }: ReadableDocuments, schemaId: string): FolderSchema {
  const schema = collection('schemas-projection-48').get(schemaId)?.fields;
  if (schema?.collection !== 'folder') throw notFound('Schema');
  return schema;
}

/** What the conversation still tells of a record that somebody has deleted. */
function findDeletedRecord({ documents }: ReadingContext, id: string): OpenRecord['record'] | undefined {
  for (const { event, roomId } of findLogs(documents, id)) {
    const poolId = documents.collection('rooms').get(roomId)?.fields.poolId;
    if (!poolId || event.type === 'workflowMessage') continue;
    const title = { columnType: 'shortText', value: event.folderName } as const;
    return { poolId, roomId, schemaId: event.schemaId, properties: { title } };
  }
  return undefined;
}

/** Also one that was deleted, or whose form was: what somebody wrote into it without network is to be kept elsewhere. */
export function findRecord(context: ReadingContext, id: string, ...permissions: readonly Permission[]): OpenRecord {
  const stored = context.documents.collection('modularFolders-projection-2n').get(id)?.fields;
  const record = stored ?? findDeletedRecord(context, id);
  if (!record) throw notFound('Record');
  requireRoom(context, record.roomId);
  requireGranted(context, record.poolId, ...permissions);
  const schema = context.documents.collection('schemas-projection-48').get(record.schemaId)?.fields;
  if (schema?.collection !== 'folder') return { id, record, schema: { name: '' }, places: new Map(), isDeleted: true };
  return { id, record, schema, places: placesOf(schema.rootSection), isDeleted: !stored };
}

/** A record of a room that the caller sees, to do with it what takes these permissions. */
export function requireRecord(context: ReadingContext, id: string, ...permissions: readonly Permission[]): OpenRecord {
  const opened = findRecord(context, id, ...permissions);
  if (opened.isDeleted) throw notFound('Record');
  return opened;
}

/** Ends a call that has kept what it brought: the phone is to know that the record is gone. */
export function refuseDeleted({ isDeleted }: OpenRecord): void {
  if (isDeleted) throw new Refusal(404, 'NotFound', 'The record was deleted', {}, true);
}

export const locked = () => new Refusal(409, 'Locked', 'The answers are locked');

/** Nothing of a record goes while somebody vouches for a part of it. */
export function requireUnlocked({ places, record }: OpenRecord): void {
  if (hasLock(places, record.properties)) throw locked();
}
