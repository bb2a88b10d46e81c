import { parseDate } from '../../runtime/helpers';
import { type ZColumnType, ZSchemaRemarkableColumns } from '../schema/columnTypes';
import type { ModularRecord, ModularRecordProperties, ModularRecordProperty, ModularRecordValues } from './types';

type WithProperties = Pick<ModularRecord, 'properties'>;

/** Replaces whole properties, in place. */
export function applyRecordUpdate(properties: ModularRecordProperties, update: ModularRecordProperties): void {
  Object.assign(properties, update);
}

/** As they were before the device kept them: as texts alone, also of dates. */
export const restoreProperties = (kept: ModularRecordProperties): ModularRecordProperties =>
  Object.fromEntries(
    Object.entries(kept).map(([key, property]) => [
      key,
      property.columnType === 'date' && property.value ? { ...property, value: parseDate(property.value) } : property,
    ]),
  );

/** Without the properties that have no value. Null stays: it clears a value. */
export const cleanRecordPropertiesForNetwork = (
  records: readonly ModularRecordProperties[],
): ModularRecordProperties[] =>
  records.map((properties) =>
    Object.fromEntries(Object.entries(properties).filter(([, { value }]) => value !== undefined)),
  );

/** The property with that key, if it is of one of the types. */
export function findColumn<Type extends ZColumnType>(
  properties: ModularRecordProperties,
  key: string,
  ...types: readonly Type[]
): ModularRecordProperty<Type> | undefined {
  const property = properties[key];
  return types.some((type) => type === property?.columnType) ? (property as ModularRecordProperty<Type>) : undefined;
}

/** The value with that key, if there is one and it is of one of the types. */
export function getPropertyField<Type extends ZColumnType, Fallback>(
  properties: ModularRecordProperties,
  key: string,
  types: Type | readonly Type[],
  fallback: Fallback,
): ModularRecordValues[Type] | Fallback {
  const property = findColumn(properties, key, ...[types].flat());
  return (property?.value as ModularRecordValues[Type] | null | undefined) ?? fallback;
}

export const getRecordField = <Type extends ZColumnType, Fallback>(
  record: WithProperties | undefined,
  key: string,
  types: Type | readonly Type[],
  fallback: Fallback,
): ModularRecordValues[Type] | Fallback =>
  record ? getPropertyField(record.properties, key, types, fallback) : fallback;

export const getTitle = (properties: ModularRecordProperties): string =>
  getPropertyField(properties, ZSchemaRemarkableColumns.TITLE, ['shortText', 'automatedAutoIncrement'], '');

export const getModularRecordTitle = (record?: WithProperties) => (record ? getTitle(record.properties) : '');

export const hasTitleProperty = (properties?: ModularRecordProperties) =>
  properties !== undefined && getTitle(properties) !== '';

export const hasModularRecordTitle = (record?: WithProperties) => hasTitleProperty(record?.properties);
