import { createHash } from 'node:crypto';
import { normalizeTextForSearch } from 'shared/core/domain/condition/searchText';
import type { Database } from '../database';

/** What a document is found by, and where: people look through one place at a time. */
export type FoundBy = { readonly place: string; readonly text: string };

/** Leads from any part of a word to the documents that hold it, by their numbers. */
export interface WordIndex {
  /** Makes its table. False when there was one: then it knows the stored documents already, or is about to. */
  create(): boolean;
  /** Whether it knew the document before doesn't matter. */
  put(number: number, found: FoundBy): void;
  replace(number: number, before: FoundBy | undefined, after: FoundBy | undefined): void;
  /** The latest documents first. Among them may be some that only hold the pieces of a long word. */
  find(place: string, words: readonly string[]): Generator<number>;
}

/** Of a longer part of a word, all pieces of this length are looked for. */
const LONGEST_PIECE = 3;
/** More of a long word's pieces hardly tell documents apart. */
const MOST_PIECES = 60;
const PAGE_SIZE = 200;

/** As letters and digits alone, so that nothing that people type has a meaning of its own in a search. */
function toNames(place: string, pieces: Iterable<string>): string[] {
  const prefix = createHash('sha256').update(place).digest('hex').slice(0, 10);
  return Array.from(pieces, (piece) =>
    [prefix, ...Array.from(piece, (letter) => letter.codePointAt(0)?.toString(16))].join('x'),
  );
}

const cutWords = (text: string) =>
  normalizeTextForSearch(text)
    .split(/\s+/)
    .filter(Boolean)
    .map((word) => Array.from(word));

function* allPiecesOf(text: string): Generator<string> {
  for (const letters of cutWords(text)) {
    for (let start = 0; start < letters.length; start += 1) {
      for (let end = start + 1; end <= Math.min(start + LONGEST_PIECE, letters.length); end += 1) {
        yield letters.slice(start, end).join('');
      }
    }
  }
}

function* longestPiecesOf(text: string): Generator<string> {
  for (const letters of cutWords(text)) {
    const last = Math.max(0, letters.length - LONGEST_PIECE);
    for (let start = 0; start <= last; start += 1) yield letters.slice(start, start + LONGEST_PIECE).join('');
  }
}

export function createWordIndex(database: Database): WordIndex {
  const remove = (number: number) => database.prepare('DELETE FROM document_words WHERE rowid = ?').run(number);

  function add(number: number, { place, text }: FoundBy) {
    const names = toNames(place, new Set(allPiecesOf(text)));
    database.prepare('INSERT INTO document_words (rowid, pieces) VALUES (?, ?)').run(number, names.join(' '));
  }

  return {
    create() {
      if (database.prepare("SELECT 1 FROM sqlite_schema WHERE name = 'document_words'").get()) return false;
      database.exec(`CREATE VIRTUAL TABLE document_words
        USING fts5(pieces, content = '', contentless_delete = 1, detail = none, tokenize = 'ascii')`);
      return true;
    },

    put(number, found) {
      remove(number);
      if (found.text) add(number, found);
    },

    replace(number, before, after) {
      // Most changes are of something else: a reaction, a file that was converted.
      if (before?.text === after?.text && before?.place === after?.place) return;
      if (before?.text) remove(number);
      if (after?.text) add(number, after);
    },

    *find(place, words) {
      const pieces = new Set(words.flatMap((word) => [...longestPiecesOf(word)]));
      if (pieces.size === 0) return;
      const names = toNames(place, [...pieces].slice(0, MOST_PIECES)).join(' ');
      const statement = database.prepare<{ number: number }>(
        `SELECT rowid AS number FROM document_words
         WHERE document_words MATCH ? AND rowid < ? ORDER BY rowid DESC LIMIT ${PAGE_SIZE}`,
      );
      for (let end = Number.MAX_SAFE_INTEGER; ; ) {
        const page = statement.all(names, end);
        for (const { number } of page) yield number;
        const last = page.at(-1);
        if (!last || page.length < PAGE_SIZE) return;
        end = last.number;
      }
    },
  };
}
