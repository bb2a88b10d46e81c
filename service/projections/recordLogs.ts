import type { RawLogEvent, Stored } from 'shared/core/backend/raw';
import { idOf, type ReadableDocuments } from '../documents/typedDocuments';

export type RecordEvent = Exclude<Stored<RawLogEvent>, { type: 'internalMemberJoinedPool' }>;

/** The id of a line that tells of a record begins with the record's, to find it by. */
export const toLogId = (event: RecordEvent, ownId: string): string =>
  `${event.type === 'workflowMessage' ? event.source?.id : event.folderId}-${ownId}`;

type Log = { id: string; roomId: string; event: RecordEvent };

/** What the conversation tells of the record. */
export function findLogs({ collection }: ReadableDocuments, recordId: string): Log[] {
  const found = collection('messages-projection-2n').find({
    where: {
      kind: 'all',
      filters: [
        { kind: 'field', field: 'id', operator: '>=', value: `${recordId}-` },
        // The next character after the hyphen.
        { kind: 'field', field: 'id', operator: '<', value: `${recordId}.` },
      ],
    },
  });
  return found.flatMap(({ fields, path }) =>
    fields.type === 'log' && fields.event.type !== 'internalMemberJoinedPool'
      ? [{ id: idOf({ path }), roomId: fields.roomId, event: fields.event }]
      : [],
  );
}
