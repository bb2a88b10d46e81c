import type { ColorValue } from 'shared/uiKit';
import type { MarkerFlags } from './types';

/** What a marker holds is drawn in its own colour until the pin itself takes one. */
export const getMarkerTintColor = (
  { isHovered, isSelected }: MarkerFlags,
  activeColor: ColorValue,
  defaultColor: ColorValue,
): ColorValue => (isHovered || isSelected ? activeColor : defaultColor);
