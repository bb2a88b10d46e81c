import type { RoomSchemaVisibility } from '../../domain/schema/types';
import type { OptimisticState } from '../../offline/optimisticBundle';

export type RoomSchemaVisibilityData = {
  /** By room id. Only of rooms that were subscribed to. */
  rooms: Readonly<Record<string, RoomSchemaVisibility>>;
};

export type RoomSchemaVisibilityState = { data: RoomSchemaVisibilityData; optimistic: OptimisticState };

/** The part of the store's state that this domain's selectors read. */
export type RoomSchemaVisibilitySlice = { roomSchemaVisibility: RoomSchemaVisibilityState };
