import { Circle, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';
import { Bird } from './crew';

/** A report on its board: two points are settled, one is left. */
export const EmptyStateModularFolders = (props: SvgProps) => (
  <Svg viewBox="0 0 184 189" {...props}>
    <Circle cx={92} cy={92} r={80} fill={Color.BLUE_COOL} />
    <Rect x={42} y={28} width={100} height={136} rx={10} fill={Color.BLUE_ZELFOR} />
    <Rect x={51} y={42} width={82} height={113} rx={4} fill={Color.WHITE} />
    <Rect x={72} y={20} width={40} height={24} rx={7} fill={Color.YELLOW_ZELFOR} />
    <Circle cx={92} cy={29} r={4} fill={Color.WHITE} />
    <Circle cx={68} cy={68} r={8} fill={Color.GREEN_LAGOON} />
    <Circle cx={68} cy={94} r={8} fill={Color.GREEN_LAGOON} />
    <Circle cx={68} cy={120} r={6.5} stroke={Color.BLUE_VISTA} strokeWidth={3} fill="none" />
    <Path
      d="M64.5 68L67 70.500L71.5 65.500M64.5 94L67 96.500L71.5 91.5"
      stroke={Color.WHITE}
      strokeWidth={2.5}
      strokeLinecap="round"
      strokeLinejoin="round"
      fill="none"
    />
    <Path d="M84 68H120M84 94H112M84 120H104" stroke={Color.BLUE_VISTA} strokeWidth={5} strokeLinecap="round" />
    <Rect x={12} y={166} width={160} height={5} rx={2.5} fill={Color.BLUE_VISTA} />
    <Bird x={146} y={166} scale={1.5} isFlipped />
  </Svg>
);
