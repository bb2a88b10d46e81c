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

const skinTones = {
  default: { displayCode: '1F44D', alterCode: undefined },
  light: { displayCode: '1F44D-1F3FB', alterCode: '1F3FB' },
  'medium-light': { displayCode: '1F44D-1F3FC', alterCode: '1F3FC' },
  medium: { displayCode: '1F44D-1F3FD', alterCode: '1F3FD' },
  'medium-dark': { displayCode: '1F44D-1F3FE', alterCode: '1F3FE' },
  dark: { displayCode: '1F44D-1F3FF', alterCode: '1F3FF' },
} as const;

export type SkinToneVariant = keyof typeof skinTones;
export const skinToneVariants = Object.keys(skinTones) as SkinToneVariant[];

/** The thumb that stands for a tone, and the code under which emojis have their own form of it. */
export const getSkinTone = (variant: SkinToneVariant) => skinTones[variant];

export const charFromUtf16 = (unified: string): string =>
  String.fromCodePoint(...unified.split('-').map((code) => Number.parseInt(code, 16)));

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
