import type { RawCompositeCondition } from './condition';
import type { RawPropertyInput } from './property';
import type { RawFile, RawOpaque, RawTimestamp } from './value';

export type RawSelectOption = { label: string; color: string; index: number };

/** A column's type with its settings. An automated column is filled by the back end. */
export type RawColumnDefinition =
  | { type: 'attachment'; mode: 'gallery' | 'list'; photoQualityHD?: boolean }
  | { type: 'checkbox'; mode?: 'completion'; isLockingSection?: boolean }
  | { type: 'currency' }
  | { type: 'date'; displayTime?: boolean; automation?: { behavior: 'createdAt' } }
  | { type: 'geolocation' }
  | { type: 'join'; collection?: string }
  | { type: 'longText' }
  | { type: 'number'; symbol?: string }
  | { type: 'roomProperty'; property: 'name' | 'members' }
  | {
      type: 'select';
      allowMultiple?: boolean;
      allowColor?: boolean;
      options: Readonly<Record<string, RawSelectOption>>;
    }
  | { type: 'shortText'; automation?: { behavior: 'autoIncrement'; prefix: string } }
  | { type: 'signature' }
  | { type: 'user'; allowMultiple?: boolean; automation?: { behavior: 'createdBy' } };

export type RawElementDescription = { text: string; image?: RawFile | null; document?: RawFile | null };

type RawElementBase = {
  /** Unique in the whole schema. */
  key: string;
  /** The element's name in report templates. */
  reportKey: string;
  /** Place among its siblings, from 0. */
  index: number;
  name: string;
  condition?: RawCompositeCondition;
  description?: RawElementDescription;
};

export type RawColumn = RawElementBase & {
  elementType: 'column';
  nonDeletable?: boolean;
  nonEditableName?: boolean;
  definition: RawColumnDefinition;
};

export type RawSection = RawElementBase & {
  elementType: 'section';
  color: string;
  elements: Readonly<Record<string, RawSchemaElement>>;
};

export type RawSchemaElement = RawSection | RawColumn;

/** The record's form, seen by everyone or only where a room turns it on. */
export type RawDefaultVisibility = 'visible' | 'hidden';

export type RawFolderSchema = {
  collection: 'folder';
  poolId: string;
  name: string;
  description: string;
  /** Place among the pool's schemas. */
  index: number;
  /** The number given to the newest record. */
  autoIncrement: number;
  color: string;
  icon: string;
  type: 'checkbox' | 'custom';
  /** Key of the checkbox that tells whether a record is done. */
  highlightedCheckbox?: string;
  defaultVisibility: RawDefaultVisibility;
  /** Its key is "root". */
  rootSection: RawSection;
  updatedAt: RawTimestamp;
};

/** Shapes the record that each room of the pool has of its own. A pool has one. */
export type RawRoomSchema = {
  collection: 'room';
  poolId: string;
  name: string;
  /** Keys of the columns shown on a room's card. */
  roomCardDisplayColumns: readonly string[];
  rootSection: RawSection;
  updatedAt: RawTimestamp;
};

export type RawSchema = RawFolderSchema | RawRoomSchema;

/** A set of records to create in one go, each given by its values. */
export type RawSchemaTemplate = {
  poolId: string;
  schemaId: string;
  name: string;
  modifiers: readonly Readonly<Record<string, RawPropertyInput>>[];
};

export type RawReportFormat = 'docx' | 'xlsx';

export type RawReportTemplateVariant =
  | { variant: 'default'; format: RawReportFormat }
  | { variant: 'custom'; name: string; file: RawFile & { format: RawReportFormat } };

export type RawReportTemplate = RawReportTemplateVariant & {
  poolId: string;
  schemaId: string;
  /** Place among the schema's templates, from 0 without gaps. */
  index: number;
  enabled: boolean;
  updatedAt: RawTimestamp;
};

/** Which schemas a room offers. Its id is the room's. */
export type RawRoomSchemaVisibility = { whitelist?: readonly string[]; updatedAt: RawTimestamp };

export type RawSchemaView = {
  poolId: string;
  schemaId: string;
  name: string;
  filters: RawCompositeCondition;
  formats: RawOpaque;
};

export type RawWorkflow = {
  poolId: string;
  schemaId: string;
  name: string;
  enabled: boolean;
  condition: RawCompositeCondition;
  actions: RawOpaque;
  createdAt: RawTimestamp;
  updatedAt: RawTimestamp;
};
