import type { ArchivedFile } from '../../files/types';
import { notFound, Refusal } from '../../http/refusal';
import type { Message } from '../../projections/messages';
import { toFilename } from '../../reports/fileNames';
import { requireRoom } from '../rights';
import type { CallContext } from '../types';
import { messagesOf } from './writing';

/** Each costs time in which nobody else is served. */
const MOST_MESSAGES = 1000;

/** Nothing for a message without a file, or with one that isn't stored here. */
export function toArchivedFile({ files }: Pick<CallContext, 'files'>, message: Message): ArchivedFile | undefined {
  if (!('attachment' in message) || message.deletedAt) return undefined;
  const { downloadUrl, filename } = message.attachment.original;
  const storagePath = URL.canParse(downloadUrl) && files.findByDownloadUrl(new URL(downloadUrl));
  return storagePath ? { filename, storagePath, createdAt: message.createdAt } : undefined;
}

/** What the messages brought, as one file. Those that were removed meanwhile stay out. */
export function archiveMessages(
  context: CallContext,
  roomId: string,
  messageIds: readonly string[],
  type?: 'image' | 'document',
): { downloadUrl: string } {
  const { title } = requireRoom(context, roomId).record.properties;
  if (messageIds.length > MOST_MESSAGES) throw new Refusal(413, 'TooLarge', 'These are too many for one archive');
  const messages = messagesOf(context);
  const files = [...new Set(messageIds)].flatMap((id) => {
    const message = messages.get(id)?.fields;
    if (message?.roomId !== roomId || (type && message.type !== type)) return [];
    return toArchivedFile(context, message) ?? [];
  });
  if (files.length === 0) throw notFound('File');
  return { downloadUrl: context.files.createArchive(toFilename(String(title?.value ?? ''), 'zip'), files) };
}
