import type { Attachment } from '../attachment';
import type { Geolocation } from '../geolocation';
import type { ZColumnType } from '../schema/columnTypes';

/** What a column of each type holds. Selects and users are lists even where only one may be chosen. */
export type ModularRecordValues = {
  attachment: Attachment[];
  automatedAutoIncrement: string;
  automatedCreatedAt: Date;
  automatedCreatedBy: readonly string[];
  checkbox: boolean;
  currency: number;
  date: Date;
  geolocation: Geolocation;
  join: readonly string[];
  longText: string;
  number: number;
  roomMembers: readonly string[];
  roomName: string;
  selectMultiple: readonly string[];
  selectSingle: readonly string[];
  shortText: string;
  signature: Attachment;
  user: readonly string[];
};

/** One value of a record. Cleared, it is null or absent. */
export type ModularRecordProperty<Type extends ZColumnType = ZColumnType> = {
  [Key in Type]: {
    columnType: Key;
    value?: ModularRecordValues[Key] | null;
    updatedAt?: Date;
    updatedBy?: string;
  };
}[Type];

/** By column key. */
export type ModularRecordProperties = Record<string, ModularRecordProperty>;

/** A record by itself: new, or on its way. */
export type ModularRecord = { id: string; schemaId: string; properties: ModularRecordProperties };

/** A room's own record, shaped by the pool's room schema. Its id is the room's. */
export type RoomRecord = ModularRecord & { type: 'default' | 'everyone' };

/** A record of a folder schema in a room. */
export type ModularFolder = ModularRecord & {
  poolId: string;
  roomId: string;
  /** The record's number in its schema; -1 until the back end has given it. */
  incrementalId: number;
  geolocation?: Geolocation;
  /** Place among the room's records of the schema; -1 until the back end has given it. */
  index: number;
  updatedAt: Date;
  /** Received from the back end, and not only made here. */
  isPersisted?: boolean;
  /** How many steps of edits still under way touch the record. */
  pendingOptimisticOperations?: number;
};
