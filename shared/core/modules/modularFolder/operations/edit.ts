import { Api } from '../../../backend/api';
import { toRawTupleProperties } from '../../../backend/normalisers/records';
import type { ModularFolder, ModularRecordProperty } from '../../../domain/record/types';
import { ZSchemaRemarkableColumns } from '../../../domain/schema/columnTypes';
import { DeleteOneOperationBuilder, EditOperationBuilder } from '../../../offline/builders';
import { replaceIdInData } from '../../../offline/plainData';
import type { Aggregates } from '../../../offline/types';
import { incrementPendingOperations } from '../records';
import type { ModularFolderDependencies } from './dependencies';

export type ModularFolderEdition = {
  id: string;
  properties: readonly (readonly [columnKey: string, ModularRecordProperty])[];
};

type UpdateTime = { updatedAt: Date };

const isAtLeast = (record: ModularFolder | undefined, { updatedAt }: UpdateTime) =>
  record !== undefined && record.updatedAt >= updatedAt;

/** Only what was changed travels: whatever else colleagues change in the same records meanwhile is theirs. */
export const editOperation = EditOperationBuilder.create<ModularFolder>()
  .payload<{ editions: readonly ModularFolderEdition[] }>({
    gatherIds: ({ editions }) => editions.map(({ id }) => id),
    // Values name records, too.
    replaceId: ({ editions }, oldId, newId) => replaceIdInData(editions, oldId, newId),
  })
  .dependsOn<ModularFolderDependencies>()
  .augment((_, { getCurrentUserId }) => ({ userId: getCurrentUserId() }))
  .expected((records, { editions, userId }) => {
    for (const { id, properties } of editions) {
      const record = records[id];
      if (!record) continue;
      for (const [columnKey, property] of properties) {
        record.properties[columnKey] = { ...property, updatedBy: property.updatedBy ?? userId };
        incrementPendingOperations(record);
      }
    }
  })
  .mutate(({ editions }, { id: requestId }) =>
    Api.editModularFolders({
      requestId,
      editions: editions.map(({ id, properties }) => ({
        folderId: id,
        properties: toRawTupleProperties(properties),
      })),
    }),
  )
  .acknowledgeOn((records, { editions }, answer) => editions.some(({ id }) => isAtLeast(records[id], answer)));

type Autonumbering = { poolId: string; schemaId: string; prefix: string };

const selectNumbered = (records: Aggregates<ModularFolder>, { poolId, schemaId }: Autonumbering) =>
  Object.values(records).filter((record) => record.poolId === poolId && record.schemaId === schemaId);

/** Names all records of a schema after their numbers. */
export const autonumberTitlesOperation = EditOperationBuilder.create<ModularFolder>()
  .payload<Autonumbering>({ gatherIds: () => [], replaceId() {} })
  .expected((records, payload) => {
    for (const record of selectNumbered(records, payload)) {
      const title = record.properties[ZSchemaRemarkableColumns.TITLE] ?? { columnType: 'shortText' };
      const value = `${payload.prefix}${record.incrementalId}`;
      record.properties[ZSchemaRemarkableColumns.TITLE] = { ...title, value } as ModularRecordProperty;
      incrementPendingOperations(record);
    }
  })
  .mutate(({ poolId, schemaId, prefix }, { id: requestId }) =>
    Api.autoRenameModularFolders({ requestId, poolId, schemaId, prefix }),
  )
  .acknowledgeOn((records, payload, answer) =>
    selectNumbered(records, payload).some((record) => isAtLeast(record, answer)),
  );

export const deleteOperation = DeleteOneOperationBuilder.create()
  .payload()
  .mutate(({ id }, { id: requestId }) => Api.deleteModularFolder({ requestId, folderId: id }));

type Reordering = {
  roomId: string;
  modularFolderId: string;
  /** The record that it now follows; absent, it's the first. */
  afterModularFolderId?: string;
  /** The new place of each record, by id. */
  reorderedIds: Record<string, number>;
};

export const reorderOperation = EditOperationBuilder.create<ModularFolder>()
  .payload<Reordering>({
    gatherIds: ({ modularFolderId, afterModularFolderId, reorderedIds }) => [
      modularFolderId,
      ...Object.keys(reorderedIds),
      ...(afterModularFolderId ? [afterModularFolderId] : []),
    ],
    replaceId(payload, oldId, newId) {
      replaceIdInData(payload, oldId, newId);
      const index = payload.reorderedIds[oldId];
      if (index === undefined) return;
      delete payload.reorderedIds[oldId];
      payload.reorderedIds[newId] = index;
    },
  })
  .expected((records, { reorderedIds }) => {
    for (const [id, index] of Object.entries(reorderedIds)) {
      const record = records[id];
      if (!record) continue;
      incrementPendingOperations(record);
      record.index = index;
    }
  })
  .mutate(({ roomId, modularFolderId, afterModularFolderId }) =>
    Api.reorderModularFolder({ roomId, folderId: modularFolderId, afterId: afterModularFolderId }),
  )
  .acknowledgeOn(
    (records, { modularFolderId, afterModularFolderId = '' }, answer) =>
      isAtLeast(records[modularFolderId], answer) || isAtLeast(records[afterModularFolderId], answer),
  );
