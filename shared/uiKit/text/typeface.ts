export type FontWeight = 'bold' | 'medium' | 'regular' | 'light';

const faces: Readonly<Record<string, string>> = {
  bold: 'Apercu-Bold',
  medium: 'Apercu-Medium',
  regular: 'Apercu',
  light: 'Apercu-Light',
} satisfies Record<FontWeight, string>;

/** The name of the weight's face, nothing for a weight without one. */
export const getFontFamilyFromWeight = (weight: string): string | undefined => faces[weight];
