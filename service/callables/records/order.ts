import { idOf } from '../../documents/typedDocuments';
import { notFound } from '../../http/refusal';
import type { CallContext } from '../types';
import { requireRecord } from './access';

type Place = { roomId: string; schemaId: string };

const recordsOf = ({ documents }: CallContext, { roomId, schemaId }: Place) =>
  documents.collection('modularFolders-projection-2n').find({ equal: { roomId, schemaId } });

/** Where so many new records begin. What is new comes first, as the phone has shown it until now. */
export const findFirstOrder = (context: CallContext, place: Place, count: number): number =>
  recordsOf(context, place).reduce((first, { fields }) => Math.min(first, fields.roomSchemaOrder), count) - count;

/** A number between two others, either of which may be missing. Nothing when they have none between them. */
function findBetween(before: number | undefined, next: number | undefined): number | undefined {
  if (before === undefined) return (next ?? 1) - 1;
  if (next === undefined) return before + 1;
  const middle = (before + next) / 2;
  return before < middle && middle < next ? middle : undefined;
}

/**
 * Puts the record after another one, or first. The others keep their numbers: phones whose own moves are still on their way
 * have laid those over them.
 */
export function reorderRecord(context: CallContext, roomId: string, id: string, afterId: string | undefined): void {
  const { record } = requireRecord(context, id, 'Record.edit');
  if (record.roomId !== roomId) throw notFound('Record');
  const others = recordsOf(context, record)
    .filter((other) => idOf(other) !== id)
    .sort((a, b) => a.fields.roomSchemaOrder - b.fields.roomSchemaOrder)
    .map((other) => ({ id: idOf(other), order: other.fields.roomSchemaOrder }));
  // One that a colleague has deleted meanwhile stands nowhere.
  const place = afterId === undefined ? 0 : others.findIndex((other) => other.id === afterId) + 1;
  const records = context.documents.collection('modularFolders-projection-2n');
  const between = findBetween(others[place - 1]?.order, others[place]?.order);
  if (between !== undefined) {
    records.update(id, { roomSchemaOrder: between, updatedAt: context.now });
    return;
  }
  others.splice(place, 0, { id, order: Number.NaN });
  for (const [roomSchemaOrder, other] of others.entries()) {
    if (other.order !== roomSchemaOrder) records.update(other.id, { roomSchemaOrder, updatedAt: context.now });
  }
}
