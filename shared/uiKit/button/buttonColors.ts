/*
 * Turns the look of a button into the colours of its text, background and border.
 * generateButtonStyle starts from the colours of the variant, lays the selected state over them,
 * then the caller's own content colour, and fades the result last if the button is disabled. That
 * order decides which colour wins.
 */
import { Color, ColorStyle, opacify } from '../theme';

export const ButtonType = {
  PRIMARY: 'Primary',
  SECONDARY: 'Secondary',
  TERTIARY: 'Tertiary',
  QUATERNARY: 'Quaternary',
  MAP: 'Map',
} as const;
export type ButtonVariant = keyof typeof ButtonType;

export const getDisabledColor = (color: string) => opacify(color, 0.6);
export const getHoveredColor = (color: string, hovered = true) => (hovered ? opacify(color, 0.75) : color);
export const getPressedColor = (color: string) => opacify(color, 0.75);

type ButtonLook = {
  variant: ButtonVariant;
  destructive?: boolean;
  selected?: boolean;
  disabled?: boolean;
  /** Pressed, on a phone. */
  hovered?: boolean;
  contentColor?: string;
};
type ButtonColors = { color: string; backgroundColor: string; borderColor?: string };
type ButtonStyle = ButtonColors & { borderWidth?: number; borderStyle?: 'solid' };

function getVariantColors({ variant, destructive = false, hovered = false }: ButtonLook): ButtonColors {
  // Fades before the switch, so that a pressed primary button gets #5b74db in place of #2546CF
  // while its white text stays as it is.
  const action = getHoveredColor(destructive ? ColorStyle.ACTION_DESCTRUCTIVE : ColorStyle.ACTION_CTA, hovered);
  const font = getHoveredColor(destructive ? ColorStyle.ACTION_DESCTRUCTIVE : ColorStyle.FONT_HIGH_EMPHASIS, hovered);
  switch (variant) {
    case 'PRIMARY':
      return { color: Color.WHITE, backgroundColor: action };
    case 'SECONDARY':
      return {
        color: action,
        backgroundColor: hovered ? ColorStyle.BACKGROUND_STANDARD : Color.WHITE,
        borderColor: action,
      };
    case 'TERTIARY':
      return { color: font, backgroundColor: hovered ? Color.BLUE_LAVENDER : Color.TRANSPARENT };
    case 'QUATERNARY':
      return { color: action, backgroundColor: Color.TRANSPARENT };
    case 'MAP':
      return { color: font, backgroundColor: Color.WHITE, borderColor: action };
  }
}

export function generateButtonStyle(look: ButtonLook): ButtonStyle {
  const colors = getVariantColors(look);
  // Selection outranks destructive for text and background but leaves the variant's border. Each
  // call gets a new object, so it can be changed in place.
  if (look.selected) {
    colors.color = getHoveredColor(ColorStyle.ACTION_CTA, look.hovered ?? false);
    colors.backgroundColor = Color.BLUE_LAVENDER;
  }
  // Comes after the fading for a press, so this colour stays the same under a finger and fades
  // only when disabled.
  if (look.contentColor) colors.color = look.contentColor;
  const { color, backgroundColor, borderColor } = colors;
  // May run over colours that are faded already: pressed and disabled together apply 0.75 and then
  // 0.6.
  const finish = look.disabled ? getDisabledColor : (same: string) => same;
  return {
    color: finish(color),
    backgroundColor: finish(backgroundColor),
    ...(borderColor && { borderColor: finish(borderColor), borderWidth: 1, borderStyle: 'solid' }),
  };
}
