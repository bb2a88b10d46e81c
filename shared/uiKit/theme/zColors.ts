import { Color, ColorStyle } from './colors';

/** The colours that people choose from for what they make. */
// biome-ignore lint/complexity/noStaticOnlyClass: the rest of the app knows the palette under this one name
export class ZColors {
  static readonly Colors = [
    '#EC5F4F',
    Color.ORANGE_BASIC,
    Color.YELLOW_ZELFOR,
    Color.GREEN_LAGOON,
    Color.BLUE_AZURE,
    '#DD35CC',
    '#920773',
    '#863B10',
    Color.GREY_FRENCH,
    Color.GREY_TAUPE,
    Color.GREY_JET,
  ] as const;

  static readonly TextColorFromBackgroundColor: Readonly<Record<string, string>> = {
    ...Object.fromEntries(ZColors.Colors.map((color) => [color, Color.WHITE])),
    [Color.YELLOW_ZELFOR]: ColorStyle.FONT_HIGH_EMPHASIS,
    [Color.GREY_FRENCH]: ColorStyle.FONT_HIGH_EMPHASIS,
  };

  static textColorFromBackgroundColor(this: void, background: string): string {
    return ZColors.TextColorFromBackgroundColor[background] ?? Color.WHITE;
  }
}
