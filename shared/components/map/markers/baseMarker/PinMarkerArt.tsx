/*
 * Draws the pin as a filled body and an outline, both stretched to the parent's size.
 */
import { Path, Svg } from 'react-native-svg';
import type { BaseMarkerColors } from './constants';

const BODY =
  'M0 18A18 18 0 0 1 36 18C36 27.293 21.221 45.263 19.535 47.282A2 2 0 0 1 16.465 47.282C14.779 45.263 0 27.293 0 18Z';
/**
 * Runs half a unit inside BODY, so that the stroke, one unit wide, ends at its edge.
 */
const STROKE =
  'M.5 18A17.5 17.5 0 0 1 35.5 18C35.5 27.08 20.837 44.943 19.151 46.962A1.5 1.5 0 0 1 16.849 46.962C15.163 44.943 .5 27.08 .5 18Z';

export const PinMarkerArt = ({ bodyColor, strokeColor }: BaseMarkerColors) => (
  <Svg viewBox="0 0 36 48" width="100%" height="100%">
    <Path d={BODY} fill={bodyColor} />
    <Path d={STROKE} fill="none" stroke={strokeColor} />
  </Svg>
);
