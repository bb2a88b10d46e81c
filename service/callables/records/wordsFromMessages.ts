/*
 * Turns texts, transcribed or typed, and places from messages into values for a record's long text
 * and geolocation columns. Each message goes to the first unlocked column that accepts it, and the
 * values gather in one object that is written with a single change at the end. The ids of the
 * messages that found a place go back to the caller.
 */
import type { RawProperty, Stored } from 'shared/core/backend/raw';
import { LONGEST_TEXTS } from 'shared/core/backend/raw/texts';
import { textIn, writeText } from '../../projections/messages';
import { isLocked } from '../../projections/recordLocks';
import type { UserMessage } from '../messages/writing';
import type { CallContext } from '../types';
import type { OpenRecord } from './access';
import { changeRecord } from './editing';

type Type = 'longText' | 'geolocation';
type Values = Record<string, Stored<RawProperty>>;

function valueFrom({ documents }: CallContext, { record }: OpenRecord, type: Type, message: UserMessage) {
  if (type === 'geolocation') return message.type === 'geolocation' ? message.geolocation : undefined;
  const isSaid = message.type === 'text' || message.type === 'audio';
  return isSaid ? writeText(documents, record.poolId, textIn(message)) : undefined;
}

/** Words follow those that are there. A place is only put where there is none. */
function combine(present: Stored<RawProperty>['value'], added: NonNullable<ReturnType<typeof valueFrom>>) {
  // Text that would grow past the limit is refused whole, not cut: "a" and "b" give "a\nb", three
  // characters. A geolocation isn't a string, so with one present the result is undefined.
  if (!present) return added;
  const joined = typeof added === 'string' && `${present}\n${added}`;
  return joined && joined.length <= LONGEST_TEXTS.longText ? joined : undefined;
}

/** Writes what messages say into the columns for it. Answers which of them found a place. */
export function placeWords(
  context: CallContext,
  opened: OpenRecord,
  columnKey: string | undefined,
  messages: ReadonlyMap<string, UserMessage>,
): string[] {
  const { properties } = opened.record;
  const values: Values = {};
  const columns = [...opened.places.values()].filter(
    (place) => !isLocked(place, properties) && (columnKey === undefined || place.column.key === columnKey),
  );
  const placed = [...messages].filter(([, message]) => {
    // Whoever lost the answer asks again.
    if (message.modularObjects?.[opened.record.schemaId]?.modularFolders[opened.id]) return true;
    // Stops at the first column that takes the message, so its words are never written twice.
    return columns.some(({ column: { key, definition } }) => {
      if (definition.type !== 'longText' && definition.type !== 'geolocation') return false;
      const added = valueFrom(context, opened, definition.type, message);
      // Values gathered in this call come before the stored ones. Otherwise a second message for
      // the same column would replace the first instead of following it.
      const value = added && combine((values[key] ?? properties[key])?.value, added);
      if (!value) return false;
      const author = { updatedAt: context.now, updatedBy: context.user.userId };
      values[key] = { columnType: definition.type, value, ...author } as Stored<RawProperty>;
      return true;
    });
  });
  changeRecord(context, opened, values);
  return placed.map(([id]) => id);
}
