import type { RawRoomNotificationSource, RawText, RawUserMessage, Stored } from 'shared/core/backend/raw';
import { poolMemberId, roomMemberId } from '../../documents/typedDocuments';
import { isLargeRoom } from '../../projections/memberTurns';
import { shorten, writeWordsOrKind } from '../../projections/messages';
import type { CallContext } from '../types';

type WrittenMessage = {
  roomId: string;
  senderId: string;
  type: RawUserMessage['type'];
  /** What it says, whatever its kind: the text, the caption or the transcription. */
  text?: Stored<RawText>;
};

type Announcing = Pick<CallContext, 'documents' | 'outside'>;

/**
 * Tells the members of a room of a message that one of them wrote, as far as each wants to know. To be called in the
 * transaction that writes the message. A device that has the room on screen keeps the notification to itself.
 */
export function announceMessage(context: Announcing, id: string, message: WrittenMessage): void {
  const { collection } = context.documents;
  const { roomId, text = [] } = message;
  const room = collection('rooms').get(roomId)?.fields;
  if (!room) return;
  if (isLargeRoom(room)) collection('unannouncedMessages').set(id, { ...message, text });
  else notifyMembers(context, message, Object.keys(room.members));
}

/** The same for some of the members. */
export function notifyMembers({ documents, outside }: Announcing, message: WrittenMessage, userIds: Iterable<string>) {
  const { roomId, senderId, type, text = [] } = message;
  const { collection } = documents;
  const room = collection('rooms').get(roomId)?.fields;
  if (!room) return;
  const { poolId, record } = room;

  const content = writeWordsOrKind(documents, poolId, type, text);

  const mentions = (userId: string) =>
    text.some((part) => part.type === 'mention-everyone' || (part.type === 'mention' && part.userId === userId));
  const wants = (userId: string, source: RawRoomNotificationSource = 'inherit') => {
    const settings = collection('userPoolsProjection').get(poolMemberId(poolId, userId))?.fields;
    const chosen = source === 'inherit' ? settings?.allowedNotificationSource : source;
    return chosen !== 'only_mentions' || mentions(userId);
  };

  const senderName = collection('users').get(senderId)?.fields.username ?? '';
  for (const userId of userIds) {
    const member = collection('userRooms').get(roomMemberId(roomId, userId))?.fields;
    if (!member || userId === senderId || !wants(member.userId, member.allowedNotificationSource)) continue;
    outside.send({
      kind: 'notification',
      userId: member.userId,
      title: String(record.properties.title?.value ?? ''),
      text: shorten(`${senderName}: ${content}`),
      data: { type: 'message', room_id: roomId, link: `conversations/${encodeURIComponent(roomId)}` },
    });
  }
}
