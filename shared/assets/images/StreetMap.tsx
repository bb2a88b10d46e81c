import { Circle, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';

/**
 * Shared by the streets and the pin, so they change colour together.
 */
const line = '#f0f0f0';

/** Streets of no city, where a map is about to be. Stretches over whatever it's put on. */
export const StreetMap = (props: SvgProps) => (
  <Svg viewBox="0 0 360 640" preserveAspectRatio="none" fill="none" stroke={line} {...props}>
    <Rect width={360} height={640} fill={Color.WHITE} stroke="none" />
    <Path
      d="M-10 120C90 140 150 90 370 130M-10 420C80 380 210 430 370 350M90 -10C110 160 60 330 120 650M270 -10C240 200 300 410 260 650"
      strokeWidth={14}
    />
    <Path
      d="M-10 40L370 20M-10 210L95 200M85 260L268 240M260 200L370 220M80 330L370 290M-10 300L80 310M95 500L275 480M110 570L370 590M-10 540L105 530M180 110L170 400M30 125L20 405M320 125L330 360M200 410L190 650M40 405L50 650M320 370L315 650M150 -10L160 105M330 -10L320 125"
      strokeWidth={6}
    />
  </Svg>
);

/**
 * Unlike the streets it keeps its proportions. Its tip is at 34, 88, the exact middle of the lower
 * edge.
 */
export const StreetMapPin = (props: SvgProps) => (
  <Svg viewBox="0 0 68 88" {...props}>
    <Path d="M34 0C15.2 0 0 15 0 33.6C0 54 20 64 34 88C48 64 68 54 68 33.6C68 15 52.8 0 34 0Z" fill={line} />
    <Circle cx={34} cy={33} r={12} fill={Color.WHITE} />
  </Svg>
);
