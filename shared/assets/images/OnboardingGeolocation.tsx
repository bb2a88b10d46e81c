/*
 * Draws a town map with three photos pinned to it. The ground, water, park and streets are clipped
 * to a rounded rectangle, which lets the streets run past the edges and still end cleanly. The
 * pins come after that group and outside it, so they lie on top and the map's outline doesn't cut
 * them.
 */
import { Circle, ClipPath, Defs, G, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';

/**
 * The place on the map, not a corner of the photo: a pin reaches 60 up and 26 to each side from
 * it. The colour fills the photo behind its sun and hills.
 */
type PinProps = { x: number; y: number; color: string };

/** A photo that stands where it was taken. The place is its tip. */
const PhotoPin = ({ x, y, color }: PinProps) => (
  <G transform={`translate(${x} ${y})`}>
    <Path d="M-10 -14L0 0L10 -14Z" fill={Color.WHITE} />
    <Rect x={-26} y={-60} width={52} height={48} rx={8} fill={Color.WHITE} />
    <Rect x={-21} y={-55} width={42} height={38} rx={4} fill={color} />
    <Circle cx={11} cy={-45} r={4} fill={Color.YELLOW_ZELFOR} />
    <Path d="M-21 -24L-8 -38L3 -27L9 -33L21 -22V-21A4 4 0 0 1 17 -17H-17A4 4 0 0 1 -21 -21Z" fill={Color.BLUE_ZELFOR} />
  </G>
);

/** Photos on the map of a town. */
export const OnboardingGeolocation = (props: SvgProps) => (
  <Svg viewBox="0 0 320 200" {...props}>
    <Defs>
      <ClipPath id="map">
        <Rect width={320} height={200} rx={12} />
      </ClipPath>
    </Defs>
    <G clipPath="url(#map)">
      <Rect width={320} height={200} fill={Color.BLUE_LAVENDER} />
      <Path d="M-10 168C60 132 92 214 170 176S268 150 330 178V210H-10Z" fill={Color.BLUE_VISTA} />
      <Rect x={204} y={14} width={70} height={44} rx={6} fill={Color.GREEN_LAGOON} fillOpacity={0.5} />
      <Path
        d="M-10 96L330 66M76 -10L104 210M190 -10L214 210M-10 30L194 11M100 140L330 122"
        stroke={Color.WHITE}
        strokeWidth={10}
      />
    </G>
    <PhotoPin x={62} y={106} color={Color.BLUE_COOL} />
    <PhotoPin x={156} y={150} color={Color.YELLOW_EARTH} />
    <PhotoPin x={254} y={98} color={Color.RED_VISTA} />
  </Svg>
);
