/*
 * Draws a spinning indicator in the middle of a box, which can also lie over its parent and dim
 * it. Touches pass through to what is below.
 */
import { memo } from 'react';
import { ActivityIndicator, type ActivityIndicatorProps, StyleSheet, View } from 'react-native';
import { Color, type ColorValue, resolveColor } from '../theme';

export type PreloaderProps = Omit<ActivityIndicatorProps, 'color'> & {
  color?: ColorValue;
  backgroundColor?: ColorValue;
  /** Covers the whole parent. */
  absoluteFill?: boolean;
  /** Doesn't dim what it covers. */
  transparent?: boolean;
};

const styles = StyleSheet.create({ area: { zIndex: 1, justifyContent: 'center', pointerEvents: 'none' } });

/**
 * The default of backgroundColor reads absoluteFill and transparent, so both must come before it
 * in this list. A backgroundColor that is given wins over transparent.
 */
export const Preloader = memo(function Preloader({
  size = 'large',
  color = 'ACTION_CTA',
  absoluteFill = false,
  transparent = false,
  backgroundColor = absoluteFill && !transparent ? 'rgba(0, 0, 0, 0.5)' : Color.TRANSPARENT,
  style,
  ...props
}: PreloaderProps) {
  const fill = absoluteFill && StyleSheet.absoluteFill;
  return (
    <View style={[styles.area, fill, { backgroundColor: resolveColor(backgroundColor) }]}>
      <ActivityIndicator size={size} color={resolveColor(color)} style={[fill, style]} {...props} />
    </View>
  );
});
