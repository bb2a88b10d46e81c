/*
 * Converts the value of one stored property according to its column type: dates are parsed,
 * attachments and signatures are normalised, and other values pass unchanged.
 */
import type { ModularRecordValues } from '../../domain/record/types';
import type { ZColumnType } from '../../domain/schema/columnTypes';
import type { RawPropertyInput } from '../raw';
import { normalizeAttachment } from './attachments';
import { type Readable, readList, readOptionalDate } from './reading';

/** The value of a stored property, in the form that a record holds. */
export function normalizeModularRecordPropertiesValue(
  property: Readable<RawPropertyInput>,
): ModularRecordValues[ZColumnType] | null | undefined {
  switch (property.columnType) {
    case 'date':
      return readOptionalDate(property.value);
    case 'attachment':
      // A missing list stays undefined, while an empty one stays empty. Unreadable files are
      // skipped one by one.
      return property.value ? readList(property.value, normalizeAttachment) : undefined;
    case 'signature':
      // A single file has no list reader around it, so an error goes to the caller.
      return property.value ? normalizeAttachment(property.value) : undefined;
    default:
      return property.value;
  }
}
