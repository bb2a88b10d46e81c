import { Circle, G, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';
import { Bird } from './crew';

/** The plan of a flat, with the papers that come along. */
export const EmptyStateDocuments = (props: SvgProps) => (
  <Svg viewBox="0 0 200 217" {...props}>
    <Circle cx={100} cy={86} r={78} fill={Color.BLUE_COOL} />
    <G transform="rotate(9 100 100)">
      <Rect x={60} y={38} width={92} height={116} rx={6} fill={Color.BLUE_VISTA} />
    </G>
    <G transform="rotate(3 100 100)">
      <Rect x={54} y={38} width={92} height={116} rx={6} fill={Color.BLUE_LAVENDER} />
    </G>
    <G transform="rotate(-4 100 100)">
      <Rect x={44} y={40} width={96} height={116} rx={6} fill={Color.BLUE_ZELFOR} />
      <Path
        d="M98 122H128V54H56V122H82M56 88H80M92 88H102V54M102 88V98M102 112V122"
        stroke={Color.WHITE}
        strokeWidth={3.5}
        strokeLinecap="round"
        strokeLinejoin="round"
        fill="none"
      />
      <Path d="M56 142H84M104 142H128" stroke={Color.BLUE_VISTA} strokeWidth={4} strokeLinecap="round" />
    </G>
    <G transform="rotate(38 152 120)">
      <Rect x={146} y={84} width={12} height={54} fill={Color.YELLOW_ZELFOR} />
      <Rect x={146} y={77} width={12} height={10} rx={3} fill={Color.RED_VISTA} />
      <Path d="M146 138H158L152 151Z" fill={Color.WHITE} />
      <Path d="M149.7 146H154.300L152 151Z" fill={Color.GREY_JET} />
    </G>
    <Bird x={72} y={43} scale={1.15} />
  </Svg>
);
