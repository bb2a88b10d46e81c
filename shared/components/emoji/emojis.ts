import { charFromUtf16, getSkinTone, type SkinToneVariant } from './skinTones';
import table from './tables/emojis.json';

type Drawn = {
  /** Its code points in hexadecimal, joined by "-". */
  readonly unified: string;
};

export type EmojiObject = Drawn & {
  readonly name: string;
  readonly short_names: readonly string[];
  /** How people type it, such as ":)". */
  readonly text?: string;
  /** By the code of the skin tone. */
  readonly skin_variations?: Readonly<Record<string, Drawn | undefined>>;
};

/** In the order in which they are offered. */
export const emojiList: readonly EmojiObject[] = table;

/** Emojis without that tone keep their plain form. */
export function charFromEmojiObject(emoji: EmojiObject, variant: SkinToneVariant = 'default'): string {
  const { alterCode } = getSkinTone(variant);
  const { unified } = (alterCode && emoji.skin_variations?.[alterCode]) || emoji;
  return charFromUtf16(unified);
}

/** The emoji that a short name such as "camera" belongs to. */
export function getEmoji(shortName: string): string | undefined {
  const emoji = emojiList.find(({ short_names }) => short_names.includes(shortName));
  return emoji && charFromEmojiObject(emoji);
}
