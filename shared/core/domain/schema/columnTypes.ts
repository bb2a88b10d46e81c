export type SelectColumnOption = { label: string; color: string; index: number };

type Select = { /** By option key. */ options: Record<string, SelectColumnOption>; allowColor?: boolean };

/** The settings that a column has besides its type. */
type ColumnSettings = {
  /** A gallery shows photos and videos, a list any files. */
  attachment: { mode: 'gallery' | 'list'; photoQualityHD?: boolean };
  /** The automated columns are filled by the back end. */
  automatedAutoIncrement: { prefix: string };
  automatedCreatedAt: { displayTime?: boolean };
  automatedCreatedBy: unknown;
  /** A locking checkbox, once checked, locks its section and every section below. */
  checkbox: { mode: 'completion'; isLockingSection: boolean };
  currency: unknown;
  date: { displayTime?: boolean };
  geolocation: unknown;
  join: { collection?: string };
  longText: unknown;
  number: { symbol?: string };
  /** These two stand for the room itself, in the schema of the rooms' own records. */
  roomMembers: unknown;
  roomName: unknown;
  selectMultiple: Select;
  selectSingle: Select;
  shortText: unknown;
  signature: unknown;
  user: { allowMultiple?: boolean };
};

export type ZColumnType = keyof ColumnSettings;

export type ColumnDefinition<Type extends ZColumnType = ZColumnType> = {
  [Key in Type]: { type: Key } & ColumnSettings[Key];
}[Type];

/** Keys of columns with a fixed meaning. */
export const ZSchemaRemarkableColumns = {
  /** A record's title. */
  TITLE: 'title',
  /** These are in a room's own record. */
  ROOM_TITLE: 'title',
  ROOM_MEMBERS: 'members',
  ROOM_LABELS: 'labels',
  ROOM_RESPONSIBLE: 'responsible',
  ROOM_STATUS: 'status',
  ROOM_GEOLOCATION: 'geolocation',
} as const;
