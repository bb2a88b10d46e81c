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
