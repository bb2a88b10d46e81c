import type { RawSearchResult } from 'shared/core/backend/raw/calls';
import { normalizeTextForSearch } from 'shared/core/domain/condition/searchText';
import { idOf } from '../../documents/typedDocuments';
import { findableTextOf } from '../../projections/messages';
import type { CallContext } from '../types';

const MOST_RESULTS = 100;

/** The parts of a word that match the term, as they are written there: "Écl" in "L'Écluse" for "ecl". */
function findInWord(word: string, term: string): string[] {
  if (!normalizeTextForSearch(word).includes(term)) return [];
  const letters = Array.from(word, (letter) => ({ letter, normalized: normalizeTextForSearch(letter) }));
  const normalized = letters.map((letter) => letter.normalized).join('');
  /** "Œ" is looked for as "oe": the letter behind each place of the normalized word. */
  const owners = letters.flatMap((letter, at) => Array<number>(letter.normalized.length).fill(at));
  const found: string[] = [];
  for (let at = normalized.indexOf(term); at >= 0; at = normalized.indexOf(term, at + term.length)) {
    const next = at + term.length;
    const end = Math.max(owners[next] ?? letters.length, (owners[next - 1] ?? 0) + 1);
    const part = letters.slice(owners[at], end);
    found.push(part.map(({ letter }) => letter).join(''));
  }
  return found;
}

/** The newest messages in which every word of the search stands, or a longer one that holds it. */
export function searchMessages({ documents }: CallContext, roomId: string, search: string): RawSearchResult[] {
  const terms = normalizeTextForSearch(search).split(/\s+/).filter(Boolean);
  const results: (RawSearchResult & { createdAt: Date })[] = [];
  for (const document of documents.searchMessages(roomId, terms)) {
    const { fields } = document;
    const text = findableTextOf(fields);
    const normalized = normalizeTextForSearch(text);
    if (fields.roomId !== roomId || !terms.every((term) => normalized.includes(term))) continue;
    const words = [...new Set(text.split(/\s+/))];
    const matches = new Set(terms.flatMap((term) => words.flatMap((word) => findInWord(word, term))));
    results.push({ id: idOf(document), matches: [...matches], createdAt: fields.createdAt });
    if (results.length === MOST_RESULTS) break;
  }
  results.sort((one, other) => other.createdAt.getTime() - one.createdAt.getTime());
  return results.map(({ id, matches }) => ({ id, matches }));
}
