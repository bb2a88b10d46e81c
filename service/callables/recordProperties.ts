/*
 * Checks the values that callers send for the columns of a record and brings them into the form in
 * which records hold them. The column type that comes with a value decides which shape it must
 * have; once checked, the value is stamped with its author and time. A whole set is also compared
 * with the schema, so that a value of the wrong type never lands in a column.
 */
import type { RawProperties, RawProperty, RawSection, Stored } from 'shared/core/backend/raw';
import type { RawPropertyInputs, Received } from 'shared/core/backend/raw/calls';
import { type ZodType, z } from 'zod';
import { columnsOf } from '../makers';
import { coordinates, listOf, listOfAll, longText, shortText } from './payloads';

export const geolocation = z.object({
  coords: coordinates,
  address: z.object({ description: shortText, googlePlaceId: shortText.optional() }).optional(),
});

/**
 * Null and a missing value pass for every type listed, which is how a field is emptied. A type
 * that is not listed, such as `attachment`, fails the check.
 */
export const propertyInput: ZodType<PropertyInput> = z.discriminatedUnion('columnType', [
  z.object({ columnType: z.literal('checkbox'), value: z.boolean().nullish() }),
  z.object({ columnType: z.literal('currency'), value: z.number().nullish() }),
  z.object({ columnType: z.literal('date'), value: z.iso.datetime().nullish() }),
  z.object({ columnType: z.literal('geolocation'), value: geolocation.nullish() }),
  z.object({ columnType: z.literal('join'), value: listOf(shortText).nullish() }),
  z.object({ columnType: z.literal('longText'), value: longText.nullish() }),
  z.object({ columnType: z.literal('number'), value: z.number().nullish() }),
  z.object({ columnType: z.literal('select'), value: listOf(shortText).nullish() }),
  z.object({ columnType: z.literal('shortText'), value: shortText.nullish() }),
  // A signature can only be taken away like this.
  z.object({ columnType: z.literal('signature'), value: z.null().optional() }),
  z.object({ columnType: z.literal('user'), value: listOfAll(shortText).nullish() }),
]);

export type PropertyInputs = Received<RawPropertyInputs>;
export type PropertyInput = PropertyInputs[string];

/** Values that people type and choose, by column key. Files come by calls of their own. */
export const propertyInputs: ZodType<PropertyInputs> = z.record(z.string(), propertyInput);

type Author = { userId: string; at: Date };

/**
 * Dates arrive as ISO text and are held as `Date`; an empty date stays null or undefined instead
 * of becoming a wrong day.
 */
export function toStoredProperty({ columnType, value }: PropertyInput, { userId, at }: Author): Stored<RawProperty> {
  const stored = columnType === 'date' && value ? new Date(value) : value;
  return { columnType, value: stored, updatedAt: at, updatedBy: userId } as Stored<RawProperty>;
}

/** The values in the form in which records hold them. Those that the schema has no such column for are left out. */
export function toStoredProperties(
  inputs: PropertyInputs,
  rootSection: Stored<RawSection>,
  author: Author,
): Stored<RawProperties> {
  // A key that the schema lacks gives undefined here, which equals no column type. A `number` sent
  // for a `shortText` column is dropped in the same way, without an error.
  const types = new Map(columnsOf(rootSection).map(({ key, definition }) => [key, definition.type]));
  return Object.fromEntries(
    Object.entries(inputs)
      .filter(([key, { columnType }]) => types.get(key) === columnType)
      .map(([key, input]) => [key, toStoredProperty(input, author)]),
  );
}
