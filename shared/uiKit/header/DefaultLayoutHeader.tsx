/*
 * Draws a bar with its background, divider and room for the status bar, and fills it with a layout
 * or with the caller's children. Props it doesn't use itself go on to the layout.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from '../hooks';
import { Color, type ColorValue, resolveColor, Spacing, styleObject } from '../theme';
import { ComplexHeaderLayout, type ComplexHeaderLayoutProps, SimpleHeaderLayout } from './layouts';

type DefaultLayoutHeaderProps = ComplexHeaderLayoutProps & {
  /** Replaces the whole layout. */
  children?: ReactNode;
  id?: string;
  transparent?: boolean;
  /**
   * Wins over transparent, which only changes the default. That default reads transparent, so
   * transparent has to come first in the destructuring.
   */
  backgroundColor?: ColorValue;
  noDivider?: boolean;
  /** For a bar that isn't at the top of the screen. */
  disableSafeAreaBehavior?: boolean;
  noFixedHeight?: boolean;
};

/** The bar at the top of every screen and panel. */
export function DefaultLayoutHeader({
  children,
  id,
  transparent = false,
  backgroundColor = transparent ? undefined : Color.WHITE,
  noDivider = false,
  disableSafeAreaBehavior = false,
  noFixedHeight = false,
  ...layout
}: DefaultLayoutHeaderProps) {
  const { top } = useSafeAreaInsets();
  // The inset is padding of the outer view: the colour reaches up under the status bar, while the
  // bar's least height of 54 is counted without it.
  const surface = {
    backgroundColor: backgroundColor && resolveColor(backgroundColor),
    paddingTop: disableSafeAreaBehavior ? 0 : top,
  };
  // An empty headerTitle counts as none. Children replace either layout unless they are null or
  // undefined.
  const Layout = layout.header || layout.headerTitle ? ComplexHeaderLayout : SimpleHeaderLayout;
  return (
    <View style={[surface, !noDivider && styleObject.borderBottom]}>
      <View style={[styles.bar, noFixedHeight ? styles.growing : styles.fixed]} nativeID={id} testID={id}>
        {children ?? <Layout {...layout} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { width: '100%', flexDirection: 'row', alignItems: 'center', position: 'relative' },
  // Enlarged texts need more.
  fixed: { minHeight: 54, paddingVertical: Spacing.S4 },
  growing: { paddingTop: Spacing.S12 },
});
