import type { Theme } from '@react-navigation/native';
import { ColorStyle } from 'shared/uiKit';
import { type FontWeight, getFontFamilyFromWeight } from 'shared/uiKit/text/typeface';

const faceOf = (weight: FontWeight) =>
  ({ fontFamily: getFontFamilyFromWeight(weight) ?? '', fontWeight: 'normal' }) as const;

/** For what the navigation draws by itself: the ground under the screens and the standard headers. */
export const theme: Theme = {
  dark: false,
  colors: {
    primary: ColorStyle.ACTION_CTA,
    background: ColorStyle.BACKGROUND_LIGHT,
    card: ColorStyle.BACKGROUND_LIGHT,
    text: ColorStyle.FONT_HIGH_EMPHASIS,
    border: ColorStyle.SEPARATOR,
    notification: ColorStyle.ACTION_DESCTRUCTIVE,
  },
  fonts: { regular: faceOf('regular'), medium: faceOf('medium'), bold: faceOf('bold'), heavy: faceOf('bold') },
};
