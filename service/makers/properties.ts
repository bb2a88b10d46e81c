/*
 * Turns plain values by column key into stored properties, which all get the same author and date.
 * Keys with the value undefined are left out, while null is kept.
 */
import type { RawColumnType, RawProperty, RawPropertyValues, Stored } from 'shared/core/backend/raw';
import type { Column } from './schemaElements';

/** By column key. */
export type Values = Readonly<Record<string, Stored<RawPropertyValues[RawColumnType]> | undefined>>;
export type Properties = Readonly<Record<string, Stored<RawProperty>>>;

/** Each value under the type of its column. */
export function propertiesOf(
  columns: readonly Column[],
  values: Values,
  updatedBy: string,
  updatedAt: Date,
): Properties {
  const typeOf = new Map(columns.map(({ key, definition }) => [key, definition.type]));
  return Object.fromEntries(
    Object.entries(values)
      .filter(([, value]) => value !== undefined)
      .map(([key, value]) => {
        const columnType = typeOf.get(key);
        // A misspelt key stops the maker here, before a property without a type could be stored.
        if (!columnType) throw new Error(`The schema has no column "${key}"`);
        return [key, { columnType, value, updatedAt, updatedBy } as Stored<RawProperty>];
      }),
  );
}
