import type { RawDirectoryFile, RawText, Stored } from 'shared/core/backend/raw';
import { toFiledMessageId } from 'shared/core/backend/raw/texts';
import { idOf } from '../../documents/typedDocuments';
import { Refusal } from '../../http/refusal';
import { fileOf } from '../../projections/messages';
import type { MeasuredFile, UploadedFile } from '../attachments';
import { toFileContent } from '../messages/files';
import { kindOfDocument } from '../messages/sending';
import { addMessage, messagesOf, toMessageId } from '../messages/writing';
import type { CallContext, ReadingContext } from '../types';
import { type Directory, findDirectory } from './tree';

type Entry = Stored<RawDirectoryFile>;
export type NewFile = MeasuredFile & { text?: Stored<RawText> };

/** A directory is one document: whoever follows the room gets it whole with each change. */
const MOST_FILES = 2000;
/** Every phone in the room has them all, and to remove a message is to look for it among them. */
const MOST_FILES_OF_ROOM = 10_000;

function requirePlace({ documents }: ReadingContext, { fields: { roomId, files } }: Directory, added: number): void {
  if (files.length + added > MOST_FILES) throw new Refusal(400, 'TooManyFiles');
  const all = documents.collection('flattenedDirectoryTree-1n').find({ equal: { roomId } });
  const count = all.reduce((sum, { fields }) => sum + fields.files.length, added);
  if (count > MOST_FILES_OF_ROOM) throw new Refusal(400, 'TooManyFilesInRoom');
}

/** What of the messages a directory can hold. Some may have been removed since somebody selected them. */
const findFiles = (context: CallContext, roomId: string, messageIds: readonly string[]): Entry[] =>
  [...new Set(messageIds)].flatMap((id) => {
    const message = messagesOf(context).get(id)?.fields;
    return (message?.roomId === roomId && fileOf(id, message)) || [];
  });

/** Those that it doesn't have yet. */
function findNew({ fields: { files } }: Directory, found: readonly Entry[]): Entry[] {
  const present = new Set(files.map(({ messageId }) => messageId));
  return found.filter(({ messageId }) => !present.has(messageId));
}

/** The directory only names the messages, so nothing is stored twice. */
const addFiles = ({ documents }: CallContext, directory: Directory, added: readonly Entry[]) =>
  documents
    .collection('flattenedDirectoryTree-1n')
    .update(idOf(directory), { files: [...directory.fields.files, ...added] });

export function fileMessages(context: CallContext, directory: Directory, messageIds: readonly string[]): void {
  const found = findFiles(context, directory.fields.roomId, messageIds);
  if (found.length === 0) throw new Refusal(400, 'NoSupportedFiles');
  const added = findNew(directory, found);
  if (added.length === 0) throw new Refusal(409, 'AllFilesAlreadyExist');
  requirePlace(context, directory, added.length);
  addFiles(context, directory, added);
}

const toMessage = ({ fields: { roomId } }: Directory, { storagePath }: UploadedFile) => ({
  roomId,
  optimisticId: toFiledMessageId(storagePath),
});

/** Uploads come in parts: the first ones aren't to stay alone because there is no place for the last. */
export function requirePlaceFor(context: ReadingContext, directory: Directory, uploaded: readonly UploadedFile[]) {
  const added = new Set(uploaded.map((file) => toMessageId(context, toMessage(directory, file))));
  for (const { messageId } of directory.fields.files) added.delete(messageId);
  if (added.size > 0) requirePlace(context, directory, added.size);
}

/** Each comes with a message of its own, which also shows it in the conversation. */
export function sendUploads(context: CallContext, directory: Directory, uploaded: readonly NewFile[]): void {
  for (const [index, file] of uploaded.entries()) {
    const createdAt = new Date(context.now.getTime() - uploaded.length + 1 + index);
    const content = toFileContent(context, kindOfDocument(file.filename), { ...file, caption: file.text });
    addMessage(context, { ...toMessage(directory, file), createdAt }, content);
  }
}

/** Once they are sent. Whoever lost the answer asks again. */
export function fileUploads(context: CallContext, directory: Directory, uploaded: readonly UploadedFile[]): void {
  const messageIds = uploaded.map((file) => toMessageId(context, toMessage(directory, file)));
  const added = findNew(directory, findFiles(context, directory.fields.roomId, messageIds));
  if (added.length === 0) return;
  requirePlace(context, directory, added.length);
  addFiles(context, directory, added);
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
