import type { RawProperties, RawProperty } from './property';
import type { RawRoomVisibility } from './room';
import type { RawGeolocation, RawTimestamp } from './value';

export type RawModularFolder = {
  poolId: string;
  roomId: string;
  schemaId: string;
  properties: RawProperties;
  /** The record's number in its schema. */
  incrementalId: number;
  /** Copy of the first geolocation column's value. */
  geolocation?: RawGeolocation | null;
  /** Place among the room's records of the schema. */
  roomSchemaOrder: number;
  updatedAt: RawTimestamp;
  /** The room's members and visibility, the same on all records of a room. */
  userIds: readonly string[];
  visibility: RawRoomVisibility;
};

export type RawHistoryChange =
  | { type: 'created'; properties: RawProperties }
  | { type: 'propertyChecked' | 'propertyUnchecked'; key: string }
  | { type: 'propertyDefined'; key: string; value: RawProperty }
  | { type: 'propertyChanged'; key: string; oldValue: RawProperty; newValue: RawProperty }
  | { type: 'propertyErased'; key: string; oldValue: RawProperty }
  | { type: 'sectionLocked' | 'sectionUnlocked'; section: string }
  | { type: 'locked' | 'unlocked' };

export type RawHistoryEntry = RawHistoryChange & {
  /** The document's own id. */
  id: string;
  modularFolderId: string;
  at: RawTimestamp;
  by: string;
};
