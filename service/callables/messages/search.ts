import type { RawSearchResult } from 'shared/core/backend/raw/calls';
import { normalizeTextForSearch } from 'shared/core/domain/condition/searchText';
import { type FieldsOf, idOf } from '../../documents/typedDocuments';
import { textIn } from '../../projections/messages';
import type { CallContext } from '../types';
import { readMessages } from './writing';

const MOST_RESULTS = 100;

function readText(message: FieldsOf<'messages-projection-2n'>): string {
  const text = textIn(message).map((part) => (part.type === 'text' ? part.content : ''));
  if (message.type === 'document') text.push(message.attachment.original.filename);
  return text.join(' ');
}

/** The newest messages in which every word of the search stands, or a longer one that holds it. */
export function searchMessages(context: CallContext, roomId: string, search: string): RawSearchResult[] {
  const terms = normalizeTextForSearch(search).split(/\s+/).filter(Boolean);
  const results: RawSearchResult[] = [];
  if (terms.length === 0) return results;
  for (const { path, fields } of readMessages(context, roomId)) {
    if (fields.type === 'log' || fields.deletedAt) continue;
    const text = readText(fields);
    const normalized = normalizeTextForSearch(text);
    if (!terms.every((term) => normalized.includes(term))) continue;
    const isFound = (word: string) => terms.some((term) => normalizeTextForSearch(word).includes(term));
    results.push({ id: idOf({ path }), matches: [...new Set(text.split(/\s+/).filter(isFound))] });
    if (results.length === MOST_RESULTS) break;
  }
  return results;
}
