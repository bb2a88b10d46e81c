import type { RawLogEvent, Stored } from 'shared/core/backend/raw';
import { idOf } from '../../documents/typedDocuments';
import { storeMessage } from '../../projections/messages';
import { showRoom } from '../../projections/roomCards';
import type { CallContext } from '../types';

type Event = Exclude<Stored<RawLogEvent>, { type: 'internalMemberJoinedPool' }>;

const recordIdOf = (event: Event): string =>
  event.type === 'workflowMessage' ? (event.source?.id ?? '') : event.folderId;

/** Tells the room what happened, in lines between its messages. Their ids begin with the record's, to find them by. */
export function addLogs(context: CallContext, roomId: string, events: readonly Event[]): void {
  if (events.length === 0) return;
  const { createId, documents, now, user } = context;
  for (const event of events) {
    const author = { roomId, senderId: user.userId, createdAt: now, updatedAt: now };
    storeMessage(documents, `${recordIdOf(event)}-${createId()}`, { ...author, type: 'log', event });
  }
  documents.collection('rooms').update(roomId, { lastEventAt: now, updatedAt: now });
  showRoom(documents, roomId);
}

/** The lines that tell of the record stay, and lead nowhere any more. */
export function closeLogs({ documents, now }: CallContext, recordId: string): void {
  const messages = documents.collection('messages-projection-2n');
  const found = messages.find({
    where: {
      kind: 'all',
      filters: [
        { kind: 'field', field: 'id', operator: '>=', value: `${recordId}-` },
        // The next character after the hyphen.
        { kind: 'field', field: 'id', operator: '<', value: `${recordId}.` },
      ],
    },
  });
  for (const { fields, path } of found) {
    if (fields.type !== 'log' || fields.event.type === 'internalMemberJoinedPool') continue;
    messages.update(idOf({ path }), { event: { ...fields.event, relatedRessourceDeleted: true }, updatedAt: now });
  }
}
