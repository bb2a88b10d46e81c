/*
 * Serves the calls that bring a message into a room, be it written, uploaded, drawn as a map or
 * forwarded. Where files or maps are needed, prepare does that work first and run receives its
 * result as the last argument. The calls that store a message end in addMessage, which checks the
 * right to write, ignores a repeated message and announces a new one. The upload path comes from a
 * call of its own, made before the one that names the stored file.
 */
import type { RawAttachment } from 'shared/core/backend/raw';
import { LONGEST_OPTIMISTIC_ID } from 'shared/core/backend/raw/texts';
import { z } from 'zod';
import { contentTypeOf } from '../../http/contentTypes';
import { uploadFolderOfRoom } from '../attachments';
import { coordinates, documentId, shortText } from '../payloads';
import { geolocation } from '../recordProperties';
import { prepared, serve } from '../serve';
import { drawMap, findUpload, storePicture, toFileContent } from './files';
import { messageReference, text } from './payloads';
import {
  addMessage,
  isKnownMessage,
  type MessageContent,
  requireMessage,
  requireWriter,
  type UserMessage,
} from './writing';

/**
 * Chosen by the client. With the sender and the room it determines the message's id, so a repeated
 * call must bring the same one.
 */
const optimisticId = z.string().min(1).max(LONGEST_OPTIMISTIC_ID);
const newMessage = { roomId: documentId, optimisticId, answerTo: documentId.optional() };
const uploaded = { roomId: documentId, answerTo: documentId.optional() };
/**
 * Here the optimistic id lies within the content, unlike in newMessage, so the calls with a stored
 * file have to lift it out for addMessage.
 */
const storedFile = { filename: z.string().max(255), storagePath: shortText, optimisticId };

/**
 * Picks what a copy takes along. The common fields, such as sender and times, are set anew by
 * addMessage, and an earlier "forwarded" mark is left behind.
 */
function toForwardedContent(message: UserMessage, preserveCaptions: boolean): MessageContent {
  switch (message.type) {
    case 'text':
      return { type: message.type, text: message.text };
    case 'geolocation':
      return { type: message.type, geolocation: message.geolocation, thumbnail: message.thumbnail };
    case 'image':
    case 'video': {
      // Who changed the caption and when goes with it: without the caption these would describe
      // nothing.
      const { caption, captionModifiedAt, captionModifiedBy, ...file } = message.attachment;
      return { type: message.type, attachment: preserveCaptions ? message.attachment : file } as MessageContent;
    }
    // The remaining kinds keep their attachment whole, whatever was chosen for captions.
    default:
      return { type: message.type, attachment: message.attachment } as MessageContent;
  }
}

/** Also a recording that somebody picked among their files. */
export function kindOfDocument(filename: string): RawAttachment['type'] {
  // Only the part before the slash counts: "image/png" gives "image", while "audio/mpeg" and
  // "application/pdf" both give "document".
  const [kind] = contentTypeOf(filename).split('/');
  return kind === 'image' || kind === 'video' ? kind : 'document';
}

export type SendingCall =
  | 'addAudioMessageAtomically'
  | 'addFileMessageAtomically'
  | 'addGeolocationMessage'
  | 'addTextMessage'
  | 'createFileMessageUploadPath'
  | 'forwardMessageInRoom'
  | 'sendOneshotImage';

/** The calls that bring new messages. */
export const sendingCallables = serve<SendingCall>({
  addTextMessage: {
    payload: z.object({ ...newMessage, text }),
    run: (context, { text, ...message }) => addMessage(context, message, { type: 'text', text }),
  },

  createFileMessageUploadPath: {
    payload: z.object({ ...uploaded, filename: z.string().max(255) }),
    run(context, { roomId, filename }) {
      // No message is added yet, so the right to write, which addMessage would check, has to be
      // asked for here.
      requireWriter(context, roomId);
      return context.files.createUploadTarget(uploadFolderOfRoom(roomId, context.user), filename);
    },
  },

  forwardMessageInRoom: {
    payload: z.object({ ...messageReference, destRoomId: documentId, optimisticId, preserveCaptions: z.boolean() }),
    run(context, { roomId, messageId, destRoomId, optimisticId, preserveCaptions }) {
      // The one that it came from may be gone by now.
      if (isKnownMessage(context, { roomId: destRoomId, optimisticId })) return;
      // Refuses a message that was removed or lies in another room than the one named. It covers
      // reading the source; writing to the destination is checked in addMessage.
      const message = requireMessage(context, { roomId, messageId });
      // Names the sender and room of the message at hand. When a copy is forwarded again, that is
      // the person who forwarded it last, not the first writer.
      const forwarded = { by: message.senderId, from: roomId };
      const content = toForwardedContent(message, preserveCaptions);
      addMessage(context, { roomId: destRoomId, optimisticId }, { ...content, forwarded });
    },
  },

  sendOneshotImage: prepared({
    payload: z.object({ ...newMessage, caption: text.optional(), coords: coordinates.optional() }),
    prepare: (context, { coords, ...message }) => storePicture(context, message, coords),
    run(context, { caption, coords, ...message }, picture) {
      // Without a picture from the preparation no message is added, and the call still ends
      // normally.
      if (picture) addMessage(context, message, toFileContent(context, 'image', { ...picture, caption }));
    },
  }),

  addFileMessageAtomically: prepared({
    payload: z.object({
      ...uploaded,
      content: z.object({ ...storedFile, caption: text.optional(), coords: coordinates.optional() }),
    }),
    prepare: findUpload,
    // The preparation gives a list. If its first item is undefined, the file is described by what
    // the client sent.
    run(context, { roomId, answerTo, content }, [file = content]) {
      const { filename, optimisticId } = content;
      const message = { roomId, answerTo, optimisticId };
      // The kind follows from the filename in the payload, also when the preparation has given
      // another file.
      addMessage(context, message, toFileContent(context, kindOfDocument(filename), file));
    },
  }),

  addAudioMessageAtomically: prepared({
    payload: z.object({ ...uploaded, content: z.object(storedFile) }),
    prepare: findUpload,
    // The kind is fixed here, since kindOfDocument would make a plain document of a recording.
    run(context, { roomId, answerTo, content }) {
      const { optimisticId } = content;
      addMessage(context, { roomId, answerTo, optimisticId }, toFileContent(context, 'audio', content));
    },
  }),

  addGeolocationMessage: prepared({
    payload: z.object({ ...newMessage, geolocation }),
    // The map is drawn ahead of run, which then stores it as the thumbnail beside the coordinates.
    prepare: (context, { geolocation, ...message }) => drawMap(context, message, geolocation.coords),
    run: (context, { geolocation, ...message }, thumbnail) =>
      addMessage(context, message, { type: 'geolocation', geolocation, thumbnail }),
  }),
});
