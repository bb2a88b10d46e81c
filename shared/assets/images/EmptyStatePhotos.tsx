import { Circle, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';
import { Bird, Cloud } from './crew';

/** A phone takes a picture: what is in it has its colours. */
export const EmptyStatePhotos = (props: SvgProps) => (
  <Svg viewBox="0 0 184 189" {...props}>
    <Circle cx={92} cy={76} r={74} fill={Color.BLUE_COOL} />
    <Cloud x={12} y={66} />
    <Cloud x={130} y={88} />
    <Path d="M14 144C28 116 50 112 66 124L92 144ZM92 144L124 118C146 108 162 122 170 144Z" fill={Color.BLUE_LAVENDER} />
    <Rect x={6} y={142} width={172} height={5} rx={2.5} fill={Color.BLUE_VISTA} />
    <Rect x={51} y={30} width={82} height={115} rx={12} fill={Color.BLUE_ZELFOR} />
    <Rect x={58} y={37} width={68} height={82} rx={6} fill={Color.WHITE} />
    <Circle cx={112} cy={51} r={7} fill={Color.YELLOW_ZELFOR} />
    <Rect x={72} y={84} width={40} height={28} fill={Color.BLUE_LAVENDER} />
    <Path
      d="M67 86L92 62L117 86Z"
      fill={Color.ORANGE_BASIC}
      stroke={Color.ORANGE_BASIC}
      strokeWidth={4}
      strokeLinejoin="round"
    />
    <Path d="M86 112V97A3 3 0 0 1 89 94H95A3 3 0 0 1 98 97V112Z" fill={Color.BLUE_ZELFOR} />
    <Path d="M58 110H126V113A6 6 0 0 1 120 119H64A6 6 0 0 1 58 113Z" fill={Color.GREEN_LAGOON} />
    <Circle cx={92} cy={132} r={7} fill={Color.WHITE} />
    <Bird x={110} y={30} isFlipped />
  </Svg>
);
