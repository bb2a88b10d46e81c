/*
 * Searches one room's messages word by word and answers which words matched in each. Both sides
 * are normalized for the comparison, but the matches are returned as they were written.
 */
import type { RawSearchResult } from 'shared/core/backend/raw/calls/index';
import { normalizeTextForSearch } from '../../shared/core/domain/condition/searchText';
import { type FieldsOf, idOf } from '../access';
import { textIn } from '../sample/makers/media';
import { readMessages } from './messageWriting';
import type { CallContext } from './types';

const MOST_RESULTS = 100;

function wordsOf(message: FieldsOf<'messages-projection-2n'>): string[] {
  const text = textIn(message).map((part) => (part.type === 'text' ? part.content : ''));
  // A document can be found by its filename, too.
  if (message.type === 'document') text.push(message.attachment.original.filename);
  return text.join(' ').split(/\s+/);
}

/** The newest messages in which every word of the search stands, or a longer one that holds it. */
export function searchMessages(context: CallContext, roomId: string, search: string): RawSearchResult[] {
  const terms = normalizeTextForSearch(search).split(/\s+/).filter(Boolean);
  const results: RawSearchResult[] = [];
  // Without this, a blank search would match all messages, as no term could fail.
  if (terms.length === 0) return results;
  for (const { path, fields } of readMessages(context, roomId)) {
    if (fields.type === 'log' || fields.deletedAt) continue;
    const words = wordsOf(fields);
    // One list for each term: "leak roof" on "Roof leaks again" gives [leaks] and [Roof]. A single
    // empty list rules the message out.
    const found = terms.map((term) => words.filter((word) => normalizeTextForSearch(word).includes(term)));
    if (found.some(({ length }) => length === 0)) continue;
    // A word that several terms hit is listed once.
    results.push({ id: idOf({ path }), matches: [...new Set(found.flat())] });
    if (results.length === MOST_RESULTS) break;
  }
  return results;
}
