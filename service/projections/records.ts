import { isDeepStrictEqual } from 'node:util';
import type { RawColumnType, RawHistoryChange, RawProperties, RawProperty, Stored } from 'shared/core/backend/raw';
import type { FieldsOf, TypedDocuments } from '../documents/typedDocuments';
import { type ColumnPlace, isLock, placesOf } from './recordLocks';

export type ModularRecord = FieldsOf<'modularFolders-projection-2n'>;
export type FolderSchema = Extract<FieldsOf<'schemas-projection-48'>, { collection: 'folder' }>;
export type Properties = Stored<RawProperties>;
type Property<Type extends RawColumnType = RawColumnType> = Stored<RawProperty<Type>>;
type Change = Stored<RawHistoryChange>;

/** Who changes a record, and when. */
export type Author = { userId: string; at: Date; createId(): string };

export const isEmpty = (property: Property | undefined): boolean => {
  const value = property?.value;
  return value === undefined || value === null || value === '' || (Array.isArray(value) && value.length === 0);
};

/** The files that the other value doesn't hold in just this way. */
function onlyIn(property: Property<'attachment'>, other: Property<'attachment'>): Property {
  const others = new Map(other.value?.map((file) => [file.id, file]));
  return { ...property, value: property.value?.filter((file) => !isDeepStrictEqual(others.get(file.id), file)) };
}

/** The entry of a new value in the record's history. Nothing for what says the same as before. */
export function describeChange(
  place: ColumnPlace,
  oldValue: Property | undefined,
  newValue: Property,
): Change | undefined {
  const { column, sectionKey } = place;
  const { key } = column;
  if (newValue.columnType === 'checkbox') {
    const isChecked = newValue.value === true;
    if (isChecked === (oldValue?.value === true)) return undefined;
    if (!isLock(column)) return { type: isChecked ? 'propertyChecked' : 'propertyUnchecked', key };
    if (sectionKey === 'root') return { type: isChecked ? 'locked' : 'unlocked' };
    return { type: isChecked ? 'sectionLocked' : 'sectionUnlocked', section: sectionKey };
  }
  if (isEmpty(newValue)) return oldValue && !isEmpty(oldValue) ? { type: 'propertyErased', key, oldValue } : undefined;
  if (!oldValue || isEmpty(oldValue)) return { type: 'propertyDefined', key, value: newValue };
  if (isDeepStrictEqual(oldValue.value, newValue.value)) return undefined;
  if (oldValue.columnType === 'attachment' && newValue.columnType === 'attachment') {
    // Lists of hundreds, kept twice for each photo that joins them, would grow beyond what a phone can load.
    return { type: 'propertyChanged', key, oldValue: onlyIn(oldValue, newValue), newValue: onlyIn(newValue, oldValue) };
  }
  return { type: 'propertyChanged', key, oldValue, newValue };
}

function remember({ collection }: TypedDocuments, modularFolderId: string, change: Change, author: Author): void {
  const id = author.createId();
  const entry = { ...change, id, modularFolderId, by: author.userId, at: author.at };
  collection('modularFolderHistory-1n').set(id, entry);
}

/** The record's place on the map: that of its first column for one. */
function geolocationIn(places: ReadonlyMap<string, ColumnPlace>, properties: Properties): ModularRecord['geolocation'] {
  const first = [...places.values()].find(({ column }) => column.definition.type === 'geolocation');
  const property = first && properties[first.column.key];
  return property?.columnType === 'geolocation' ? (property.value ?? undefined) : undefined;
}

/** What the back end fills in by itself. */
function automatedProperties(
  places: ReadonlyMap<string, ColumnPlace>,
  incrementalId: number,
  { userId, at }: Author,
): Properties {
  const fill = ({ column: { definition } }: ColumnPlace): Pick<Property, 'columnType' | 'value'> | undefined => {
    if (!('automation' in definition) || !definition.automation) return undefined;
    switch (definition.automation.behavior) {
      case 'createdBy':
        return { columnType: 'user', value: [userId] };
      case 'createdAt':
        return { columnType: 'date', value: at };
      case 'autoIncrement':
        return { columnType: 'shortText', value: `${definition.automation.prefix}${incrementalId}` };
    }
  };
  return Object.fromEntries(
    [...places].flatMap(([key, place]) => {
      const value = fill(place);
      return value ? [[key, { ...value, updatedAt: at, updatedBy: userId } as Property]] : [];
    }),
  );
}

type NewRecord = {
  id: string;
  roomId: string;
  schemaId: string;
  incrementalId: number;
  roomSchemaOrder: number;
  properties: Properties;
};

/** A new record with its automated values and the first entry of its history. */
export function storeNewRecord(documents: TypedDocuments, record: NewRecord, author: Author): ModularRecord {
  const { id, ...given } = record;
  const room = documents.collection('rooms').get(record.roomId)?.fields;
  const schema = documents.collection('schemas-projection-48').get(record.schemaId)?.fields;
  if (!room || !schema) throw new Error(`No room ${record.roomId} or no schema ${record.schemaId}`);
  const places = placesOf(schema.rootSection);
  const title = { columnType: 'shortText', value: '', updatedAt: author.at, updatedBy: author.userId } as const;
  const properties = { title, ...automatedProperties(places, record.incrementalId, author), ...given.properties };
  const { fields } = documents.collection('modularFolders-projection-2n').set(id, {
    ...given,
    poolId: room.poolId,
    properties,
    geolocation: geolocationIn(places, properties),
    updatedAt: author.at,
    userIds: Object.keys(room.members),
    visibility: room.visibility,
  });
  remember(documents, id, { type: 'created', properties }, author);
  return fields;
}

/**
 * Writes new values, each with its entry in the history. What says the same as before keeps its author: fields are sent
 * when they are left, changed or not.
 */
export function storeChanges(
  documents: TypedDocuments,
  id: string,
  record: Pick<ModularRecord, 'properties'>,
  places: ReadonlyMap<string, ColumnPlace>,
  changes: Properties,
  author: Author,
): ModularRecord {
  const properties: Record<string, Property> = { ...record.properties };
  for (const [key, property] of Object.entries(changes)) {
    const place = places.get(key);
    const change = place && describeChange(place, properties[key], property);
    if (!change) continue;
    properties[key] = property;
    remember(documents, id, change, author);
  }
  return documents.collection('modularFolders-projection-2n').update(id, {
    properties,
    geolocation: geolocationIn(places, properties),
    updatedAt: author.at,
  }).fields;
}

/** The record with all that tells of it. */
export function deleteRecord({ collection }: TypedDocuments, id: string): void {
  const history = collection('modularFolderHistory-1n');
  for (const entry of history.find({ equal: { modularFolderId: id } })) history.delete(entry.fields.id);
  collection('modularFolders-projection-2n').delete(id);
}
