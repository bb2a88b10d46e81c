import { Circle, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';
import { Bird, Cloud } from './crew';

/** A signpost: to the conversations one way, to the reports the other. */
export const EmptyStateDatabase = (props: SvgProps) => (
  <Svg viewBox="0 0 300 200" {...props}>
    <Circle cx={150} cy={71} r={70} fill={Color.BLUE_COOL} />
    <Cloud x={60} y={70} />
    <Cloud x={206} y={50} scale={0.8} />
    <Rect x={146} y={33} width={8} height={103} rx={4} fill={Color.BLUE_VISTA} />
    <Path
      d="M104 42H172A5 5 0 0 1 177 47V67A5 5 0 0 1 172 72H104L89 57Z"
      fill={Color.BLUE_ZELFOR}
      strokeLinejoin="round"
    />
    <Path d="M196 80H128A5 5 0 0 0 123 85V105A5 5 0 0 0 128 110H196L211 95Z" fill={Color.YELLOW_ZELFOR} />
    <Path
      d="M126 50H146A3 3 0 0 1 149 53V60A3 3 0 0 1 146 63H133L129 67V63H126A3 3 0 0 1 123 60V53A3 3 0 0 1 126 50Z"
      fill={Color.WHITE}
    />
    <Path
      d="M146 89.500H168M146 95H168M146 100.500H158"
      stroke={Color.BLUE_ZELFOR}
      strokeWidth={3}
      strokeLinecap="round"
    />
    <Rect x={70} y={134} width={160} height={5} rx={2.5} fill={Color.BLUE_VISTA} />
    <Bird x={150} y={34} />
  </Svg>
);
