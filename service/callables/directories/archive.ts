/*
 * Packs a directory and those right below it into one archive and answers with its name and
 * download URL. The files are found through the messages that the directory names.
 */
import { idOf } from '../../documents/typedDocuments';
import type { ArchivedFile } from '../../files/types';
import { notFound, Refusal } from '../../http/refusal';
import { toFilename } from '../../reports/fileNames';
import { toArchivedFile } from '../messages/archive';
import { messagesOf } from '../messages/writing';
import type { CallContext } from '../types';
import { type Directory, findChildren } from './tree';

/** Each costs time in which nobody else is served. */
const MOST_FILES = 10_000;

/** What lies in the directory as one file, in which those below it are folders. */
export function archiveDirectory(
  context: CallContext,
  directory: Directory,
): { downloadUrl: string; filename: string } {
  const { roomId, name } = directory.fields;
  const children = findChildren(context, roomId, idOf(directory));
  // Counts entries before a message is looked up, so one whose message is gone counts too: 6,000
  // here and 4,001 below are refused.
  const count = [directory, ...children].reduce((sum, { fields }) => sum + fields.files.length, 0);
  if (count > MOST_FILES) throw new Refusal(413, 'TooLarge', 'These are too many for one archive');

  const filesIn = ({ fields }: Directory): ArchivedFile[] =>
    fields.files.flatMap(({ messageId }) => {
      // An entry whose message is gone, or gives no file, is left out instead of failing the
      // archive.
      const message = messagesOf(context).get(messageId)?.fields;
      return (message && toArchivedFile(context, message)) ?? [];
    });
  const folders = children.map((child) => ({ name: child.fields.name, files: filesIn(child) }));
  const files = filesIn(directory);
  // Empty folders may stand beside filled ones, but an archive without a single file is refused.
  if (files.length === 0 && folders.every((folder) => folder.files.length === 0)) throw notFound('File');
  const filename = toFilename(name, 'zip');
  return { filename, downloadUrl: context.files.createArchive(filename, files, folders) };
}
