/*
 * Builds the table of message calls, in which an entry pairs the schema of its payload with the
 * function that runs it; the sending calls are merged in from their own module. Corrections and
 * ordinary removals first weigh sender, age of the message and rights in the pool, and only then
 * hand a whole new message to the writing functions. A refusal is thrown, so nothing after it in a
 * call takes place. Reading is kept apart from the messages, in the view each member has of a
 * room.
 */
import type { RawAttachment, RawUserMessage, Stored } from 'shared/core/backend/raw';
import type { MessageCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { forbidden, notFound } from '../../http/refusal';
import { documentId, emoji, shortText } from '../payloads';
import { geolocation } from '../recordProperties';
import { isGranted, isSuperadmin, requireRoom } from '../rights';
import { changeOwnView, requireOwnView } from '../rooms/changes';
import { serve } from '../serve';
import type { CallContext } from '../types';
import { archiveMessages } from './archive';
import { messageReference, text } from './payloads';
import { searchMessages } from './search';
import { type SendingCall, sendingCallables } from './sending';
import {
  changeMessage,
  deleteMessage,
  findMessage,
  messagesOf,
  removeMessage,
  requireMessage,
  requireWriter,
} from './writing';

type Message = Stored<RawUserMessage>;
type MessageReference = { roomId: string; messageId: string };

const reaction = z.object({ ...messageReference, emoji });

/** People may put right for a day what they wrote. Once a year a day has 25 hours. */
const CORRECTION_MS = 25 * 60 * 60 * 1000;

/**
 * Only the sender passes, and the age decides which right they need. With the default limit, a
 * message 24 hours and 59 minutes old asks for Room.talk, while one of exactly 25 hours already
 * asks for Room.correct. An infinite limit keeps every message recent.
 */
function mayCorrect(context: CallContext, { roomId, senderId, createdAt }: Message, limit = CORRECTION_MS): boolean {
  const isRecent = context.now.getTime() - createdAt.getTime() < limit;
  const { poolId } = requireRoom(context, roomId);
  return senderId === context.user.userId && isGranted(context, poolId, isRecent ? 'Room.talk' : 'Room.correct');
}

/** Nobody puts words into another's mouth, but the caption or the place of a picture may be put right. */
function requireCorrectable(context: CallContext, reference: MessageReference, limit?: number): Message {
  const message = requireMessage(context, reference);
  const { poolId } = requireRoom(context, reference.roomId);
  // For anything but a text, Room.correct is enough, whoever sent it and however old it is. A text
  // goes on to mayCorrect, where the sender is compared as well.
  const isOpen = message.type !== 'text' && isGranted(context, poolId, 'Room.correct');
  if (!isOpen && !mayCorrect(context, message, limit)) throw forbidden();
  return message;
}

/**
 * Changes are laid over the old attachment one level deep: keys not named stay, and a key given as
 * undefined still replaces the old value. Rights come before the type, so a stranger to the
 * message is told it is forbidden, while Ann asking for a caption on her own text gets "not
 * found".
 */
function changeAttachment(
  context: CallContext,
  reference: MessageReference,
  types: readonly RawAttachment['type'][],
  changes: object,
  limit?: number,
): void {
  const message = requireCorrectable(context, reference, limit);
  if (!('attachment' in message) || !types.includes(message.type)) throw notFound('Attachment');
  const attachment = { ...message.attachment, ...changes };
  changeMessage(context, reference.messageId, { ...message, attachment } as Message);
}

/**
 * Whatever is added to MessageCalls lands here by itself unless it is a sending call.
 */
type OtherCall = Exclude<keyof MessageCalls, SendingCall | 'unflagModularFoldersMessage'> | 'markRoomAsUnread';

/** The calls that write, change, find and read the messages of rooms. */
export const messageCallables = {
  ...sendingCallables,
  ...serve<OtherCall>({
    editMessageText: {
      payload: z.object({ ...messageReference, text }),
      run(context, { text, ...reference }) {
        const message = requireCorrectable(context, reference);
        if (message.type !== 'text') throw notFound('Text');
        changeMessage(context, reference.messageId, { ...message, text, textModifiedAt: context.now });
      },
    },

    editMessageCaption: {
      payload: z.object({ ...messageReference, caption: text }),
      run(context, { caption, ...reference }) {
        const change = { caption, captionModifiedAt: context.now, captionModifiedBy: context.user.userId };
        changeAttachment(context, reference, ['image', 'video'], change);
      },
    },

    editMessageTranscription: {
      payload: z.object({ ...messageReference, transcription: text }),
      run(context, { transcription, ...reference }) {
        const change = { transcription, transcriptionModifiedAt: context.now };
        // What was misheard isn't what they said: they may put it right for good.
        changeAttachment(context, reference, ['audio'], change, Number.POSITIVE_INFINITY);
      },
    },

    updateMessageAttachmentGeolocation: {
      payload: z.object({ ...messageReference, geolocation: geolocation.optional() }),
      // Both keys are set on purpose. Without a geolocation in the payload the old place is
      // overwritten with undefined, and a former coords can't linger beside a new place.
      run: (context, { geolocation, ...reference }) =>
        changeAttachment(context, reference, ['image', 'video'], { geolocation, coords: undefined }),
    },

    reactToMessage: {
      payload: reaction,
      run(context, { emoji, ...reference }) {
        requireWriter(context, reference.roomId);
        const message = requireMessage(context, reference);
        // Reactions are keyed by user, so a second one replaces the first: 👍 and then 🎉 leaves
        // only 🎉.
        const reactions = { ...message.reactions, [context.user.userId]: { emoji, reactedAt: context.now } };
        changeMessage(context, reference.messageId, { ...message, reactions });
      },
    },

    unreactToMessage: {
      payload: reaction,
      run(context, { emoji, ...reference }) {
        const message = requireMessage(context, reference);
        // Splits the caller's own reaction from those of the others. Without any reactions, own is
        // undefined and nothing is written.
        const { [context.user.userId]: own, ...reactions } = message.reactions ?? {};
        // By now it may be another one.
        if (own?.emoji === emoji) changeMessage(context, reference.messageId, { ...message, reactions });
      },
    },

    removeMessage: {
      payload: z.object({ messageId: documentId }),
      run(context, { messageId }) {
        const message = findMessage(context, messageId);
        // A repeated removal succeeds without writing, so whoever lost the first answer can ask
        // again.
        if (message.deletedAt) return { success: true };
        const { poolId } = requireRoom(context, message.roomId);
        // Room.moderate covers messages of any sender and age; others need to pass the same test
        // as for a correction.
        if (!isGranted(context, poolId, 'Room.moderate') && !mayCorrect(context, message)) throw forbidden();
        removeMessage(context, messageId, message);
        return { success: true };
      },
    },

    reportViolatingMessage: {
      payload: z.object(messageReference),
      run(context, reference) {
        requireMessage(context, reference);
        const reportedBy = context.user.userId;
        // The budget is charged per person and before sending: if it throws, no report goes out.
        context.budgets.spend('report messages', reportedBy);
        context.outside.send({ kind: 'report', ...reference, reportedBy });
      },
    },

    downloadFileMessages: {
      payload: z.object({
        roomId: documentId,
        // Whole months are selected at once. Those who select too many are told so.
        messageIds: z.array(documentId).min(1).max(20_000),
        type: z.enum(['image', 'document']).optional(),
      }),
      run: (context, { roomId, messageIds, type }) => archiveMessages(context, roomId, messageIds, type),
    },

    searchMessagesInRoom: {
      payload: z.object({ roomId: documentId, search: shortText }),
      run(context, { roomId, search }) {
        requireRoom(context, roomId);
        return searchMessages(context, roomId, search);
      },
    },

    acknowledgeReading: {
      payload: z.object(messageReference),
      run(context, { roomId, messageId }) {
        const { isMarkedUnread, lastReadMessageCreatedAt } = requireOwnView(context, roomId);
        const message = messagesOf(context).get(messageId)?.fields;
        // One comparison covers two cases, since an unknown message has an undefined roomId.
        if (message?.roomId !== roomId) throw notFound('Message');
        // Nobody unreads what they have read, as when two devices answer late.
        const isNewer = !lastReadMessageCreatedAt || lastReadMessageCreatedAt < message.createdAt;
        if (!isNewer && !isMarkedUnread) return;
        // An older message can still lift the mark "unread", but then isNewer is false, its spread
        // adds nothing, and the last read message stays where it was.
        changeOwnView(context, roomId, {
          isMarkedUnread: false,
          readAt: context.now,
          ...(isNewer && { lastReadMessageId: messageId, lastReadMessageCreatedAt: message.createdAt }),
        });
        const { lastMessage } = context.documents.collection('rooms').get(roomId)?.fields ?? {};
        // Notifications stay as long as the room has a later message than the one just read.
        if (!lastMessage || lastMessage.createdAt <= message.createdAt) {
          context.outside.withdrawNotifications(context.user.userId, roomId);
        }
      },
    },

    markRoomAsUnread: {
      payload: z.object({ roomId: documentId }),
      run: (context, { roomId }) => changeOwnView(context, roomId, { isMarkedUnread: true }),
    },

    'superadmin-definitivelyRemoveMessage': {
      payload: z.object({ messageId: documentId }),
      run(context, { messageId }) {
        if (!isSuperadmin(context)) throw forbidden();
        // Unlike removeMessage, which leaves a mark with deletedAt, this leaves no message behind.
        deleteMessage(context, messageId, findMessage(context, messageId));
      },
    },
  }),
};
