/*
 * Declares the actions that start and end the following of a room's schema visibility, and those
 * by which received visibilities either replace the stored record or are merged into it.
 */
import { createAction } from '@reduxjs/toolkit';
import type { RoomSchemaVisibility } from '../../domain/schema/types';

type Received = { data: readonly RoomSchemaVisibility[] };

export const RoomSchemaVisibilityActions = {
  subscribe: createAction<{ roomId: string }>('@roomSchemaVisibility/subscribe'),
  unsubscribe: createAction<{ roomId: string }>('@roomSchemaVisibility/unsubscribe'),
};

export const RoomSchemaVisibilityStateActions = {
  set: createAction<Received>('@roomSchemaVisibility/state/set'),
  /** Leaves the other rooms as they are. */
  setWithMerge: createAction<Received & { roomId: string }>('@roomSchemaVisibility/state/setWithMerge'),
};
