export { animationDurations } from './animationDurations';
export { alphaHex, opacify } from './colorOperations';
export { Color, type ColorName, ColorStyle, type ColorValue, rainbowColors, resolveColor } from './colors';
export {
  FontSize,
  getSpacingFromSizeValue,
  IconSize,
  PixelSize,
  Radius,
  Spacing,
  type SpacingValue,
} from './sizes';
export {
  debugBorder,
  ensureValidStyleSheet,
  omitFromStyle,
  pickFromStyle,
  styleObject,
  webHighlightOnFocus,
  webOnlyStyle,
  withFocusableAttribute,
  withFocusableAttributeWeb,
} from './styles';
export { ZColors } from './zColors';
