/**
 * Holds the scales of sizes for letters, icons, boxes, corners and gaps, and turns a step of the
 * spacing scale into its number.
 */
export const FontSize = { MINI: 11, SMALL: 12, MEDIUM: 14, BODY: 16, TITLE: 18, SUBTITLE: 16, H2: 20, H1: 22 } as const;

export const IconSize = { MINI: 16, SMALL: 18, MEDIUM: 24, LARGE: 32, XLARGE: 40, JUMBO: 50 } as const;

/** Sides of elements whose size is fixed. */
export const PixelSize = { S4: 4, S8: 8, S16: 16, S24: 24, S32: 32, S36: 36, S40: 40, S48: 48, S56: 56 } as const;

export const Radius = { NONE: 0, MINI: 4, SMALL: 6, MEDIUM: 12, LARGE: 16, MAXIMUM: 10000 } as const;

export const Spacing = {
  NONE: 0,
  S2: 2,
  S4: 4,
  S8: 8,
  S12: 12,
  S16: 16,
  S24: 24,
  S32: 32,
  S40: 40,
  S72: 72,
  S128: 128,
} as const;

/**
 * Numbers are let through as they are, so a gap may lie off the scale: "S12" gives 12, and 10
 * stays 10.
 */
export type SpacingValue = keyof typeof Spacing | number;

/** In pixels. */
export const getSpacingFromSizeValue = (value: SpacingValue): number =>
  typeof value === 'number' ? value : Spacing[value];
