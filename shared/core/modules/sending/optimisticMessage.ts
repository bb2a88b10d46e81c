/*
 * Builds the message that a room can show from one that is still queued, without changing the
 * queued one. `createOptimisticMessage` adds sender, dates and status to the content, which comes
 * from the message's own fields or, for a forwarded one, from the message that it passes on.
 * Without content there is no message at all.
 */
import type { Attachment } from '../../domain/attachment';
import type { Message, UserMessage, UserMessageContent } from '../../domain/message';
import type { ModernFile } from '../../files/modernFile';
import { parseDate } from '../../runtime/helpers';
import type { OfflineMessage } from '../offlineMessage/types';

/**
 * The path on the device stands in for the download address, so the file can be shown before it's
 * uploaded.
 */
const toReference = ({ filename, path }: ModernFile) => ({ filename, downloadUrl: path });

/** The queue comes back from the device with its dates as texts. */
const readDate = (date: Date | undefined) => date && parseDate(date);

/** A caption stays behind unless it's to come along. */
function forwardAttachment<Source extends Attachment>(attachment: Source, preserveCaptions: boolean): Source {
  // A copy, because the assignments below would otherwise change the attachment inside the queued
  // message.
  const forwarded = { ...attachment, createdAt: parseDate(attachment.createdAt) };
  if (forwarded.type === 'image' || forwarded.type === 'video') {
    forwarded.caption = preserveCaptions ? forwarded.caption : undefined;
    // The date goes with its caption: left in place, it would tell of a change to words that
    // aren't there.
    forwarded.captionModifiedAt = preserveCaptions ? readDate(forwarded.captionModifiedAt) : undefined;
  }
  if (forwarded.type === 'audio') forwarded.transcriptionModifiedAt = readDate(forwarded.transcriptionModifiedAt);
  return forwarded;
}

function forwardContent(message: Message, preserveCaptions: boolean): UserMessageContent | undefined {
  switch (message.type) {
    case 'text':
      return { type: message.type, text: message.text };
    case 'geolocation':
      return { type: message.type, geolocation: message.geolocation, thumbnail: message.thumbnail };
    case 'image':
    case 'video':
    case 'audio':
    case 'document': {
      // The original may lack its attachment; the content then has its type but an undefined
      // attachment.
      const attachment = message.attachment && forwardAttachment(message.attachment, preserveCaptions);
      return { type: message.type, attachment } as UserMessageContent;
    }
    default:
      return undefined;
  }
}

/** Nothing for a kind of message that can't be shown before the back end has it. */
function createContent(message: OfflineMessage, createdAt: Date): UserMessageContent | undefined {
  // Shared by the kinds that carry a file. The id is the same for every message, so it can't tell
  // two attachments apart.
  const attachment = { id: 'optimistic', senderUserId: message.senderId, createdAt };
  switch (message.type) {
    case 'text':
      return { type: message.type, text: message.text };
    case 'image': {
      const { type, file, caption, size } = message;
      const { width, height } = size;
      return {
        type,
        attachment: { ...attachment, type, caption, original: toReference(file), size: { width, height } },
      };
    }
    case 'video': {
      const { type, file, caption } = message;
      return { type, attachment: { ...attachment, type, caption, original: toReference(file), converted: {} } };
    }
    case 'audio':
      return {
        type: message.type,
        attachment: { ...attachment, type: message.type, original: toReference(message.file) },
      };
    case 'document':
      return {
        type: message.type,
        attachment: { ...attachment, type: message.type, original: toReference(message.file) },
      };
    case 'geolocation': {
      const thumbnail = { downloadUrl: 'optimistic', filename: 'static_map.jpg' };
      return { type: message.type, geolocation: message.geolocation, thumbnail };
    }
    case 'forwarded':
      return forwardContent(message.initialMessage, message.preserveCaptions);
    default:
      return undefined;
  }
}

/** What the room shows of a message while the back end doesn't have it yet. */
export function createOptimisticMessage(message: OfflineMessage): UserMessage | undefined {
  const { optimisticId, roomId, senderId, answerTo, hasError } = message;
  // Without `writtenAt` each call takes the current time, so building the same message twice gives
  // two dates.
  const createdAt = new Date(message.writtenAt ?? Date.now());
  const content = createContent(message, createdAt);
  // Both ids are the same here, and `findForwardedId` in delivery.ts depends on it: equal ids tell
  // it that a forwarded message was still waiting, and that its final id must be looked up first.
  return (
    content && {
      id: optimisticId,
      optimisticId,
      roomId,
      senderId,
      createdAt,
      updatedAt: createdAt,
      answerTo,
      ...(message.type === 'forwarded' && {
        forwarded: { by: message.initialMessage.senderId, from: message.initialRoomId },
      }),
      isReply: false,
      reactions: {},
      sendingStatus: hasError ? 'error' : 'sending',
      ...content,
    }
  );
}
