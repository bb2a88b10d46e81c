/*
 * Stores messages with plausible content for whatever the caller leaves out, then brings the room
 * up to date with the newest of them. A single message takes the same path as a conversation of
 * one. The room has to be stored already, since it's updated and not created.
 */
import type { RawAttachment, RawText, Stored } from 'shared/core/backend/raw';
import { type Message, storeMessage, summarize } from '../projections/messages';
import { showRoom } from '../projections/roomCards';
import type { Made, Workshop } from './workshop';

type Attachment = Stored<RawAttachment>;
type AttachmentOf<Type extends Attachment['type']> = Extract<Attachment, { type: Type }>;
type Text = Stored<RawText>;

/**
 * Spreads over the union of messages, so that each type keeps its own optional fields. Only a text
 * may omit its type, and it may be a plain string; attachments may be given in part.
 */
type Given<Kind extends Message> = Kind extends { type: 'text' }
  ? { type?: 'text'; text?: string | Text } & Partial<Omit<Kind, 'type' | 'text'>>
  : Kind extends { attachment: infer File }
    ? { type: Kind['type']; attachment?: Partial<File> } & Partial<Omit<Kind, 'type' | 'attachment'>>
    : { type: Kind['type'] } & Partial<Omit<Kind, 'type'>>;

/** A text unless a type is named. */
export type MessageInput = { id?: string } & Given<Message>;

const originals = {
  image: { filename: 'photo.jpg', size: { width: 1600, height: 1200 } },
  video: { filename: 'video.mp4' },
  audio: { filename: 'voice.m4a' },
  document: { filename: 'plan.pdf' },
} as const;

export function messageMakers({ documents, createId, now }: Workshop) {
  function makeAttachment<Type extends Attachment['type']>(type: Type, given: Partial<AttachmentOf<Type>> = {}) {
    const id = createId('file');
    const original = { ...originals[type], downloadUrl: `http://127.0.0.1/files/${id}` };
    // What is given replaces the defaults one field at a time and not deeply: an original without
    // a downloadUrl stays without one.
    return { id, type, senderUserId: 'user-1', createdAt: now(), original, ...given } as unknown as AttachmentOf<Type>;
  }

  /** What a message of each type holds, where it isn't given. */
  function contentOf(message: MessageInput, senderUserId: string, createdAt: Date): Partial<Message> {
    switch (message.type) {
      case undefined:
      case 'text':
        // A plain string becomes a single text part, while an array of parts is kept as it is.
        return {
          text: typeof message.text === 'object' ? message.text : [{ type: 'text', content: message.text ?? 'Hello' }],
        };
      case 'geolocation':
        return { geolocation: message.geolocation ?? { coords: { latitude: 48.8584, longitude: 2.2945 } } };
      case 'log':
        return { event: message.event ?? { type: 'internalMemberJoinedPool', userId: senderUserId, poolId: 'pool-1' } };
      default: {
        // The file shares the sender and date of its message unless the attachment itself names
        // others.
        const attachment = makeAttachment(message.type, { senderUserId, createdAt, ...message.attachment });
        return { attachment } as Partial<Message>;
      }
    }
  }

  /** A conversation, oldest message first. What the home list says of the room is written once, for the newest. */
  function makeMessages(roomId: string, inputs: readonly MessageInput[]): Made<'messages-projection-2n'>[] {
    const made = inputs.map(({ id = createId('message'), ...given }) => {
      const { type = 'text', senderId = 'user-1', createdAt = now() } = given;
      const common = { type, roomId, senderId, createdAt, updatedAt: createdAt };
      // The content comes last, so that a text given as a string is replaced by its parts.
      const message = { ...common, ...given, ...contentOf(given, senderId, createdAt) } as Message;
      storeMessage(documents, id, message);
      return { id, ...message };
    });
    // The newest is the last one given, whatever its date. Without any messages the room stays
    // untouched.
    const newest = made.at(-1);
    if (!newest) return made;
    const lastEventAt = newest.createdAt;
    // A log entry moves the date of the room's last event but never becomes its last message.
    // After a text and then a log, the text is still summarized.
    const last = made.findLast((message) => message.type !== 'log');
    documents.collection('rooms').update(roomId, {
      lastEventAt,
      updatedAt: lastEventAt,
      ...(last && { lastMessage: summarize(documents, last.id, last) }),
    });
    // Comes after the update, so that the cards are written from the room's new fields.
    showRoom(documents, roomId);
    return made;
  }

  return {
    makeAttachment,
    makeMessages,

    makeMessage({ roomId, ...message }: MessageInput & { roomId: string }): Made<'messages-projection-2n'> {
      const [made] = makeMessages(roomId, [message]);
      return made as Made<'messages-projection-2n'>;
    },
  };
}
