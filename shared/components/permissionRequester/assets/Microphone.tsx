import { Circle, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Bird } from 'shared/assets/images/crew';
import { Color } from 'shared/uiKit/theme';

/** The bird sings. */
export const Microphone = (props: SvgProps) => (
  <Svg viewBox="0 0 198 214" {...props}>
    <Circle cx={99} cy={107} r={94} fill={Color.BLUE_COOL} />
    <Path d="M136 144V184" stroke={Color.GREY_JET} strokeWidth={8} />
    <Path
      d="M102 94V108A34 34 0 0 0 170 108V94"
      stroke={Color.GREY_JET}
      strokeWidth={8}
      strokeLinecap="round"
      fill="none"
    />
    <Rect x={112} y={30} width={48} height={98} rx={24} fill={Color.BLUE_ZELFOR} />
    <Path d="M122 62H136M122 78H136M122 94H136" stroke={Color.BLUE_VISTA} strokeWidth={6} strokeLinecap="round" />
    <Rect x={12} y={181} width={174} height={7} rx={3.5} fill={Color.BLUE_VISTA} />
    <Path d="M42 76V88M56 62V102M70 70V94M84 78V86" stroke={Color.ORANGE_BASIC} strokeWidth={7} strokeLinecap="round" />
    <Bird x={60} y={182} scale={2.1} />
  </Svg>
);
