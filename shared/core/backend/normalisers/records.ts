import { weakMapMemoize } from '@reduxjs/toolkit';
import type {
  ModularFolder,
  ModularRecord,
  ModularRecordProperties,
  ModularRecordProperty,
  ModularRecordValues,
  RoomRecord,
} from '../../domain/record/types';
import type { ZColumnType } from '../../domain/schema/columnTypes';
import { flattenColumnsDict } from '../../domain/schema/flattening';
import type { SchemaColumn, SchemaSection } from '../../domain/schema/types';
import { parseDate } from '../../runtime/helpers';
import type { RawModularFolder, RawProperties, RawProperty, RawPropertyInput, RawRoom } from '../raw';
import type { Given } from '../raw/calls';
import { normalizeAttachment } from './attachments';
import { toColumnType, toRawColumnType } from './columns';
import { type Identified, type Readable, readList, readMap, readOptionalDate } from './reading';

/** What a call sends: the back end notes itself who changes a value, and when. */
export type RawPropertyToSend = Given<RawPropertyInput>;

export const toRawProperty = ({ columnType, value }: ModularRecordProperty) =>
  ({ columnType: toRawColumnType(columnType), value }) as RawPropertyToSend;

export const toRawTupleProperties = (properties: readonly (readonly [key: string, ModularRecordProperty])[]) =>
  properties.map(([key, property]): [string, RawPropertyToSend] => [key, toRawProperty(property)]);

export const toRawProperties = (properties: ModularRecordProperties): Record<string, RawPropertyToSend> =>
  Object.fromEntries(toRawTupleProperties(Object.entries(properties)));

export const toRawRecord = ({ id, properties }: Pick<ModularRecord, 'id' | 'properties'>) => ({
  schemaId: id,
  properties: toRawProperties(properties),
});

/** The value of a stored property, in the form that a record holds. */
export function normalizeModularRecordPropertiesValue(
  property: Readable<RawPropertyInput>,
): ModularRecordValues[ZColumnType] | null | undefined {
  switch (property.columnType) {
    case 'date':
      return readOptionalDate(property.value);
    case 'attachment':
      return property.value ? readList(property.value, normalizeAttachment) : undefined;
    case 'signature':
      return property.value ? normalizeAttachment(property.value) : undefined;
    default:
      return property.value;
  }
}

/** For a value that comes without its column. Nothing for a type that this version doesn't know. */
export function toProperty(property: Readable<RawPropertyInput>): ModularRecordProperty | undefined {
  const columnType = toColumnType(property.columnType);
  return (
    columnType && ({ columnType, value: normalizeModularRecordPropertiesValue(property) } as ModularRecordProperty)
  );
}

export const toProperties = (
  properties: Readonly<Record<string, Readable<RawPropertyInput>>>,
): ModularRecordProperties => readMap(properties, toProperty);

export const toRecord = ({
  id,
  properties,
  schemaId,
}: {
  id: string;
  properties: Readonly<Record<string, Readable<RawPropertyInput>>>;
  schemaId: string;
}): ModularRecord => ({ id, properties: toProperties(properties), schemaId });

/** `columnType` is one of the types that the back end stores like the property's own. */
export const alignModularRecordPropertiesWithSchemaColumn = (property: RawProperty, columnType: ZColumnType) =>
  ({
    columnType,
    value: normalizeModularRecordPropertiesValue(property),
    updatedAt: readOptionalDate(property.updatedAt),
    updatedBy: property.updatedBy,
  }) as ModularRecordProperty;

/** Drops the values of columns that are gone, and those that their columns can't hold since their types changed. */
export const alignModularRecordPropertiesWithSchemaColumns = (
  properties: RawProperties,
  columns: Readonly<Record<string, SchemaColumn>>,
): ModularRecordProperties =>
  readMap(properties, (property, key) => {
    const type = columns[key]?.type;
    return type && toRawColumnType(type) === property.columnType
      ? alignModularRecordPropertiesWithSchemaColumn(property, type)
      : undefined;
  });

/** Every record has a title, be it empty. */
const withTitle = (properties: ModularRecordProperties): ModularRecordProperties => ({
  title: { columnType: 'shortText', value: '' },
  ...properties,
});

const toColumns = weakMapMemoize((rootSection?: SchemaSection) => (rootSection ? flattenColumnsDict(rootSection) : {}));

/** Made once of each document: a site has thousands of them, of which one changes at a time. */
const toModularFolder = weakMapMemoize(
  (document: Identified<RawModularFolder>, rootSection?: SchemaSection): ModularFolder => ({
    id: document.id,
    poolId: document.poolId,
    roomId: document.roomId,
    schemaId: document.schemaId,
    properties: withTitle(alignModularRecordPropertiesWithSchemaColumns(document.properties, toColumns(rootSection))),
    incrementalId: document.incrementalId,
    geolocation: document.geolocation ?? undefined,
    index: document.roomSchemaOrder,
    updatedAt: parseDate(document.updatedAt),
    isPersisted: true,
  }),
);

/**
 * Without the root section of their schema, records have nothing but an empty title: whoever receives them before the
 * schema converts the documents again once it is there.
 */
export const toModularFolders = (
  documents: readonly Identified<RawModularFolder>[],
  rootSection?: SchemaSection,
): ModularFolder[] => readList(documents, (document) => toModularFolder(document, rootSection));

/** The record of a room, by the columns of the pool's room schema. */
export const toRoomRecord = (
  { id, type }: Pick<RoomRecord, 'id' | 'type'>,
  { schemaId, properties }: RawRoom['record'],
  columns: Readonly<Record<string, SchemaColumn>>,
): RoomRecord => ({
  id,
  type,
  schemaId,
  properties: withTitle(alignModularRecordPropertiesWithSchemaColumns(properties, columns)),
});
