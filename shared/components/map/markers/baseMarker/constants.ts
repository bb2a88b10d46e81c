import { Color, ColorStyle } from 'shared/uiKit';

/** In pixels. The tip, which designates the place, is in the middle of the lower edge. */
export const markerSize = { height: 50, width: 35 } as const;
export const markerSelectedScale = 1.2;

export type BaseMarkerColors = { bodyColor: string; strokeColor: string };

export const defaultBaseMarkerColors = {
  base: { bodyColor: Color.WHITE, strokeColor: Color.GREY_TAUPE },
  hover: { bodyColor: ColorStyle.ACTION_CTA, strokeColor: ColorStyle.ACTION_CTA },
  select: { bodyColor: ColorStyle.ACTION_CTA, strokeColor: Color.WHITE },
} as const satisfies Record<string, BaseMarkerColors>;
