import { Circle, G, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Bird } from 'shared/assets/images/crew';
import { Color } from 'shared/uiKit/theme';

/** Pictures of the site. */
export const Gallery = (props: SvgProps) => (
  <Svg viewBox="0 0 218 197" {...props}>
    <Circle cx={109} cy={99} r={94} fill={Color.BLUE_COOL} />
    <G transform="rotate(10 120 110)">
      <Rect x={62} y={36} width={128} height={112} rx={12} fill={Color.BLUE_VISTA} />
    </G>
    <G transform="rotate(-5 100 110)">
      <Rect x={26} y={52} width={146} height={120} rx={12} fill={Color.BLUE_ZELFOR} />
      <Rect x={36} y={62} width={126} height={100} rx={5} fill={Color.WHITE} />
      <Circle cx={142} cy={82} r={9} fill={Color.YELLOW_EARTH} />
      <Path d="M60 150V74M48 80H118M104 80V98" stroke={Color.YELLOW_ZELFOR} strokeWidth={6} strokeLinecap="round" />
      <Rect x={126} y={118} width={28} height={36} fill={Color.BLUE_VISTA} />
      <Rect x={80} y={104} width={46} height={50} fill={Color.ORANGE_BASIC} />
      <Path d="M94 116V122M112 116V122M94 134V140M112 134V140" stroke={Color.WHITE} strokeWidth={8} />
      <Path d="M36 150H162V157A5 5 0 0 1 157 162H41A5 5 0 0 1 36 157Z" fill={Color.GREEN_LAGOON} />
    </G>
    <Bird x={64} y={57} scale={1.6} />
  </Svg>
);
