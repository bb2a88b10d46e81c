import { Circle, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Bird, Skin, Worker } from 'shared/assets/images/crew';
import { Color } from 'shared/uiKit/theme';

/** An address book, open at a colleague's page. */
export const Contacts = (props: SvgProps) => (
  <Svg viewBox="0 0 207 206" {...props}>
    <Circle cx={103} cy={103} r={94} fill={Color.BLUE_COOL} />
    <Rect x={40} y={36} width={126} height={152} rx={14} fill={Color.BLUE_ZELFOR} />
    <Path d="M35 66H47M35 112H47M35 158H47" stroke={Color.YELLOW_ZELFOR} strokeWidth={9} strokeLinecap="round" />
    <Rect x={62} y={54} width={88} height={92} rx={8} fill={Color.WHITE} />
    <Worker x={106} y={146} scale={1.35} vest={Color.ORANGE_BASIC} skin={Skin.BROWN} />
    <Path d="M80 167H132" stroke={Color.BLUE_VISTA} strokeWidth={8} strokeLinecap="round" />
    <Bird x={142} y={37} scale={1.2} isFlipped />
  </Svg>
);
