/*
 * Draws an icon with the margin that places it in a pin's head. The flags are gathered from the
 * remaining props and choose between tintColor and defaultColor.
 */
import { type ColorValue, Icon, type IconProps } from 'shared/uiKit';
import { getMarkerTintColor } from '../getMarkerTintColor';
import type { MarkerFlags } from '../types';

type SimpleMarkerContentProps = MarkerFlags & {
  icon: IconProps['name'];
  tintColor?: ColorValue;
  defaultColor?: ColorValue;
};

/** An icon in the head of a pin. */
export const SimpleMarkerContent = ({
  icon,
  tintColor = 'WHITE',
  defaultColor = 'FONT_LOW_EMPHASIS',
  ...flags
}: SimpleMarkerContentProps) => (
  <Icon name={icon} size="MEDIUM" color={getMarkerTintColor(flags, tintColor, defaultColor)} style={{ margin: 6 }} />
);
