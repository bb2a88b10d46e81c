/*
 * Picks a readable text colour for a background, sets an opacity and shades, all on colours
 * written as hexadecimal strings. The contrast functions check the form of the string; alpha and
 * shadeColor go by length and position, so they count on a leading # and two digits for each
 * channel.
 */
import { Color } from 'shared/uiKit/theme';

type ContrastVariant = 'dark' | 'light';

/** Above this brightness, of 255, a text must be dark. */
const BRIGHT = 200;
const ALPHA_LENGTH = 2;
const COLOR_LENGTH = '#000000'.length;

const toHexadecimal = (channel: number) => channel.toString(16).padStart(2, '0');

function hexToRgb(color: string): readonly [number, number, number] | undefined {
  // Six digits exactly, with or without the #. A name, a short form or a colour with an alpha
  // gives undefined.
  const [, red, green, blue] = /^#?([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i.exec(color) ?? [];
  if (!red || !green || !blue) return undefined;
  return [Number.parseInt(red, 16), Number.parseInt(green, 16), Number.parseInt(blue, 16)];
}

/** Which texts can be read on a background of that colour. */
export function getContrastVariantFromColor(color: string): ContrastVariant {
  const rgb = hexToRgb(color);
  // What can't be read counts as bright, so "transparent" gets dark text.
  if (!rgb) return 'dark';
  const [red, green, blue] = rgb;
  // The weights add up to 1000, which keeps the result within 0 to 255. #E9824F gives (299 × 233 +
  // 587 × 130 + 114 × 79) / 1000, rounded 155, and so a light text.
  return Math.round((299 * red + 587 * green + 114 * blue) / 1000) > BRIGHT ? 'dark' : 'light';
}

export const getColorFromContrast = (variant: ContrastVariant): string =>
  variant === 'dark' ? Color.GREY_JET : Color.WHITE;

export const getContrastColorFromColor = (color: string): string =>
  getColorFromContrast(getContrastVariantFromColor(color));

/** The colour with that opacity, from 0 to 1. */
export function alpha(color: string, opacity: number): string {
  const hasAlpha = color.length > COLOR_LENGTH;
  if (hasAlpha) console.warn('You are trying to alpha a color already containing an alpha');
  if (color.length < COLOR_LENGTH - 1) console.warn('You passed a 3 characters length color, this is not supported');
  // An alpha that is already there is replaced, not multiplied: #00000080 at 0.5 becomes 127.5,
  // cut to 127, hence #0000007f.
  return `${hasAlpha ? color.slice(0, -ALPHA_LENGTH) : color}${toHexadecimal(Math.floor(opacity * 255))}`;
}

/** Darker by a negative share, lighter by a positive one. */
export function shadeColor(color: string, percent: number): string {
  const shade = (start: number) => {
    const channel = Number.parseInt(color.slice(start, start + 2), 16);
    // Without the cap a channel above 255 would take three digits and spoil the string.
    return toHexadecimal(Math.min(255, Math.floor(channel * (1 + percent))));
  };
  return `#${shade(1)}${shade(3)}${shade(5)}`;
}
