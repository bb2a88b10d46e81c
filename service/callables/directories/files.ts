import type { RawDirectoryFile, RawText, Stored } from 'shared/core/backend/raw';
import { idOf } from '../../documents/typedDocuments';
import { Refusal } from '../../http/refusal';
import { fileOf } from '../../projections/messages';
import type { MeasuredFile } from '../attachments';
import { toFileContent } from '../messages/files';
import { kindOfDocument } from '../messages/sending';
import { addMessage, messagesOf, toMessageId } from '../messages/writing';
import type { CallContext } from '../types';
import { type Directory, findDirectory } from './tree';

type Entry = Stored<RawDirectoryFile>;
export type NewFile = MeasuredFile & {
  text?: Stored<RawText>;
  coords?: { latitude: number; longitude: number };
};

/** A directory is one document: whoever follows the room gets it whole with each change. */
const MOST_FILES = 2000;

/** What of the messages a directory can hold. Some may have been removed since somebody selected them. */
const findFiles = (context: CallContext, roomId: string, messageIds: readonly string[]): Entry[] =>
  [...new Set(messageIds)].flatMap((id) => {
    const message = messagesOf(context).get(id)?.fields;
    return (message?.roomId === roomId && fileOf(id, message)) || [];
  });

/** The directory only names the messages, so nothing is stored twice. */
export function fileMessages(context: CallContext, directory: Directory, messageIds: readonly string[]): void {
  const { roomId, files } = directory.fields;
  const found = findFiles(context, roomId, messageIds);
  if (found.length === 0) throw new Refusal(400, 'NoSupportedFiles');
  const present = new Set(files.map(({ messageId }) => messageId));
  const added = found.filter(({ messageId }) => !present.has(messageId));
  if (added.length === 0) throw new Refusal(409, 'AllFilesAlreadyExist');
  if (files.length + added.length > MOST_FILES) throw new Refusal(400, 'TooManyFiles');
  context.documents.collection('flattenedDirectoryTree-1n').update(idOf(directory), { files: [...files, ...added] });
}

/** Each comes with a message of its own, which also shows it in the conversation. */
export function fileUploads(context: CallContext, directory: Directory, uploaded: readonly NewFile[]): void {
  const { roomId } = directory.fields;
  const messages = uploaded.map((file, index) => {
    const createdAt = new Date(context.now.getTime() - uploaded.length + 1 + index);
    const message = { roomId, optimisticId: file.storagePath, createdAt };
    const description = { caption: file.text, coords: file.coords };
    addMessage(context, message, toFileContent(context, kindOfDocument(file.filename), file, description));
    return toMessageId(context, message);
  });
  const present = new Set(directory.fields.files.map(({ messageId }) => messageId));
  // Whoever lost the answer asks again.
  if (!messages.every((id) => present.has(id))) fileMessages(context, directory, messages);
}

/** What isn't there is left out already. */
export function unfileMessages(
  context: CallContext,
  roomId: string,
  references: readonly { directoryId: string; messageId: string }[],
): void {
  const directories = context.documents.collection('flattenedDirectoryTree-1n');
  for (const directoryId of new Set(references.map((reference) => reference.directoryId))) {
    const directory = findDirectory(context, { roomId, directoryId });
    if (!directory) continue;
    const leaving = new Set(references.flatMap((each) => (each.directoryId === directoryId ? each.messageId : [])));
    const files = directory.fields.files.filter(({ messageId }) => !leaving.has(messageId));
    if (files.length < directory.fields.files.length) directories.update(directoryId, { files });
  }
}
