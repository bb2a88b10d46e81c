import type { RawLastMessage, RawText, RawUserMessage, Stored } from 'shared/core/backend/raw';
import type { TypedDocuments } from '../access/typedDocuments';
import { textIn } from './media';

/** Lists and notifications show a few lines; whoever wants more opens the conversation. */
export const shorten = (text: string): string => text.replace(/^(.{300}).+$/su, '$1…');

/** The text without its structure, with the names of those it mentions. */
export function writeText({ collection }: TypedDocuments, text: Stored<RawText>, everyone = 'everyone'): string {
  const words = text.map((part) => {
    if (part.type === 'text') return part.content;
    return `@${part.type === 'mention' ? (collection('users').get(part.userId)?.fields.username ?? '') : everyone}`;
  });
  return words.join('');
}

/** What the home list says of a room's newest message. Every card of the room holds a copy. */
export function summarize(
  documents: TypedDocuments,
  id: string,
  message: Stored<RawUserMessage>,
): Stored<RawLastMessage> {
  const { type, senderId, createdAt } = message;
  return { id, type, senderId, createdAt, text: shorten(writeText(documents, textIn(message))) };
}
