import type { RawAttachment } from './attachment';
import type { RawGeolocation, RawTimestamp } from './value';

/** What a column of each type holds. Selects and users are lists even where only one may be chosen. */
export type RawPropertyValues = {
  attachment: readonly RawAttachment[];
  checkbox: boolean;
  currency: number;
  date: RawTimestamp;
  geolocation: RawGeolocation;
  join: readonly string[];
  longText: string;
  number: number;
  /** The room's name, or the ids of its members. */
  roomProperty: string | readonly string[];
  select: readonly string[];
  shortText: string;
  signature: RawAttachment;
  user: readonly string[];
};

export type RawColumnType = keyof RawPropertyValues;

/** One value with the type of its column at the time. Cleared, it is null or absent. */
export type RawPropertyInput<Type extends RawColumnType = RawColumnType> = {
  [Key in Type]: { columnType: Key; value?: RawPropertyValues[Key] | null };
}[Type];

export type RawProperty<Type extends RawColumnType = RawColumnType> = RawPropertyInput<Type> & {
  updatedAt?: RawTimestamp;
  updatedBy?: string;
};

/** By column key. */
export type RawProperties = Readonly<Record<string, RawProperty>>;
