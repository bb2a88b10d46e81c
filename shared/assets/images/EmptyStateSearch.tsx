import { Circle, G, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';
import { Bird } from './crew';

/** Somewhere in the conversation there is that one line. */
export const EmptyStateSearch = (props: SvgProps) => (
  <Svg viewBox="0 0 300 200" {...props}>
    <Circle cx={150} cy={80} r={77} fill={Color.BLUE_COOL} />
    <Path
      d="M74 31H154A10 10 0 0 1 164 41V59A10 10 0 0 1 154 69H87L74 80V69A10 10 0 0 1 64 59V41A10 10 0 0 1 74 31Z"
      fill={Color.BLUE_VISTA}
    />
    <Path d="M82 45H142M82 56H120" stroke={Color.WHITE} strokeWidth={5} strokeLinecap="round" />
    <Path
      d="M128 84H228A10 10 0 0 1 238 94V122A10 10 0 0 1 228 132V143L215 132H128A10 10 0 0 1 118 122V94A10 10 0 0 1 128 84Z"
      fill={Color.BLUE_ZELFOR}
    />
    <Path d="M134 100H222M134 116H200" stroke={Color.BLUE_VISTA} strokeWidth={5} strokeLinecap="round" />
    <G transform="rotate(-40 174 106)">
      <Rect x={168} y={134} width={12} height={36} rx={6} fill={Color.YELLOW_EARTH} />
    </G>
    <Circle cx={174} cy={106} r={29} fill={Color.WHITE} stroke={Color.YELLOW_ZELFOR} strokeWidth={7} />
    <Path d="M162 100H186M162 113H177" stroke={Color.ORANGE_BASIC} strokeWidth={8} strokeLinecap="round" />
    <Bird x={138} y={31} isFlipped />
  </Svg>
);
