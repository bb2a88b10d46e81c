/*
 * Derives the measures of an avatar and its indicators from one diameter, so that they keep their
 * proportions at each size.
 */
import type { ViewStyle } from 'react-native';
import { Color, PixelSize } from '../theme';

export const AVATAR_CONTAINER_LARGE = PixelSize.S48;
export const AVATAR_CONTAINER_MEDIUM = PixelSize.S40;
export const AVATAR_CONTAINER_SMALL = PixelSize.S32;

export type AvatarSize = 'small' | 'medium' | 'large';

/**
 * Small isn't listed: it gets its diameter from the fallback, as does an unknown size.
 */
const diameters: Readonly<Record<string, number>> = { large: AVATAR_CONTAINER_LARGE, medium: AVATAR_CONTAINER_MEDIUM };

export function getStylesForSizeAndType(size: string) {
  const diameter = diameters[size] ?? AVATAR_CONTAINER_SMALL;
  // Centres the dot on the right edge: at a diameter of 40 it is 20 wide and sticks out by 10.
  const indicator = { position: 'absolute', right: -diameter / 4 } as const;
  return {
    containerStyle: {
      width: diameter,
      aspectRatio: 1,
      borderRadius: diameter / 2,
      overflow: 'hidden',
    },
    indicatorDotStyle: {
      width: diameter / 2,
      height: diameter / 2,
      borderRadius: diameter / 4,
      backgroundColor: Color.WHITE,
      alignItems: 'center',
      justifyContent: 'center',
    },
    topIndicatorContainerStyle: { ...indicator, top: 0 },
    bottomIndicatorContainerStyle: { ...indicator, bottom: 0 },
    indicatorIconSize: diameter / 3,
  } as const satisfies Record<string, ViewStyle | number>;
}
