import { Circle, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Bird } from 'shared/assets/images/crew';
import { Color } from 'shared/uiKit/theme';

/** There is one new message. */
export const Notifications = (props: SvgProps) => (
  <Svg viewBox="0 0 201 206" {...props}>
    <Circle cx={100} cy={103} r={94} fill={Color.BLUE_COOL} />
    <Path
      d="M30 54L18 46M22 78L8 76M171 128L183 136M179 104L193 106"
      stroke={Color.YELLOW_ZELFOR}
      strokeWidth={6}
      strokeLinecap="round"
    />
    <Circle cx={100} cy={170} r={17} fill={Color.YELLOW_EARTH} />
    <Path
      d="M48 150C56 138 56 124 56 106C56 78 74 58 100 58S144 78 144 106C144 124 144 138 152 150Z"
      fill={Color.YELLOW_ZELFOR}
    />
    <Rect x={34} y={145} width={132} height={20} rx={10} fill={Color.YELLOW_ZELFOR} />
    <Path d="M72 108C72 90 80 78 92 74" stroke={Color.WHITE} strokeWidth={7} strokeLinecap="round" fill="none" />
    <Circle cx={148} cy={76} r={25} fill={Color.RED_TOMATO} />
    <Path
      d="M142 68L150 63V89"
      stroke={Color.WHITE}
      strokeWidth={6}
      strokeLinecap="round"
      strokeLinejoin="round"
      fill="none"
    />
    <Bird x={98} y={59} scale={1.6} isFlipped />
  </Svg>
);
