/*
 * Turns stored messages into those a conversation shows, seen by the current user.
 * `normalizeMessage` first separates log entries, which carry only their event, from user
 * messages, whose content is read by kind and then joined with the common fields. Undefined means
 * that there is nothing to show, and the snapshot reader leaves such messages out. Attachments and
 * thumbnails are read behind a guard of their own, so a broken file doesn't cost the message.
 */
import type { ImagePreview, LogEvent, Message, Reaction, UserMessageContent } from '../../domain/message';
import { parseDate } from '../../runtime/helpers';
import { prepareDownloadUrl } from '../downloadUrls';
import type { RawGeolocationMessage, RawMessage, RawReaction, RawUserMessage } from '../raw';
import { normalizeAttachment } from './attachments';
import { readList, readMap, readOptionalDate, readSnapshots, type Snapshot } from './reading';

/**
 * The inner type argument makes the compiler check the names against the known events; the outer
 * `string` lets the set be asked about whatever a document holds.
 */
const shownEvents: ReadonlySet<string> = new Set<LogEvent['type']>([
  'folderCompleted',
  'folderCreated',
  'folderUnchecked',
  'internalMemberJoinedPool',
  'workflowMessage',
]);

export const normalizeReaction = ({ emoji, reactedAt }: RawReaction): Reaction => ({
  emoji,
  reactedAt: parseDate(reactedAt),
});

/** By user id. */
export const normalizeReactions = (reactions?: Readonly<Record<string, RawReaction>>): Record<string, Reaction> =>
  readMap(reactions, normalizeReaction);

/**
 * Gives 0 for what isn't a number: 640.9 becomes 640, while a missing length becomes NaN and then
 * 0.
 */
const toPixels = (length: unknown): number => Math.trunc(Number(length)) || 0;

export const normalizeImagePreview = ({
  width,
  height,
  file,
}: NonNullable<RawGeolocationMessage['thumbnail']>): ImagePreview => ({
  size: { width: toPixels(width), height: toPixels(height) },
  downloadUrl: prepareDownloadUrl(file.downloadUrl),
  filename: file.filename,
});

/** A file or a picture that can't be read leaves the message itself in place. */
const readOne = <Part, Entity>(part: Part | null | undefined, read: (part: Part) => Entity | undefined) =>
  readList(part ? [part] : [], read)[0];

/** Gives nothing for a kind of message that this version doesn't know. */
function normalizeContent(data: RawUserMessage): UserMessageContent | undefined {
  switch (data.type) {
    case 'text':
      // A text that was never edited must have no time here; the epoch would make it look edited.
      return { type: data.type, text: data.text, textModifiedAt: readOptionalDate(data.textModifiedAt) };
    case 'image':
    case 'video':
    case 'audio':
    case 'document':
      // `data.type` is still one of four kinds at this point, so the compiler can't match it to
      // its attachment without the cast.
      return { type: data.type, attachment: readOne(data.attachment, normalizeAttachment) } as UserMessageContent;
    case 'geolocation': {
      const thumbnail = readOne(data.thumbnail, normalizeImagePreview);
      return { type: data.type, geolocation: data.geolocation, thumbnail };
    }
    default:
      return undefined;
  }
}

/** Gives nothing for what the conversation doesn't show: events and kinds of messages that this version doesn't know. */
export function normalizeMessage(id: string, data: RawMessage, currentUserId: string): Message | undefined {
  const { roomId, senderId } = data;
  const createdAt = parseDate(data.createdAt);
  const updatedAt = parseDate(data.updatedAt);
  // Must come before `normalizeContent`, which knows only the kinds that users send.
  if (data.type === 'log') {
    const { type, event } = data;
    // Without an event the lookup asks for undefined, which isn't in the set, so an empty log is
    // hidden like an unknown one.
    return shownEvents.has(event?.type) ? { id, roomId, senderId, createdAt, updatedAt, type, event } : undefined;
  }
  // Decides whether there is a message at all: without content, the expression below ends at
  // undefined and the common fields aren't read.
  const content = normalizeContent(data);
  return (
    content && {
      id,
      roomId,
      senderId,
      createdAt,
      updatedAt,
      optimisticId: data.optimisticId,
      answerTo: data.answerTo,
      forwarded: data.forwarded,
      deletedAt: readOptionalDate(data.deletedAt),
      deletedBy: data.deletedBy,
      reactions: normalizeReactions(data.reactions),
      modularObjects: data.modularObjects,
      sendingStatus: 'persisted',
      isReply: senderId !== currentUserId,
      ...content,
    }
  );
}

/** By message id. */
export const normalizeMessages = (
  snapshots: readonly Snapshot<RawMessage>[],
  currentUserId: string,
): Record<string, Message> =>
  Object.fromEntries(
    readSnapshots(snapshots, (id, data) => {
      // Makes the pair that `Object.fromEntries` expects. An undefined message must stay
      // undefined, not become a pair, or its id would be listed with no message behind it.
      const message = normalizeMessage(id, data, currentUserId);
      return message && [id, message];
    }),
  );
