import type { RawLogEvent, Stored } from 'shared/core/backend/raw';
import { idOf } from '../../documents/typedDocuments';
import { storeMessage } from '../../projections/messages';
import { showRoom } from '../../projections/roomCards';
import type { CallContext } from '../types';

type Event = Stored<RawLogEvent>;

/** Tells the room what happened, in lines between its messages. */
export function addLogs(context: CallContext, roomId: string, events: readonly Event[]): void {
  if (events.length === 0) return;
  const { createId, documents, now, user } = context;
  for (const event of events) {
    const author = { roomId, senderId: user.userId, createdAt: now, updatedAt: now };
    storeMessage(documents, createId(), { ...author, type: 'log', event });
  }
  documents.collection('rooms').update(roomId, { lastEventAt: now, updatedAt: now });
  showRoom(documents, roomId);
}

/** The lines that tell of the record stay, and lead nowhere any more. */
export function closeLogs({ documents, now }: CallContext, roomId: string, recordId: string): void {
  const messages = documents.collection('messages-projection-2n');
  for (const message of messages.find({ equal: { roomId, type: 'log' } })) {
    if (message.fields.type !== 'log') continue;
    const { event } = message.fields;
    const tellsOfIt =
      ('folderId' in event && event.folderId === recordId) || ('source' in event && event.source?.id === recordId);
    if (!tellsOfIt) continue;
    messages.update(idOf(message), { event: { ...event, relatedRessourceDeleted: true }, updatedAt: now });
  }
}
