import { idOf, type ReadableDocuments } from '../../documents/typedDocuments';
import { notFound } from '../../http/refusal';
import { placesOf } from '../../projections/recordLocks';
import { requireGranted } from '../rights';
import type { CallContext, ReadingContext } from '../types';
import { findFolderSchema } from './access';
import { changeRecord } from './editing';
import { titleOf } from './keptValues';

type Form = { poolId: string; schemaId: string };
/** The last one is left out. */
type Numbers = { from: number; to: number };

/** A form may have thousands of records, and everybody else would wait until the last of them is renamed. */
const MOST_AT_ONCE = 25;

function requireForm(context: ReadingContext, { poolId, schemaId }: Form) {
  requireGranted(context, poolId, 'Schema.edit');
  const schema = findFolderSchema(context.documents, schemaId);
  if (schema.poolId !== poolId) throw notFound('Schema');
  return schema;
}

const recordsOf = ({ collection }: ReadableDocuments) => collection('modularFolders-projection-2n');

export function findLastNumber(context: ReadingContext, form: Form): number {
  requireForm(context, form);
  const orderBy = [{ field: ['incrementalId'], descending: true }];
  const [last] = recordsOf(context.documents).find({ equal: { schemaId: form.schemaId }, orderBy, limit: 1 });
  return last?.fields.incrementalId ?? 0;
}

export const splitNumbers = (last: number): Numbers[] =>
  Array.from({ length: Math.ceil(last / MOST_AT_ONCE) || 1 }, (_, part) => {
    const from = 1 + part * MOST_AT_ONCE;
    return { from, to: from + MOST_AT_ONCE };
  });

/**
 * Gives records the prefix and their number as a name, whatever rooms they are in. Whoever asks again after a lost answer
 * finds most of them named so already; the last one is written all the same, since the phone waits for its time.
 */
export function renameByNumber(
  context: CallContext,
  { from, to, prefix, ...form }: Form & Numbers & { prefix: string },
  last: number,
): void {
  const schema = requireForm(context, form);
  const places = placesOf(schema.rootSection);
  const { documents, now, user } = context;
  const number = { kind: 'field', field: ['incrementalId'] } as const;
  const found = recordsOf(documents).find({
    equal: { schemaId: form.schemaId },
    where: {
      kind: 'all',
      filters: [
        { ...number, operator: '>=', value: from },
        { ...number, operator: '<', value: to },
      ],
    },
  });
  for (const document of found) {
    const record = document.fields;
    const value = `${prefix}${record.incrementalId}`;
    if (titleOf(record) === value && record.incrementalId !== last) continue;
    const title = { columnType: 'shortText', value, updatedAt: now, updatedBy: user.userId } as const;
    changeRecord(context, { id: idOf(document), record, schema, places }, { title });
  }
}
