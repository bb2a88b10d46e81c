import { Circle, Path, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';

/** Its point is near the middle of the lower edge. */
export const MapPin = ({ color, ...props }: SvgProps & { color: string }) => (
  <Svg viewBox="0 0 50 50" {...props}>
    <Path
      d="M25 2C15.1 2 8 9.2 8 18.4C8 28.8 17.6 36.6 25 48.2C32.4 36.6 42 28.8 42 18.4C42 9.2 34.9 2 25 2Z"
      fill={color}
      stroke={Color.WHITE}
      strokeWidth={2}
      strokeLinejoin="round"
    />
    <Circle cx={25} cy={18.5} r={6.5} fill={Color.WHITE} />
  </Svg>
);
