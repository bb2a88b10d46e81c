/*
 * Draws a photo marker's frame, a square with a small point below it, as a filled body and an
 * outline of markerSize.
 */
import { Path, Svg } from 'react-native-svg';
import { markerSize } from './constants';

const BODY =
  'M2 0H76A2 2 0 0 1 78 2V76A2 2 0 0 1 76 78H45.076L40.061 84.949C39.531 85.684 38.419 85.684 37.889 84.949L32.874 78H2A2 2 0 0 1 0 76V2A2 2 0 0 1 2 0Z';
/**
 * Lies half a unit inside BODY, so the stroke, one unit wide, stays within the viewBox.
 */
const STROKE =
  'M2 .5H76A1.5 1.5 0 0 1 77.5 2V76A1.5 1.5 0 0 1 76 77.5H44.82L39.656 84.656C39.325 85.115 38.625 85.115 38.294 84.656L33.13 77.5H2A1.5 1.5 0 0 1 .5 76V2A1.5 1.5 0 0 1 2 .5Z';

type MediaMarkerArtProps = { bodyColor: string; strokeColor: string };

export const MediaMarkerArt = ({ bodyColor, strokeColor }: MediaMarkerArtProps) => (
  <Svg viewBox="0 0 78 86" fill="none" {...markerSize}>
    <Path d={BODY} fill={bodyColor} />
    <Path d={STROKE} stroke={strokeColor} />
  </Svg>
);
