import type { RawLogEvent, Stored } from 'shared/core/backend/raw';
import { idOf, type ReadableDocuments } from '../documents/typedDocuments';

export type LogEvent = Stored<RawLogEvent>;
export type RecordEvent = Exclude<LogEvent, { type: 'internalMemberJoinedPool' }>;

/** The id of a line that tells of a record begins with the record's, to find it by. */
export function toLogId(event: LogEvent, ownId: string): string {
  if (event.type === 'internalMemberJoinedPool') return ownId;
  const recordId = event.type === 'workflowMessage' ? event.source?.id : event.folderId;
  return recordId === undefined ? ownId : `${recordId}-${ownId}`;
}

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
