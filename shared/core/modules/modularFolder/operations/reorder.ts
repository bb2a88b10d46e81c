/*
 * Builds the offline operation that moves one record behind another or to the top. The payload
 * carries the new indexes for this device, while the back end is only told which record moved and
 * which one it follows. So the indexes written here are provisional, and the operation counts as
 * acknowledged once either of those two records has caught up with the answer, or the moved one
 * was received and is gone.
 */
import { Api } from '../../../backend/api';
import type { ModularFolder } from '../../../domain/record/types';
import { EditOperationBuilder } from '../../../offline/builders';
import { replaceIdInData } from '../../../offline/plainData';
import { incrementPendingOperations } from '../records';
import { isAtLeast } from './isAtLeast';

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
      // Here the ids are keys, so the place has to be carried over by hand: { a: 0 } becomes { x:
      // 0 } when a turns into x. The check is against undefined because 0 is a valid place.
      const index = payload.reorderedIds[oldId];
      if (index === undefined) return;
      delete payload.reorderedIds[oldId];
      payload.reorderedIds[newId] = index;
    },
  })
  .touches(() => ['index'])
  .expected((records, { reorderedIds }) => {
    for (const [id, index] of Object.entries(reorderedIds)) {
      const record = records[id];
      if (!record) continue;
      // Only records that are present get counted, and each of them once per reordering, even one
      // whose index stays the same.
      incrementPendingOperations(record);
      record.index = index;
    }
  })
  .mutate(({ roomId, modularFolderId, afterModularFolderId }) =>
    Api.reorderModularFolder({ roomId, folderId: modularFolderId, afterId: afterModularFolderId }),
  )
  .acknowledgeOn(
    (records, { modularFolderId, afterModularFolderId = '' }, answer, receivedIds) =>
      isAtLeast(records[modularFolderId], answer) ||
      isAtLeast(records[afterModularFolderId], answer) ||
      // A colleague has deleted it since. The others would keep these places for good.
      (receivedIds.has(modularFolderId) && !(modularFolderId in records)),
  );
