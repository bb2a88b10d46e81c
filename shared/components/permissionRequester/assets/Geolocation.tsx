import { Circle, Path, Svg, type SvgProps } from 'react-native-svg';
import { Bird } from 'shared/assets/images/crew';
import { Color, opacify } from 'shared/uiKit/theme';

/** The bird has found its place on the map. */
export const Geolocation = (props: SvgProps) => (
  <Svg viewBox="0 0 195 206" {...props}>
    <Circle cx={97} cy={103} r={94} fill={Color.BLUE_COOL} />
    <Path d="M13 122L70 106V178L13 194Z" fill={Color.GREEN_LAGOON} />
    <Path d="M70 106L126 122V194L70 178Z" fill={opacify(Color.GREEN_LAGOON, 0.55)} />
    <Path d="M126 122L182 106V178L126 194Z" fill={Color.GREEN_LAGOON} />
    <Path d="M13 156L70 141L126 163L182 137V149L126 175L70 153L13 168Z" fill={Color.YELLOW_ZELFOR} />
    <Path d="M98 158C80 130 54 110 54 76A44 44 0 0 1 142 76C142 110 116 130 98 158Z" fill={Color.BLUE_ZELFOR} />
    <Circle cx={98} cy={75} r={31} fill={Color.WHITE} />
    <Bird x={98} y={94} scale={1.4} />
  </Svg>
);
