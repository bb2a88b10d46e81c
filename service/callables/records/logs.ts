import { storeMessage } from '../../projections/messages';
import { findLogs, type LogEvent, toLogId } from '../../projections/recordLogs';
import { showChangedRoom } from '../../projections/roomCards';
import type { CallContext } from '../types';

/** Tells the room what happened, in lines between its messages. */
export function addLogs(context: CallContext, roomId: string, events: readonly LogEvent[]): void {
  if (events.length === 0) return;
  const { createId, documents, now, user } = context;
  for (const event of events) {
    const author = { roomId, senderId: user.userId, createdAt: now, updatedAt: now };
    storeMessage(documents, toLogId(event, createId()), { ...author, type: 'log', event });
  }
  documents.collection('rooms').update(roomId, { lastEventAt: now, updatedAt: now });
  showChangedRoom(documents, roomId, user.userId);
}

/** The lines that tell of the record stay, and lead nowhere any more. */
export function closeLogs({ documents, now }: CallContext, recordId: string): void {
  const messages = documents.collection('messages-projection-2n');
  for (const { id, event } of findLogs(documents, recordId)) {
    messages.update(id, { event: { ...event, relatedRessourceDeleted: true }, updatedAt: now });
  }
}

/** Records are named once they are open, and people look for them by that name. */
export function renameInLogs({ documents, now }: CallContext, recordId: string, folderName: string): void {
  const messages = documents.collection('messages-projection-2n');
  for (const { id, event } of findLogs(documents, recordId)) {
    if ('folderName' in event) messages.update(id, { event: { ...event, folderName }, updatedAt: now });
  }
}
