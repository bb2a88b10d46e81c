import { Circle, G, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';
import { Bird } from './crew';

/** A folder that somebody already lives in. */
export const EmptyStateFolders = (props: SvgProps) => (
  <Svg viewBox="0 0 162 200" {...props}>
    <Circle cx={81} cy={76} r={74} fill={Color.BLUE_COOL} />
    <Path d="M20 60A7 7 0 0 1 27 53H56L66 64H135A7 7 0 0 1 142 71V140H20Z" fill={Color.BLUE_VISTA} />
    <G transform="rotate(-6 60 100)">
      <Rect x={32} y={38} width={56} height={86} rx={4} fill={Color.WHITE} />
      <Path d="M42 51H76M42 62H66" stroke={Color.BLUE_VISTA} strokeWidth={4} strokeLinecap="round" />
    </G>
    <Bird x={108} y={98} scale={1.7} isFlipped />
    <Path
      d="M12 90A7 7 0 0 1 19 82H143A7 7 0 0 1 150 90L144 144A8 8 0 0 1 136 151H26A8 8 0 0 1 18 144Z"
      fill={Color.BLUE_ZELFOR}
    />
    <Rect x={57} y={107} width={48} height={20} rx={5} fill={Color.YELLOW_ZELFOR} />
    <Path d="M68 117H94" stroke={Color.BLUE_ZELFOR} strokeWidth={3.5} strokeLinecap="round" />
  </Svg>
);
