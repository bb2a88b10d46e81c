import type { RawSearchResult } from 'shared/core/backend/raw/calls';
import { normalizeTextForSearch } from 'shared/core/domain/condition/searchText';
import { idOf } from '../../documents/typedDocuments';
import { findableTextOf } from '../../projections/messages';
import type { CallContext } from '../types';

const MOST_RESULTS = 100;

/** More places of a word show nothing new: it's written there in the same few ways. */
const MOST_PLACES = 50;

/** For each place of the normalized text, where its letter begins in this one: "œ" is looked for as "oe". */
function findLetters(text: string): number[] {
  const lengths = new Map<string, number>();
  const places: number[] = [];
  let at = 0;
  for (const letter of text) {
    const length = lengths.get(letter) ?? normalizeTextForSearch(letter).length;
    lengths.set(letter, length);
    for (let count = 0; count < length; count += 1) places.push(at);
    at += letter.length;
  }
  places.push(at);
  return places;
}

/** What matches the terms, as it is written there: "Écl" in "L'Écluse" for "ecl". */
function findMatches(text: string, normalized: string, terms: readonly string[]): string[] {
  const letters = findLetters(text);
  const placeOf = (at: number) => letters[at] ?? text.length;
  const matches = new Set<string>();
  for (const term of terms) {
    let at = normalized.indexOf(term);
    for (let count = 0; at >= 0 && count < MOST_PLACES; count += 1) {
      const next = at + term.length;
      matches.add(text.slice(placeOf(at), Math.max(placeOf(next), placeOf(next - 1) + 1)));
      at = normalized.indexOf(term, next);
    }
  }
  return [...matches];
}

/** The newest messages in which every word of the search stands, or a longer one that holds it. */
export function searchMessages({ documents }: CallContext, roomId: string, search: string): RawSearchResult[] {
  const terms = [...new Set(normalizeTextForSearch(search).split(/\s+/).filter(Boolean))];
  const results: (RawSearchResult & { createdAt: Date })[] = [];
  for (const document of documents.searchMessages(roomId, terms)) {
    const { fields } = document;
    const text = findableTextOf(fields);
    const normalized = normalizeTextForSearch(text);
    if (fields.roomId !== roomId || !terms.every((term) => normalized.includes(term))) continue;
    results.push({ id: idOf(document), matches: findMatches(text, normalized, terms), createdAt: fields.createdAt });
    if (results.length === MOST_RESULTS) break;
  }
  results.sort((one, other) => other.createdAt.getTime() - one.createdAt.getTime());
  return results.map(({ id, matches }) => ({ id, matches }));
}
