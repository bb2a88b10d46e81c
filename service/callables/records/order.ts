import { idOf, type TypedDocument } from '../../documents/typedDocuments';
import { notFound } from '../../http/refusal';
import type { CallContext } from '../types';
import { requireRecord } from './access';

type Place = { roomId: string; schemaId: string };
type StoredRecord = TypedDocument<'modularFolders-projection-2n'>;

/** In their order, those after the given one. */
const findNext = ({ documents }: CallContext, { roomId, schemaId }: Place, limit?: number, after?: StoredRecord) =>
  documents.collection('modularFolders-projection-2n').find({
    equal: { roomId, schemaId },
    orderBy: [
      { field: ['roomSchemaOrder'], descending: false },
      { field: 'id', descending: false },
    ],
    startAt: after && { values: [after.fields.roomSchemaOrder, idOf(after)], before: false },
    limit,
  });

/** Where so many new records begin. What is new comes first, as the phone has shown it until now. */
export function findFirstOrder(context: CallContext, place: Place, count: number): number {
  const [first] = findNext(context, place, 1);
  return Math.min(first?.fields.roomSchemaOrder ?? count, count) - count;
}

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
  const records = context.documents.collection('modularFolders-projection-2n');
  const chosen = afterId === undefined || afterId === id ? undefined : records.get(afterId);
  // One that a colleague has deleted meanwhile stands nowhere.
  const previous = chosen?.fields.roomId === roomId && chosen.fields.schemaId === record.schemaId ? chosen : undefined;
  const next = findNext(context, record, 2, previous).find((other) => idOf(other) !== id);
  const between = findBetween(previous?.fields.roomSchemaOrder, next?.fields.roomSchemaOrder);
  if (between !== undefined) {
    records.update(id, { roomSchemaOrder: between, updatedAt: context.now });
    return;
  }
  const others = findNext(context, record).filter((other) => idOf(other) !== id);
  const ids = others.map(idOf);
  ids.splice(previous ? ids.indexOf(idOf(previous)) + 1 : 0, 0, id);
  for (const [roomSchemaOrder, other] of ids.entries()) {
    if (records.get(other)?.fields.roomSchemaOrder !== roomSchemaOrder) {
      records.update(other, { roomSchemaOrder, updatedAt: context.now });
    }
  }
}
