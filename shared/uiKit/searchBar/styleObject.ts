import type { TextStyle } from 'react-native';
import { ColorStyle, FontSize, PixelSize, Radius, Spacing } from '../theme';

/** The look of a search input, to be spread into styles. */
export const styleObject = {
  inputContainer: { borderRadius: Radius.SMALL, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  input: {
    paddingHorizontal: Spacing.S8,
    paddingVertical: Spacing.NONE,
    flexGrow: 1,
    flexShrink: 1,
    fontSize: FontSize.BODY,
    fontFamily: 'Apercu',
    color: ColorStyle.FONT_HIGH_EMPHASIS,
    // Enlarged letters need more.
    minHeight: PixelSize.S32,
  },
} as const satisfies Record<string, TextStyle>;
