import { Circle, Path, Svg } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';

export const Cross = ({ size }: { size: number }) => (
  <Svg viewBox="0 0 64 64" width={size} height={size}>
    <Circle cx={32} cy={32} r={32} fill={Color.RED_TOMATO} />
    <Path d="M22 22L42 42M42 22L22 42" stroke={Color.WHITE} strokeWidth={6} strokeLinecap="round" />
  </Svg>
);
