import { Color } from 'shared/uiKit/theme';

/** How an element is drawn. */
export type RenderDetails = {
  /** As #RRGGBB. */
  color: string;
  /** In pixels of the canvas. */
  strokeWidth: number;
};

/** The place of a width also says how large arrow heads are and how bold texts. */
export const AVAILABLE_STROKE_WIDTHS: readonly number[] = [3, 6, 12];
export const defaultStrokeWidth = 3;

/** 0 for the thinnest, and for a width that isn't offered. */
export const getSizeClass = (strokeWidth: number): number => Math.max(AVAILABLE_STROKE_WIDTHS.indexOf(strokeWidth), 0);

/** Behind a text: it shows something of the photo. */
const TRANSLUCENT = '99';

const backgrounds: Readonly<Record<string, string>> = {
  [Color.YELLOW_ZELFOR]: Color.GREY_JET,
  [Color.GREEN_ACTIVE]: Color.GREY_JET,
  [Color.BLUE_AZURE]: Color.WHITE,
  [Color.RED_TOMATO]: Color.WHITE,
  [Color.WHITE]: Color.GREY_JET,
  [Color.BLACK]: Color.WHITE,
};

export const AVAILABLE_COLORS: readonly string[] = Object.keys(backgrounds);
export const defaultColor: string = Color.BLUE_AZURE;

/** What a text of that colour can be read on. */
export const getBackground = (color: string): string => `${backgrounds[color] ?? Color.WHITE}${TRANSLUCENT}`;
