/*
 * Carries files and words from a room's messages into a record, and keeps a mark on each message
 * of the records that took something from it. Attaching opens the record, loads the messages,
 * copies and places their files, offers what is left for its words, and flags what was placed.
 * Detaching goes the other way, from the marks on the message to the records. The path stored with
 * a copied file is the link back, so its format must stay readable by both directions.
 */
import type { RawSuccessRate } from 'shared/core/backend/raw/calls';
import { notFound } from '../../http/refusal';
import { folderOfRoom } from '../attachments';
import { changeMessage, messagesOf, requireMessage, type UserMessage } from '../messages/writing';
import type { CallContext } from '../types';
import { requireRecord } from './access';
import { type Attachment, deleteFile, filesIn, placeFiles } from './attachments';
import { placeWords } from './wordsFromMessages';

const pathOf = (messageId: string) => `messages-projection-2n/${messageId}`;
const messageIdOf = (path: string) => path.slice(path.lastIndexOf('/') + 1);

type Selection = { roomId: string; messageIds: readonly string[]; folderId: string; columnKey?: string };

/** Keeps a file of its own, since the message may be removed. */
function takeFile({ files }: CallContext, messageId: string, message: UserMessage): Attachment | undefined {
  // A message without a file drops out of the list here and is left for its words.
  if (!('attachment' in message)) return undefined;
  const { original } = message.attachment;
  // `new URL` throws on a malformed address, so that is ruled out first. Without a stored file
  // behind it, the record keeps the message's own address.
  const storagePath = URL.canParse(original.downloadUrl)
    ? files.findByDownloadUrl(new URL(original.downloadUrl))
    : undefined;
  const downloadUrl = storagePath
    ? files.downloadUrl(files.copy(storagePath, folderOfRoom(message.roomId)))
    : original.downloadUrl;
  const copied = { ...original, downloadUrl };
  return { ...message.attachment, original: copied, messagePath: pathOf(messageId) } as Attachment;
}

/** Notes on the message which records hold it. */
function flag(context: CallContext, roomId: string, messageId: string, schemaId: string, recordId: string): void {
  const message = requireMessage(context, { roomId, messageId });
  // Marks of other records and other forms are spread back in, so flagging for a second record
  // leaves the first one standing.
  const known = message.modularObjects?.[schemaId]?.modularFolders;
  const modularObjects = {
    ...message.modularObjects,
    [schemaId]: { isFlagged: true, modularFolders: { ...known, [recordId]: true as const } },
  };
  changeMessage(context, messageId, { ...message, modularObjects });
}

/** Takes the record off the message, if that is still there. */
export function unflag(context: CallContext, { messagePath }: Attachment, schemaId: string, recordId: string): void {
  const messageId = messagePath && messageIdOf(messagePath);
  const message = messageId && context.documents.collection('messages-projection-2n').get(messageId)?.fields;
  // A file that was uploaded straight into the record has no message path and ends here.
  if (!messageId || !message || message.type === 'log') return;
  const { [recordId]: _, ...modularFolders } = message.modularObjects?.[schemaId]?.modularFolders ?? {};
  // With marks for records a and b, taking off a leaves the message flagged; taking off b as well
  // leaves no keys, and the flag falls.
  const isFlagged = Object.keys(modularFolders).length > 0;
  const modularObjects = { ...message.modularObjects, [schemaId]: { isFlagged, modularFolders } };
  changeMessage(context, messageId, { ...message, modularObjects });
}

/** Oldest first, however they were selected. Some may have been removed since. */
function findMessages(context: CallContext, roomId: string, messageIds: readonly string[]) {
  const found = new Map<string, UserMessage>();
  for (const id of messageIds) {
    const message = messagesOf(context).get(id)?.fields;
    // An id from another room is passed over like a removed one. The refusal comes when nothing at
    // all is left.
    if (message?.roomId === roomId && message.type !== 'log' && !message.deletedAt) found.set(id, message);
  }
  if (found.size === 0) throw notFound('Message');
  return new Map([...found].sort(([, one], [, other]) => Number(one.createdAt) - Number(other.createdAt)));
}

/** Puts what messages have brought and said into a record. */
export function attachMessages(
  context: CallContext,
  { roomId, messageIds, folderId, columnKey }: Selection,
): RawSuccessRate {
  const opened = requireRecord(context, folderId, 'Record.edit');
  if (opened.record.roomId !== roomId) throw notFound('Record');
  const messages = findMessages(context, roomId, messageIds);
  const files = [...messages].flatMap(([id, message]) => takeFile(context, id, message) ?? []);
  const placedFiles = files.length > 0 ? placeFiles(context, opened, columnKey, files) : [];
  const placed = placedFiles.map(({ messagePath = '' }) => messageIdOf(messagePath));
  // A message whose file found a place is not asked for its words as well.
  for (const id of placed) messages.delete(id);
  // Opens the record anew, since `opened` was read before the files went in.
  placed.push(...placeWords(context, requireRecord(context, folderId, 'Record.edit'), columnKey, messages));
  for (const id of placed) flag(context, roomId, id, opened.record.schemaId, folderId);
  if (placed.length === 0) return 'none';
  // Measured against the ids asked for: one placed out of two is 'partial', even if the other
  // message is long gone.
  return placed.length < messageIds.length ? 'partial' : 'total';
}

/** Takes the files of a message out of all records, unless somebody has locked them in one. */
export function detachMessage(context: CallContext, roomId: string, messageId: string): void {
  const { modularObjects = {} } = requireMessage(context, { roomId, messageId });
  const recordIds = Object.values(modularObjects).flatMap(({ modularFolders }) => Object.keys(modularFolders));
  for (const recordId of recordIds) {
    // Opening a deleted record would be refused, and the records after it would not be reached.
    if (!context.documents.collection('modularFolders-projection-2n').get(recordId)) continue;
    const opened = requireRecord(context, recordId, 'Record.edit');
    const files = [...opened.places.keys()].flatMap((key) => filesIn(opened, key));
    const file = files.find(({ messagePath }) => messagePath === pathOf(messageId));
    if (file) deleteFile(context, opened, file.id);
    // Also runs where no file was found, as when the record took words from the message.
    unflag(context, { messagePath: pathOf(messageId) } as Attachment, opened.record.schemaId, recordId);
  }
}
