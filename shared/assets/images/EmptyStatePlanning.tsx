import { Circle, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color, opacify } from 'shared/uiKit/theme';
import { Bird, Cloud, Head } from './crew';

/** Nothing to do: a hammock between two scaffold poles. */
export const EmptyStatePlanning = (props: SvgProps) => (
  <Svg viewBox="0 0 273 238" {...props}>
    <Circle cx={136} cy={86} r={82} fill={Color.BLUE_COOL} />
    <Circle cx={172} cy={42} r={15} fill={Color.YELLOW_ZELFOR} />
    <Cloud x={98} y={52} />
    <Rect x={34} y={36} width={8} height={130} rx={4} fill={Color.BLUE_VISTA} />
    <Rect x={231} y={36} width={8} height={130} rx={4} fill={Color.BLUE_VISTA} />
    <Path d="M38 58L72 90M235 58L201 90" stroke={Color.GREY_JET} strokeWidth={2.5} />
    <Path
      d="M160 100L175 74L184 98"
      stroke={Color.BLUE_ZELFOR}
      strokeWidth={12}
      strokeLinecap="round"
      strokeLinejoin="round"
      fill="none"
    />
    <Path d="M190 92L192 84" stroke={Color.BLUE_SAVOY} strokeWidth={12} />
    <Path d="M192 82L195 70" stroke={Color.GREY_JET} strokeWidth={12} strokeLinecap="round" />
    <Head x={100} y={80} angle={-38} scale={1.3} isAsleep />
    <Path d="M70 88C98 100 174 100 203 88C198 122 174 140 136.5 140S75 122 70 88Z" fill={Color.ORANGE_BASIC} />
    <Path
      d="M104 97C106 116 111 130 119 138M136.5 97.500V140M169 97C167 116 162 130 154 138"
      stroke={opacify(Color.ORANGE_BASIC, 0.7)}
      strokeWidth={6}
      fill="none"
    />
    <Rect x={14} y={163} width={245} height={5} rx={2.5} fill={Color.BLUE_VISTA} />
    <Bird x={235} y={36} scale={1.1} isFlipped />
  </Svg>
);
