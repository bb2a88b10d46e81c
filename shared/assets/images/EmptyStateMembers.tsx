import { Circle, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';
import { Bird, Skin, Worker } from './crew';

/** The crew, ready for its picture. */
export const EmptyStateMembers = (props: SvgProps) => (
  <Svg viewBox="0 0 220 194" {...props}>
    <Circle cx={110} cy={78} r={77} fill={Color.BLUE_COOL} />
    <Worker x={54} y={138} scale={1.2} vest={Color.GREEN_LAGOON} helmet={Color.ORANGE_BASIC} skin={Skin.BROWN} />
    <Worker x={166} y={138} scale={1.2} vest={Color.ORANGE_BASIC} helmet={Color.BLUE_VISTA} hair={Skin.BROWN.neck} />
    <Worker x={110} y={138} scale={1.55} />
    <Bird x={52} y={63} />
    <Rect x={8} y={136} width={204} height={5} rx={2.5} fill={Color.BLUE_VISTA} />
  </Svg>
);
