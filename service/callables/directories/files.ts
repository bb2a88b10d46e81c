import type { RawDirectoryFile, RawText, Stored } from 'shared/core/backend/raw';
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
export type NewFile = MeasuredFile & {
  text?: Stored<RawText>;
  coords?: { latitude: number; longitude: number };
};

/** A directory is one document: whoever follows the room gets it whole with each change. */
const MOST_FILES = 2000;
const tooManyFiles = () => new Refusal(400, 'TooManyFiles');

/** What of the messages a directory can hold. Some may have been removed since somebody selected them. */
const findFiles = (context: CallContext, roomId: string, messageIds: readonly string[]): Entry[] =>
  [...new Set(messageIds)].flatMap((id) => {
    const message = messagesOf(context).get(id)?.fields;
    return (message?.roomId === roomId && fileOf(id, message)) || [];
  });

/** The directory only names the messages, so nothing is stored twice. Answers how many it didn't have yet. */
function addFiles({ documents }: CallContext, directory: Directory, found: readonly Entry[]): number {
  const { files } = directory.fields;
  const present = new Set(files.map(({ messageId }) => messageId));
  const added = found.filter(({ messageId }) => !present.has(messageId));
  if (files.length + added.length > MOST_FILES) throw tooManyFiles();
  if (added.length > 0) {
    documents.collection('flattenedDirectoryTree-1n').update(idOf(directory), { files: [...files, ...added] });
  }
  return added.length;
}

export function fileMessages(context: CallContext, directory: Directory, messageIds: readonly string[]): void {
  const found = findFiles(context, directory.fields.roomId, messageIds);
  if (found.length === 0) throw new Refusal(400, 'NoSupportedFiles');
  if (addFiles(context, directory, found) === 0) throw new Refusal(409, 'AllFilesAlreadyExist');
}

const toMessage = ({ fields: { roomId } }: Directory, { storagePath }: UploadedFile) => ({
  roomId,
  optimisticId: storagePath,
});

/** Uploads come in parts: the first ones aren't to stay alone because there is no place for the last. */
export function requirePlaceFor(context: ReadingContext, directory: Directory, uploaded: readonly UploadedFile[]) {
  const ids = new Set(uploaded.map((file) => toMessageId(context, toMessage(directory, file))));
  for (const { messageId } of directory.fields.files) ids.add(messageId);
  if (ids.size > MOST_FILES) throw tooManyFiles();
}

/** Each comes with a message of its own, which also shows it in the conversation. Whoever lost the answer asks again. */
export function fileUploads(context: CallContext, directory: Directory, uploaded: readonly NewFile[]): void {
  const messageIds = uploaded.map((file, index) => {
    const createdAt = new Date(context.now.getTime() - uploaded.length + 1 + index);
    const message = { ...toMessage(directory, file), createdAt };
    const description = { caption: file.text, coords: file.coords };
    addMessage(context, message, toFileContent(context, kindOfDocument(file.filename), file, description));
    return toMessageId(context, message);
  });
  addFiles(context, directory, findFiles(context, directory.fields.roomId, messageIds));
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
