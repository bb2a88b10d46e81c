/*
 * Turns the emoji list, the recent emojis and a search text into rows for a list, with a key and a
 * height for each row. Without a search, one row of recent emojis comes before the rows of the
 * whole list; with a search, only what was found makes rows. The same number of columns cuts both
 * kinds, and the height of a row follows from its kind and its lines alone.
 */
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition/searchText';
import { charFromEmojiObject, type EmojiObject, emojiList } from './emojis';
import { EMOJI_WIDTH } from './evenlySpread';
import { getLocalizedKeywordsForEmoji } from './keywords';

const MAX_RECENT_EMOJI_LINES = 3;
/** Of the two titles around the recent ones. */
export const RECENT_TITLES_HEIGHT = 32;

export type EmojiRow =
  | { readonly kind: 'recent'; readonly lines: readonly (readonly string[])[] }
  | { readonly kind: 'emojis'; readonly emojis: readonly EmojiObject[] };

function cut<Item>(items: readonly Item[], length: number): (readonly Item[])[] {
  // Rounded up, so that a rest gets a shorter last line: 10 items at a length of 4 make lines of
  // 4, 4 and 2. No items make no line. The length must be at least 1.
  const count = Math.ceil(items.length / length);
  return Array.from({ length: count }, (_, line) => items.slice(line * length, (line + 1) * length));
}

/** By their names, by how they are typed, and by words of the workspace's language. */
function findEmojis(searchText: string, language: string | undefined): readonly EmojiObject[] {
  // A lone blank finds those that are known by several words.
  const sought = normalizeSoughtText(searchText) || searchText;
  // Both sides go through normalizing, or the same word in another notation would be missed.
  const isFound = (text: string) => normalizeTextForSearch(text).includes(sought);
  return emojiList.filter(
    (emoji) =>
      emoji.short_names.some(isFound) ||
      (emoji.text !== undefined && isFound(emoji.text)) ||
      (language !== undefined && getLocalizedKeywordsForEmoji(charFromEmojiObject(emoji), language).some(isFound)),
  );
}

type Choice = { searchText: string; language: string | undefined; recent: readonly string[]; numColumns: number };

export function buildEmojiRows({ searchText, language, recent, numColumns }: Choice): readonly EmojiRow[] {
  const emojis = searchText === '' ? emojiList : findEmojis(searchText, language);
  const rows = cut(emojis, numColumns).map((emojis): EmojiRow => ({ kind: 'emojis', emojis }));
  if (searchText !== '' || recent.length === 0) return rows;
  // What goes beyond the third line is dropped: of 30 recent ones in 8 columns, the first 24 stay.
  return [{ kind: 'recent', lines: cut(recent, numColumns).slice(0, MAX_RECENT_EMOJI_LINES) }, ...rows];
}

/**
 * There is at most one recent row, so its kind is enough. Other rows get a new key as soon as
 * other emojis stand in them.
 */
export const getEmojiRowKey = (row: EmojiRow): string =>
  row.kind === 'recent' ? row.kind : row.emojis.map(({ name }) => name).join();
/**
 * Two lines of recent emojis take 32 + 2 * 40 = 112.
 */
export const getEmojiRowHeight = (row: EmojiRow): number =>
  row.kind === 'recent' ? RECENT_TITLES_HEIGHT + row.lines.length * EMOJI_WIDTH : EMOJI_WIDTH;
