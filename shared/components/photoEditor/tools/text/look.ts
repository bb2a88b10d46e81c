import type { TextStyle } from 'react-native';
import { Radius, Spacing } from 'shared/uiKit';
import { getBackground, getSizeClass, type RenderDetails } from '../../engine';

export const FONT_SIZE = 24;
/** Of one line. */
export const LINE_HEIGHT = 29;
/** From the top of a line to where its letters stand. */
export const BASELINE = 23;

export const TEXT_BACKGROUND_PADDING = Spacing.S8;
export const BACKGROUND_RADIUS = Radius.SMALL;

/** Wide enough that lines end only where somebody has ended them. */
export const LAYOUT_WIDTH = 100000;

export const fontFamilies = ['Apercu', 'Apercu-Medium', 'Apercu-Bold'] as const;

/** The wider the lines, the bolder the letters. */
export const getFontFamilyFromStrokeWidth = (strokeWidth: number) =>
  fontFamilies[getSizeClass(strokeWidth)] ?? fontFamilies[0];

export const buildTextStyle = ({ color, strokeWidth }: RenderDetails): TextStyle => ({
  color,
  fontFamily: getFontFamilyFromStrokeWidth(strokeWidth),
  fontSize: FONT_SIZE,
  lineHeight: LINE_HEIGHT,
  textAlign: 'left',
});

export const buildBackgroundStyle = ({ color }: Pick<RenderDetails, 'color'>) => ({
  padding: TEXT_BACKGROUND_PADDING,
  borderRadius: BACKGROUND_RADIUS,
  backgroundColor: getBackground(color),
});
