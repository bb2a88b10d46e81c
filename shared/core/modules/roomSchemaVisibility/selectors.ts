import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { selectPoolFolderSchemas } from '../schema/selectors';
import { RoomSchemaVisibilityOptimisticSelector } from './optimisticBundle';
import type { RoomSchemaVisibilitySlice } from './types';

export { selectOptimisticState, selectRoomSchemaVisibilities } from './optimisticBundle';

export const selectState = ({ roomSchemaVisibility }: RoomSchemaVisibilitySlice) => roomSchemaVisibility.data;

/** What a room offers to fill in, in the order of the pool. A room that says nothing of it offers everything. */
export const selectPoolFolderSchemasEnabledForRoom = weakMapMemoize((poolId: string, roomId: string) =>
  createSelector(
    [selectPoolFolderSchemas(poolId), RoomSchemaVisibilityOptimisticSelector.selectBuilt(roomId)],
    (schemas, visibility) => schemas.filter(({ id }) => visibility?.whitelist?.has(id) ?? true),
  ),
);
