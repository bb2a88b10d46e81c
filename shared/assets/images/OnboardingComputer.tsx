/*
 * Draws a laptop, a tablet and a phone that show the same folder at three sizes. Later shapes
 * cover earlier ones, so the two small devices stand in front of the laptop.
 */
import { G, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';

type FolderProps = { x: number; y: number; scale: number };

/**
 * Its origin is the top left corner, and it measures 60 by 48 before scaling. To centre it, take
 * half the scaled width off the middle of the screen: 160 - 60 * 1.3 / 2 = 121.
 */
const Folder = ({ x, y, scale }: FolderProps) => (
  <G transform={`translate(${x} ${y}) scale(${scale})`}>
    <Path d="M0 6A6 6 0 0 1 6 0H22L28 7H54A6 6 0 0 1 60 13V44H0Z" fill={Color.ORANGE_BASIC} />
    <Rect y={13} width={60} height={35} rx={6} fill={Color.YELLOW_ZELFOR} />
  </G>
);

/** One folder, on every kind of screen. */
export const OnboardingComputer = (props: SvgProps) => (
  <Svg viewBox="0 0 320 200" {...props}>
    <Rect x={56} y={14} width={208} height={138} rx={10} fill={Color.BLUE_LAVENDER} />
    <Rect x={64} y={22} width={192} height={122} rx={4} fill={Color.WHITE} />
    <Path d="M30 152H290L280 168H40Z" fill={Color.BLUE_VISTA} />
    <Folder x={121} y={46} scale={1.3} />
    <Rect x={8} y={78} width={84} height={112} rx={8} fill={Color.BLUE_LAVENDER} />
    <Rect x={14} y={84} width={72} height={100} rx={4} fill={Color.WHITE} />
    <Folder x={26} y={115} scale={0.8} />
    <Rect x={254} y={96} width={52} height={94} rx={8} fill={Color.BLUE_LAVENDER} />
    <Rect x={259} y={102} width={42} height={82} rx={4} fill={Color.WHITE} />
    <Folder x={265} y={131} scale={0.5} />
  </Svg>
);
