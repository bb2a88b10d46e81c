/*
 * Builds messages of several kinds for tests. The exported makers lay their defaults under
 * whatever the test gives and pass both to one shared function, which numbers, dates and freezes
 * the result. The counter belongs to the module, so an id or a time depends on how many messages
 * were made before; a test that compares them should read them from the message or give its own.
 */
import type { LogEvent, LogMessage, Message, UserMessage } from '../../domain/message';

/** For tests: complete messages, each a minute after the one before. */

const startAt = Date.UTC(2026, 0, 1);
let count = 0;

type OfType<Type extends UserMessage['type']> = Extract<UserMessage, { type: Type }>;

function make<Made extends Message>(type: string, content: object, given: object): Made {
  count += 1;
  // The first message is message-1 at 00:01 UTC on 1 January 2026, the third is message-3 at
  // 00:03.
  const at = new Date(startAt + count * 60_000);
  const message = {
    id: `message-${count}`,
    roomId: 'site',
    senderId: 'ann',
    createdAt: at,
    type,
    ...content,
    ...given,
  };
  // A given createdAt carries over to updatedAt, unless updatedAt is given too, since the later
  // spread wins.
  return Object.freeze({ updatedAt: message.createdAt, ...message }) as unknown as Made;
}

const unanswered = { reactions: {}, sendingStatus: 'persisted', isReply: false };

export const makeMessage = (given: Partial<OfType<'text'>> = {}): OfType<'text'> =>
  make('text', { ...unanswered, text: [{ type: 'text', content: 'Hello' }] }, given);

export function makeFileMessage<Type extends 'image' | 'video' | 'audio' | 'document'>(
  type: Type,
  given: Partial<OfType<Type>> = {},
): OfType<Type> {
  const original = { filename: 'file', downloadUrl: 'https://files.example/file' };
  const attachment = { id: 'file', type, senderUserId: 'ann', createdAt: new Date(startAt), original };
  return make(type, { ...unanswered, attachment }, given);
}

/** A record created from the schema "defects", unless another event is given. */
export function makeLog({ event, ...given }: Partial<Omit<LogMessage, 'event'>> & { event?: object } = {}): LogMessage {
  const created = {
    type: 'folderCreated',
    schemaId: 'defects',
    schemaName: 'Defects',
    folderId: 'leak',
    folderName: 'Leak',
    relatedRessourceDeleted: false,
  };
  // The event is merged field by field: giving only a folderName keeps the type and the schema.
  return make('log', { event: { ...created, ...event } as LogEvent }, given);
}

/**
 * Of two messages with the same id, the later one stays.
 */
export const byId = (...messages: readonly Message[]): Record<string, Message> =>
  Object.fromEntries(messages.map((message) => [message.id, message]));
