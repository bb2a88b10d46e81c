import { Circle, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';
import { Bird, Cloud } from './crew';

/** A crane sets the first conversation on top of a house. */
export const EmptyStateRoomList = (props: SvgProps) => (
  <Svg viewBox="0 0 195 204" {...props}>
    <Circle cx={102} cy={82} r={78} fill={Color.BLUE_COOL} />
    <Cloud x={50} y={84} scale={0.8} />
    <Path d="M33 9L150 28M33 9L14 28" stroke={Color.YELLOW_ZELFOR} strokeWidth={3} strokeLinecap="round" />
    <Rect x={29} y={7} width={8} height={150} rx={4} fill={Color.YELLOW_ZELFOR} />
    <Rect x={4} y={25} width={172} height={8} rx={4} fill={Color.YELLOW_ZELFOR} />
    <Rect x={5} y={30} width={18} height={16} rx={3} fill={Color.BLUE_VISTA} />
    <Rect x={37} y={33} width={16} height={18} rx={3} fill={Color.BLUE_ZELFOR} />
    <Rect x={42} y={37} width={8} height={7} rx={2} fill={Color.BLUE_LAVENDER} />
    <Path
      d="M128 33V44L112 57M128 44L144 57"
      stroke={Color.GREY_JET}
      strokeWidth={2}
      strokeLinecap="round"
      fill="none"
    />
    <Path
      d="M100 56H156A8 8 0 0 1 164 64V80A8 8 0 0 1 156 88H122L110 98V88H100A8 8 0 0 1 92 80V64A8 8 0 0 1 100 56Z"
      fill={Color.BLUE_ZELFOR}
    />
    <Path d="M114 72H114.1M128 72H128.1M142 72H142.1" stroke={Color.WHITE} strokeWidth={7} strokeLinecap="round" />
    <Rect x={92} y={110} width={72} height={46} fill={Color.BLUE_LAVENDER} />
    <Rect x={87} y={106} width={82} height={8} rx={4} fill={Color.BLUE_VISTA} />
    <Rect x={101} y={122} width={14} height={14} rx={2} fill={Color.WHITE} />
    <Rect x={141} y={122} width={14} height={14} rx={2} fill={Color.WHITE} />
    <Path d="M121 156V129A3 3 0 0 1 124 126H132A3 3 0 0 1 135 129V156Z" fill={Color.ORANGE_BASIC} />
    <Rect x={8} y={154} width={179} height={5} rx={2.5} fill={Color.BLUE_VISTA} />
    <Bird x={69} y={154} />
  </Svg>
);
