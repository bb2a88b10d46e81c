/*
 * Keeps the received visibilities by room id beside the optimistic bundle's state. A plain set
 * replaces the whole record, a merge touches just the rooms it brings, and a new pool location or
 * a disconnected user empties the received part.
 */
import { combineReducers, createReducer } from '@reduxjs/toolkit';
import type { RoomSchemaVisibility } from '../../domain/schema/types';
import { PoolStateActions } from '../pool/actions';
import { UserActions } from '../user/actions';
import { RoomSchemaVisibilityStateActions } from './actions';
import { RoomSchemaVisibilityOptimisticReducer } from './optimisticBundle';
import type { RoomSchemaVisibilityData } from './types';

const initialState: RoomSchemaVisibilityData = { rooms: {} };

/**
 * If a room comes twice in the list, its later visibility wins.
 */
const byRoomId = (visibilities: readonly RoomSchemaVisibility[]) =>
  Object.fromEntries(visibilities.map((visibility) => [visibility.roomId, visibility]));

const dataReducer = createReducer(initialState, (builder) => {
  builder
    .addCase(RoomSchemaVisibilityStateActions.set, (_, { payload }) => ({ rooms: byRoomId(payload.data) }))
    .addCase(RoomSchemaVisibilityStateActions.setWithMerge, ({ rooms }, { payload }) => {
      // Changes Immer's draft in place and returns nothing, so rooms that the payload doesn't name
      // keep their entries.
      Object.assign(rooms, byRoomId(payload.data));
    })
    .addCase(PoolStateActions.setPoolLocation, () => initialState)
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
});

export const roomSchemaVisibilityReducers = combineReducers({
  data: dataReducer,
  optimistic: RoomSchemaVisibilityOptimisticReducer,
});
