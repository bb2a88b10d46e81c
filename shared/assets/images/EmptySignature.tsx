import { Path, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';

/** The line on which people sign on paper, and the cross that shows them where. */
export const EmptySignature = (props: SvgProps) => (
  <Svg viewBox="0 0 128 32" fill="none" stroke={Color.GREY_FRENCH} strokeLinecap="round" {...props}>
    <Path d="M8 15L16 23M16 15L8 23" strokeWidth={2} />
    <Path d="M26 26H120" strokeWidth={1.5} strokeDasharray="1 4" />
    <Path
      d="M34 21C42 8 49 3 50 8C51 13 41 24 45 22C50 19 53 11 56 12C59 13 54 21 58 20C62 19 64 12 67 13C70 14 66 21 71 20C78 18 84 8 88 11C91 14 84 21 90 20C96 19 101 15 108 16"
      strokeWidth={2}
      strokeLinejoin="round"
    />
  </Svg>
);
