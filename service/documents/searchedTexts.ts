import { findableTextOf, type Message } from '../projections/messages';
import type { Fields } from './types';
import type { FoundBy } from './wordIndex';

/** The collections whose documents are found by any part of a word in them. */
export const searchedTexts: { readonly [collection: string]: ((fields: Fields) => FoundBy) | undefined } = {
  'messages-projection-2n': (fields) => {
    const message = fields as unknown as Message;
    return { place: message.roomId, text: findableTextOf(message) };
  },
};
