/*
 * Names the square boxes for picture copies; type and list of names follow from the one table.
 */
import type { ImageSize } from '../../domain/attachment';

/** In pixels. */
export const preferredSizeByName = {
  thumbnail: { width: 256, height: 256 },
  small: { width: 640, height: 640 },
  medium: { width: 1600, height: 1600 },
  large: { width: 4032, height: 4032 },
} as const satisfies Record<string, ImageSize>;

export type PreferredSizeName = keyof typeof preferredSizeByName;
/**
 * `Object.keys` answers plain strings, hence the cast.
 */
export const preferredSizeNameKeys = Object.keys(preferredSizeByName) as readonly PreferredSizeName[];
