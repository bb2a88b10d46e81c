import type {
  RawDirectoryFile,
  RawGeolocation,
  RawLastMessage,
  RawText,
  RawUserMessage,
  Stored,
} from 'shared/core/backend/raw';
import { type FieldsOf, poolMemberId, type ReadableDocuments, type TypedDocuments } from '../documents/typedDocuments';
import { type Language, readLanguage } from '../language';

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

/** The message itself, and its entry in the room's gallery. */
export function storeMessage({ collection }: TypedDocuments, id: string, message: Message): void {
  collection('messages-projection-2n').set(id, message);
  const file = fileOf(id, message);
  if (file && file.type !== 'video') collection('miniMediasProjection-1n').set(id, file);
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

/** Its address, or where it lies to a metre, which takes five digits. */
export const describePlace = ({ address, coords }: Stored<RawGeolocation>): string =>
  address?.description ?? [coords.latitude, coords.longitude].map((angle) => angle.toFixed(5)).join(', ');

/** What somebody who looks for the message may remember of it. Nothing is left of one that was removed. */
export function findableTextOf(message: Message): string {
  if (message.type === 'log' || message.deletedAt) return '';
  const text = textIn(message).map((part) => (part.type === 'text' ? part.content : ''));
  if (message.type === 'document') text.push(message.attachment.original.filename);
  if (message.type === 'geolocation') text.push(message.geolocation.address?.description ?? '');
  return text.join(' ');
}

/** Lists and notifications show a few lines; whoever wants more opens the conversation. */
export const shorten = (text: string): string => text.replace(/^(.{300}).+$/su, '$1…');

/** The text without its structure, with the names of those it mentions, as far as they are or were in the pool. */
export function writeText(
  { collection }: ReadableDocuments,
  poolId: string,
  text: Stored<RawText>,
  everyone = 'everyone',
): string {
  const nameOf = (userId: string) =>
    collection('poolMemberPreview-1n').get(poolMemberId(poolId, userId))
      ? (collection('users').get(userId)?.fields.username ?? '')
      : '';
  const words = text.map((part) => {
    if (part.type === 'text') return part.content;
    return `@${part.type === 'mention' ? nameOf(part.userId) : everyone}`;
  });
  return words.join('');
}

type Texts = Record<Exclude<RawUserMessage['type'], 'text'> | 'everyone', string>;

const TEXTS: Record<Language, Texts> = {
  en: {
    image: 'Photo',
    video: 'Video',
    audio: 'Voice message',
    document: 'Document',
    geolocation: 'Location',
    everyone: 'everyone',
  },
  fr: {
    image: 'Photo',
    video: 'Vidéo',
    audio: 'Message vocal',
    document: 'Document',
    geolocation: 'Position',
    everyone: 'toutlemonde',
  },
  it: {
    image: 'Foto',
    video: 'Video',
    audio: 'Messaggio vocale',
    document: 'Documento',
    geolocation: 'Posizione',
    everyone: 'tutti',
  },
  de: {
    image: 'Foto',
    video: 'Video',
    audio: 'Sprachnachricht',
    document: 'Dokument',
    geolocation: 'Standort',
    everyone: 'Alle',
  },
  es: {
    image: 'Foto',
    video: 'Vídeo',
    audio: 'Mensaje de voz',
    document: 'Documento',
    geolocation: 'Ubicación',
    everyone: 'tod@s',
  },
};

/** What a message says, or what it is where it came without words. */
export function writeWordsOrKind(
  documents: ReadableDocuments,
  poolId: string,
  type: RawUserMessage['type'],
  text: Stored<RawText>,
): string {
  const texts = TEXTS[readLanguage(documents.collection('pools').get(poolId)?.fields.language)];
  return writeText(documents, poolId, text, texts.everyone).trim() || (type === 'text' ? '' : texts[type]);
}

/** What a message says. A place brings no words: it says where it is. */
export const writeContent = (documents: ReadableDocuments, poolId: string, message: Stored<RawUserMessage>): string =>
  message.type === 'geolocation' ? describePlace(message.geolocation) : writeText(documents, poolId, textIn(message));

/** What the home list says of a room's newest message. Every card of the room holds a copy. */
export function summarize(
  documents: TypedDocuments,
  id: string,
  message: Stored<RawUserMessage>,
): Stored<RawLastMessage> {
  const { type, senderId, createdAt, roomId } = message;
  const poolId = documents.collection('rooms').get(roomId)?.fields.poolId ?? '';
  return { id, type, senderId, createdAt, text: shorten(writeContent(documents, poolId, message)) };
}
