import type { RawDirectoryFile, RawText, Stored } from 'shared/core/backend/raw';
import type { FieldsOf } from '../access/typedDocuments';

export type Message = FieldsOf<'messages-projection-2n'>;

/** What galleries and folders show of a message that brought a photo, a video or a document. */
export function fileOf(messageId: string, message: Message): Stored<RawDirectoryFile> | undefined {
  if (message.type !== 'image' && message.type !== 'video' && message.type !== 'document') return undefined;
  const { original } = message.attachment;
  const { roomId, createdAt, updatedAt } = message;
  const file = { messageId, roomId, name: original.filename, createdAt, updatedAt };
  if (message.type === 'video') return { ...file, type: 'video' };
  if (message.type === 'document') return { ...file, type: 'document', downloadUrl: original.downloadUrl };
  const { size } = message.attachment.original;
  const preview = { downloadUrl: original.downloadUrl, size };
  return { ...file, type: 'image', preview, geolocation: message.attachment.geolocation };
}

/** The words that came with a message, whatever its kind. */
export function textIn(message: Message): Stored<RawText> {
  switch (message.type) {
    case 'text':
      return message.text;
    case 'image':
    case 'video':
      return message.attachment.caption ?? [];
    case 'audio':
      return message.attachment.transcription ?? [];
    default:
      return [];
  }
}
