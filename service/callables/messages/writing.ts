import { createHash } from 'node:crypto';
import type { RawLastMessage, RawUserMessage, Stored } from 'shared/core/backend/raw';
import { type FieldsOf, idOf, roomMemberId } from '../../documents/typedDocuments';
import { notFound } from '../../http/refusal';
import { storeMessage, summarize, textIn } from '../../projections/messages';
import { showChangedRoom } from '../../projections/roomCards';
import { deleteUnusedFile } from '../attachments';
import { requireGranted, requireRoom } from '../rights';
import type { CallContext, ReadingContext } from '../types';
import { announceMessage } from './notifications';

export type UserMessage = Stored<RawUserMessage>;
type Common = 'roomId' | 'senderId' | 'createdAt' | 'updatedAt' | 'optimisticId' | 'answerTo';
type ContentOf<Message> = Message extends UserMessage ? Omit<Message, Common> : never;
/** What a message of each kind holds of its own. */
export type MessageContent = ContentOf<UserMessage>;

const PART_SIZE = 200;

export type NewMessage = {
  roomId: string;
  optimisticId: string;
  answerTo?: string;
  /** Now, unless a call brings several: people read them in the order of their times. */
  createdAt?: Date;
};

export const messagesOf = ({ documents }: Pick<CallContext, 'documents'>) =>
  documents.collection('messages-projection-2n');

export function requireWriter(context: ReadingContext, roomId: string): FieldsOf<'rooms'> {
  const room = requireRoom(context, roomId);
  requireGranted(context, room.poolId, 'Room.talk');
  return room;
}

/** Of all that one person sends to a room, the same message always has the same id. */
export function toMessageId({ user }: ReadingContext, { roomId, optimisticId }: NewMessage): string {
  const name = JSON.stringify([user.userId, roomId, optimisticId]);
  return createHash('sha256').update(name).digest('hex').slice(0, 20);
}

export const isKnownMessage = (context: ReadingContext, message: NewMessage): boolean =>
  context.documents.collection('messages-projection-2n').get(toMessageId(context, message)) !== undefined;

/** Does nothing for a message that is known: its sender has lost the answer and asks again. */
export function addMessage(context: CallContext, message: NewMessage, content: MessageContent): void {
  const { documents, now, user } = context;
  const { roomId, optimisticId, answerTo, createdAt = now } = message;
  const { members } = requireWriter(context, roomId);
  if (isKnownMessage(context, message)) return;
  const id = toMessageId(context, message);
  const author = { roomId, senderId: user.userId, optimisticId, answerTo, createdAt, updatedAt: now };
  const fields = { ...content, ...author } as UserMessage;
  storeMessage(documents, id, fields);
  if (fields.type === 'video') documents.collection('newFilms').set(id, { roomId });
  if (!(user.userId in members)) {
    documents.collection('visitors').set(roomMemberId(roomId, user.userId), { roomId, userId: user.userId });
  }
  documents
    .collection('rooms')
    .update(roomId, { lastMessage: summarize(documents, id, fields), lastEventAt: now, updatedAt: now });
  // Whoever had put the room away finds it in the list again.
  for (const { fields: view } of documents.collection('userRooms').find({ equal: { roomId, isArchived: true } })) {
    documents.collection('userRooms').update(roomMemberId(roomId, view.userId), { isArchived: false });
  }
  showChangedRoom(documents, roomId, user.userId);
  announceMessage(context, id, { roomId, senderId: user.userId, type: fields.type, text: textIn(fields) });
}

/** Takes the message's file out of galleries and folders. */
function hideFile({ documents }: CallContext, id: string, { roomId }: UserMessage): void {
  const { collection } = documents;
  collection('miniMediasProjection-1n').delete(id);
  for (const directory of collection('flattenedDirectoryTree-1n').find({ equal: { roomId } })) {
    const files = directory.fields.files.filter(({ messageId }) => messageId !== id);
    if (files.length < directory.fields.files.length) {
      collection('flattenedDirectoryTree-1n').update(idOf(directory), { files });
    }
  }
}

/** A message written by a person, even if it was removed since. */
export function findMessage(context: CallContext, messageId: string): UserMessage {
  const message = messagesOf(context).get(messageId)?.fields;
  if (!message || message.type === 'log') throw notFound('Message');
  requireRoom(context, message.roomId);
  return message;
}

type MessageReference = { roomId: string; messageId: string };

export function requireMessage(context: CallContext, { roomId, messageId }: MessageReference): UserMessage {
  const message = findMessage(context, messageId);
  if (message.roomId !== roomId || message.deletedAt) throw notFound('Message');
  return message;
}

export function changeMessage(context: CallContext, id: string, message: UserMessage): void {
  storeMessage(context.documents, id, { ...message, updatedAt: context.now });
  showNewestMessage(context, message.roomId, id);
}

/** The conversation keeps the mark of who wrote and who removed it. What it said is gone from every device. */
export function removeMessage(context: CallContext, id: string, message: UserMessage): void {
  const { roomId, senderId, createdAt, updatedAt, optimisticId, answerTo, modularObjects } = message;
  const mark = { roomId, senderId, createdAt, updatedAt, optimisticId, answerTo, modularObjects };
  const removal = { deletedAt: context.now, deletedBy: context.user.userId };
  hideFile(context, id, message);
  changeMessage(context, id, { ...mark, ...removal, type: 'text', text: [] });
  if ('attachment' in message) deleteUnusedFile(context, message.attachment);
}

/** Leaves no trace of it. */
export function deleteMessage(context: CallContext, id: string, message: UserMessage): void {
  messagesOf(context).delete(id);
  hideFile(context, id, message);
  if ('attachment' in message) deleteUnusedFile(context, message.attachment);
  showNewestMessage(context, message.roomId, id);
}

/** Messages of a room, newest first. They are read in parts: most readers don't need them all. */
export function* readMessages(context: Pick<CallContext, 'documents'>, roomId: string) {
  let startAt: { values: readonly [Date, string]; before: false } | undefined;
  for (;;) {
    const part = messagesOf(context).find({
      equal: { roomId },
      orderBy: [
        { field: ['createdAt'], descending: true },
        { field: 'id', descending: true },
      ],
      startAt,
      limit: PART_SIZE,
    });
    yield* part;
    const last = part.at(-1);
    if (!last || part.length < PART_SIZE) return;
    startAt = { values: [last.fields.createdAt, idOf(last)], before: false };
  }
}

/** The home list shows nothing of a message that was changed or is gone. */
function showNewestMessage(context: CallContext, roomId: string, changedId: string): void {
  const documents = context.documents;
  if (documents.collection('rooms').get(roomId)?.fields.lastMessage?.id !== changedId) return;
  let lastMessage: Stored<RawLastMessage> | undefined;
  for (const { path, fields } of readMessages(context, roomId)) {
    if (fields.type === 'log' || fields.deletedAt) continue;
    lastMessage = summarize(documents, idOf({ path }), fields);
    break;
  }
  documents.collection('rooms').update(roomId, { lastMessage, updatedAt: context.now });
  showChangedRoom(documents, roomId, context.user.userId);
}
