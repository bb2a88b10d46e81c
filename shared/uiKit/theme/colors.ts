export { rainbowColors } from 'shared/core/modules/pool/colors';

export const Color = {
  TRANSPARENT: 'transparent',
  BLACK: '#000000',
  WHITE: '#FFFFFF',
  GREY_ANTIFLASH: '#F3F3F7',
  GREY_FRENCH: '#CBCBCD',
  GREY_TAUPE: '#84848B',
  /** The lightest in which small letters can be read on every light background. */
  GREY_SLATE: '#66666D',
  GREY_JET: '#292929',
  BLUE_ZELFOR: '#2546CF',
  BLUE_SAVOY: '#435DCA',
  BLUE_VISTA: '#8294DC',
  BLUE_LAVENDER: '#DEE8F7',
  BLUE_COOL: '#EEF3FB',
  BLUE_AZURE: '#3A83F7',
  RED_TOMATO: '#EC5F4F',
  RED_SAVOY: '#EE6F61',
  RED_VISTA: '#F3998E',
  YELLOW_ZELFOR: '#F1CB46',
  YELLOW_EARTH: '#F4B863',
  GREEN_LAGOON: '#4FAA9F',
  GREEN_ACTIVE: '#27BD66',
  ORANGE_BASIC: '#E9824F',
} as const;

/** What a colour is for. */
export const ColorStyle = {
  FONT_HIGH_EMPHASIS: Color.BLACK,
  FONT_MEDIUM_EMPHASIS: Color.GREY_SLATE,
  FONT_LOW_EMPHASIS: Color.GREY_TAUPE,
  SEPARATOR: Color.GREY_FRENCH,
  BACKGROUND_LIGHT: Color.WHITE,
  BACKGROUND_STANDARD: Color.GREY_ANTIFLASH,
  ACTION_HOVERED: Color.GREY_ANTIFLASH,
  ACTION_SELECTED: Color.BLUE_COOL,
  ACTION_CTA: Color.BLUE_ZELFOR,
  ACTION_CTA_HOVERED: Color.BLUE_SAVOY,
  ACTION_CTA_DISABLED: Color.BLUE_VISTA,
  BACKGROUND_DISABLED: Color.GREY_ANTIFLASH,
  ACTION_DESCTRUCTIVE: Color.RED_TOMATO,
  ACTION_DESCTRUCTIVE_DISABLED: Color.RED_VISTA,
} as const;

export type ColorName = keyof typeof Color | keyof typeof ColorStyle;
/** The name of a colour or of its purpose, or a colour as styles write it. */
export type ColorValue = ColorName | (string & {});

const namedColors: Readonly<Record<string, string>> = { ...Color, ...ColorStyle };

export const resolveColor = (color: ColorValue): string => namedColors[color] ?? color;
