type Marks = { isHovered?: boolean; isSelected?: boolean };

export const getMarkerTintColor = <Color>(
  { isHovered, isSelected }: Marks,
  activeColor: Color,
  defaultColor: Color,
): Color => (isHovered || isSelected ? activeColor : defaultColor);

type Size = { height: number; width: number };

/** Where the middle of a marker and its callout lie, so that the tip of its shape designates the place. */
export const getNativeMarkerOffsetFromSize = ({ height }: Size, offset = { left: 0, top: 0 }) => ({
  centerOffset: { x: -offset.left, y: -height / 2 - offset.top },
  calloutOffset: { x: 0, y: -10 },
});
