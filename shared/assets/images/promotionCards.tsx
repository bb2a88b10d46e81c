/*
 * Draws the coloured backgrounds of two promotion cards, with pale figures in the lower right
 * corner. Both lay their figures over one shared ground, which scales to fill the card and crops
 * what is left over at the left and the top.
 */
import type { ReactNode } from 'react';
import { Circle, G, Path, Rect, Svg } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';

/** Grounds that cover their whole card, however large its texts make it. White words stand out from every part. */

const faint = { fill: Color.WHITE, fillOpacity: 0.07 };
const clear = { fill: Color.WHITE, fillOpacity: 0.2 };

/**
 * On a card of 340 by 240 the scale is 2, so the right half of the drawing remains. The circles
 * share a centre: the inner one gets both layers, about 13.5 percent white against 7 around it.
 */
const Ground = ({ color, children }: { color: string; children: ReactNode }) => (
  <Svg viewBox="0 0 340 120" width="100%" height="100%" preserveAspectRatio="xMaxYMax slice">
    <Rect width={340} height={120} fill={color} />
    <Circle cx={300} cy={110} r={90} {...faint} />
    <Circle cx={300} cy={110} r={55} {...faint} />
    {children}
  </Svg>
);

/**
 * The turn is about the sheet's own upper left corner, because the move is written first.
 */
const Sheet = ({ x, y, angle }: { x: number; y: number; angle: number }) => (
  <G transform={`translate(${x} ${y}) rotate(${angle})`}>
    <Rect width={40} height={54} rx={4} {...clear} />
    <Path d="M8 14H32M8 24H32M8 34H24" stroke={Color.WHITE} strokeOpacity={0.3} strokeWidth={4} strokeLinecap="round" />
  </G>
);

export const PromotionCardReports = () => (
  <Ground color={Color.BLUE_ZELFOR}>
    <Sheet x={238} y={72} angle={-12} />
    <Sheet x={282} y={62} angle={8} />
  </Ground>
);

/**
 * Odd books stand 8 units lower, and all reach beyond the lower edge at 120, so no gap shows
 * beneath them.
 */
export const PromotionCardLibrary = () => (
  <Ground color={Color.BLUE_ZELFOR}>
    {[236, 252, 268, 284].map((x, index) => (
      <Rect key={x} x={x} y={66 + (index % 2) * 8} width={13} height={60} rx={2} {...clear} />
    ))}
    <Rect x={304} y={64} width={13} height={62} rx={2} {...clear} transform="rotate(-12 304 64)" />
  </Ground>
);
