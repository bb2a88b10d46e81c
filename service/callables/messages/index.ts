import type { RawAttachment, RawText, RawUserMessage, Stored } from 'shared/core/backend/raw';
import type { MessageCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { contentTypeOf } from '../../http/contentTypes';
import { forbidden, notFound } from '../../http/refusal';
import { measureUploadedFiles } from '../attachments';
import { callable } from '../callable';
import { coordinates, documentId, emoji, LONGEST_TEXT, listOf, shortText } from '../payloads';
import { geolocation } from '../recordProperties';
import { isGranted, isSuperadmin, requireRoom } from '../rights';
import { changeOwnView, requireOwnView } from '../rooms/changes';
import { serve } from '../serve';
import type { CallContext } from '../types';
import { uploadFolderOfRoom } from '../uploads';
import { drawMap, storePicture, toFileContent } from './files';
import { searchMessages } from './search';
import {
  addMessage,
  changeMessage,
  deleteMessage,
  findMessage,
  type MessageContent,
  messagesOf,
  removeMessage,
  requireMessage,
  requireWriter,
} from './writing';

type Message = Stored<RawUserMessage>;
type MessageReference = { roomId: string; messageId: string };

const lengthOf = (parts: Stored<RawText>) =>
  parts.reduce((length, part) => length + (part.type === 'text' ? part.content.length : 0), 0);
const text = listOf(
  z.discriminatedUnion('type', [
    z.object({ type: z.literal('text'), content: z.string() }),
    z.object({ type: z.literal('mention'), userId: documentId }),
    z.object({ type: z.literal('mention-everyone') }),
  ]),
).refine((parts) => lengthOf(parts) <= LONGEST_TEXT, 'Too long');
const optimisticId = z.string().min(1).max(128);
const newMessage = { roomId: documentId, optimisticId, answerTo: documentId.optional() };
const uploaded = { roomId: documentId, answerTo: documentId.optional() };
const storedFile = { filename: z.string().max(255), storagePath: shortText, optimisticId };
const reference = { roomId: documentId, messageId: documentId };
const reaction = z.object({ ...reference, emoji });

/** People may put right for a day what they wrote. Once a year a day has 25 hours. */
const CORRECTION_MS = 25 * 60 * 60 * 1000;

function mayCorrect(context: CallContext, { roomId, senderId, createdAt }: Message): boolean {
  const isRecent = context.now.getTime() - createdAt.getTime() < CORRECTION_MS;
  const { poolId } = requireRoom(context, roomId);
  return senderId === context.user.userId && isGranted(context, poolId, isRecent ? 'Room.talk' : 'Room.correct');
}

/** Nobody puts words into another's mouth, but the caption or the place of a picture may be put right. */
function requireCorrectable(context: CallContext, reference: MessageReference): Message {
  const message = requireMessage(context, reference);
  const { poolId } = requireRoom(context, reference.roomId);
  const isOpen = message.type !== 'text' && isGranted(context, poolId, 'Room.correct');
  if (!isOpen && !mayCorrect(context, message)) throw forbidden();
  return message;
}

function changeAttachment(
  context: CallContext,
  reference: MessageReference,
  types: readonly RawAttachment['type'][],
  changes: object,
): void {
  const message = requireCorrectable(context, reference);
  if (!('attachment' in message) || !types.includes(message.type)) throw notFound('Attachment');
  const attachment = { ...message.attachment, ...changes };
  changeMessage(context, reference.messageId, { ...message, attachment } as Message);
}

function toForwardedContent(message: Message, preserveCaptions: boolean): MessageContent {
  switch (message.type) {
    case 'text':
      return { type: message.type, text: message.text };
    case 'geolocation':
      return { type: message.type, geolocation: message.geolocation, thumbnail: message.thumbnail };
    case 'image':
    case 'video': {
      const { caption, captionModifiedAt, captionModifiedBy, ...file } = message.attachment;
      return { type: message.type, attachment: preserveCaptions ? message.attachment : file } as MessageContent;
    }
    default:
      return { type: message.type, attachment: message.attachment } as MessageContent;
  }
}

/** Also a recording that somebody picked among their files. */
function kindOfDocument(filename: string): RawAttachment['type'] {
  const [kind] = contentTypeOf(filename).split('/');
  return kind === 'image' || kind === 'video' ? kind : 'document';
}

/** Calls that have files to read or to draw first. */
const fileCallables = {
  sendOneshotImage: callable({
    payload: z.object({ ...newMessage, caption: text.optional(), coords: coordinates.optional() }),
    prepare: (context, message) => storePicture(context, message),
    run(context, { caption, coords, ...message }, picture) {
      if (picture) addMessage(context, message, toFileContent(context, 'image', picture, { caption, coords }));
    },
  }),

  addFileMessageAtomically: callable({
    payload: z.object({
      ...uploaded,
      content: z.object({ ...storedFile, caption: text.optional(), coords: coordinates.optional() }),
    }),
    prepare: ({ files }, { roomId, content }) => measureUploadedFiles(files, uploadFolderOfRoom(roomId), [content]),
    run(context, { roomId, answerTo, content }, [file = content]) {
      const { filename, optimisticId } = content;
      const message = { roomId, answerTo, optimisticId };
      addMessage(context, message, toFileContent(context, kindOfDocument(filename), file, content));
    },
  }),

  addAudioMessageAtomically: callable({
    payload: z.object({ ...uploaded, content: z.object(storedFile) }),
    prepare: ({ files }, { roomId, content }) => measureUploadedFiles(files, uploadFolderOfRoom(roomId), [content]),
    run(context, { roomId, answerTo, content }) {
      const { optimisticId } = content;
      addMessage(context, { roomId, answerTo, optimisticId }, toFileContent(context, 'audio', content));
    },
  }),

  addGeolocationMessage: callable({
    payload: z.object({ ...newMessage, geolocation }),
    prepare: (context, { geolocation, ...message }) => drawMap(context, message, geolocation.coords),
    run: (context, { geolocation, ...message }, thumbnail) =>
      addMessage(context, message, { type: 'geolocation', geolocation, thumbnail }),
  }),
};

type Served = Exclude<
  keyof MessageCalls,
  keyof typeof fileCallables | 'downloadFileMessages' | 'unflagModularFoldersMessage'
>;

/** The calls that write, change, find and read the messages of rooms. */
export const messageCallables = {
  ...fileCallables,
  ...serve<Served | 'markRoomAsUnread'>({
    addTextMessage: {
      payload: z.object({ ...newMessage, text }),
      run: (context, { text, ...message }) => addMessage(context, message, { type: 'text', text }),
    },

    createFileMessageUploadPath: {
      payload: z.object({ ...uploaded, filename: z.string().max(255) }),
      run(context, { roomId, filename }) {
        requireWriter(context, roomId);
        return context.files.createUploadTarget(uploadFolderOfRoom(roomId), filename);
      },
    },

    forwardMessageInRoom: {
      payload: z.object({ ...reference, destRoomId: documentId, optimisticId, preserveCaptions: z.boolean() }),
      run(context, { roomId, messageId, destRoomId, optimisticId, preserveCaptions }) {
        const message = requireMessage(context, { roomId, messageId });
        const forwarded = { by: message.senderId, from: roomId };
        const content = toForwardedContent(message, preserveCaptions);
        addMessage(context, { roomId: destRoomId, optimisticId }, { ...content, forwarded });
      },
    },

    editMessageText: {
      payload: z.object({ ...reference, text }),
      run(context, { text, ...reference }) {
        const message = requireCorrectable(context, reference);
        if (message.type !== 'text') throw notFound('Text');
        changeMessage(context, reference.messageId, { ...message, text, textModifiedAt: context.now });
      },
    },

    editMessageCaption: {
      payload: z.object({ ...reference, caption: text }),
      run(context, { caption, ...reference }) {
        const change = { caption, captionModifiedAt: context.now, captionModifiedBy: context.user.userId };
        changeAttachment(context, reference, ['image', 'video'], change);
      },
    },

    editMessageTranscription: {
      payload: z.object({ ...reference, transcription: text }),
      run: (context, { transcription, ...reference }) =>
        changeAttachment(context, reference, ['audio'], { transcription, transcriptionModifiedAt: context.now }),
    },

    updateMessageAttachmentGeolocation: {
      payload: z.object({ ...reference, geolocation: geolocation.optional() }),
      run: (context, { geolocation, ...reference }) =>
        changeAttachment(context, reference, ['image', 'video'], { geolocation, coords: undefined }),
    },

    reactToMessage: {
      payload: reaction,
      run(context, { emoji, ...reference }) {
        requireWriter(context, reference.roomId);
        const message = requireMessage(context, reference);
        const reactions = { ...message.reactions, [context.user.userId]: { emoji, reactedAt: context.now } };
        changeMessage(context, reference.messageId, { ...message, reactions });
      },
    },

    unreactToMessage: {
      payload: reaction,
      run(context, { emoji, ...reference }) {
        const message = requireMessage(context, reference);
        const { [context.user.userId]: own, ...reactions } = message.reactions ?? {};
        // By now it may be another one.
        if (own?.emoji === emoji) changeMessage(context, reference.messageId, { ...message, reactions });
      },
    },

    removeMessage: {
      payload: z.object({ messageId: documentId }),
      run(context, { messageId }) {
        const message = findMessage(context, messageId);
        if (message.deletedAt) return { success: true };
        const { poolId } = requireRoom(context, message.roomId);
        if (!isGranted(context, poolId, 'Room.moderate') && !mayCorrect(context, message)) throw forbidden();
        removeMessage(context, messageId, message);
        return { success: true };
      },
    },

    reportViolatingMessage: {
      payload: z.object(reference),
      run(context, reference) {
        requireMessage(context, reference);
        const details = { ...reference, reportedBy: context.user.userId };
        context.outside.send({ kind: 'event', service: 'moderation', name: 'message reported', details });
      },
    },

    searchMessagesInRoom: {
      payload: z.object({ roomId: documentId, search: shortText }),
      run(context, { roomId, search }) {
        requireRoom(context, roomId);
        return searchMessages(context, roomId, search);
      },
    },

    acknowledgeReading: {
      payload: z.object(reference),
      run(context, { roomId, messageId }) {
        const { isMarkedUnread, lastReadMessageCreatedAt } = requireOwnView(context, roomId);
        const message = messagesOf(context).get(messageId)?.fields;
        if (message?.roomId !== roomId) throw notFound('Message');
        // Nobody unreads what they have read, as when two devices answer late.
        const isNewer = !lastReadMessageCreatedAt || lastReadMessageCreatedAt < message.createdAt;
        if (!isNewer && !isMarkedUnread) return;
        changeOwnView(context, roomId, {
          isMarkedUnread: false,
          readAt: context.now,
          ...(isNewer && { lastReadMessageId: messageId, lastReadMessageCreatedAt: message.createdAt }),
        });
      },
    },

    markRoomAsUnread: {
      payload: z.object({ roomId: documentId }),
      run: (context, { roomId }) => changeOwnView(context, roomId, { isMarkedUnread: true }),
    },
  }),

  'superadmin-definitivelyRemoveMessage': callable({
    payload: z.object({ messageId: documentId }),
    run(context, { messageId }) {
      if (!isSuperadmin(context)) throw forbidden();
      deleteMessage(context, messageId, findMessage(context, messageId));
    },
  }),
};
