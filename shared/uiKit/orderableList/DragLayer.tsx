/*
 * Draws a copy of the held row in a portal, outside its list's own view tree. The row starts at
 * the point where it was picked up and follows the shared travel value.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { Portal } from '../portal';
import { ColorStyle } from '../theme';
import type { Travel } from './useRowDrag';

type DragLayerProps = {
  /** Where the row was picked up, in the window. */
  origin: { readonly x: number; readonly y: number };
  width: number;
  travel: Travel;
  children: ReactNode;
};

/** Carries the held row over everything else. */
export function DragLayer({ origin, width, travel, children }: DragLayerProps) {
  // Travel is added to the origin, not put in its place: a row picked up at top 300 with a travel
  // of 40 appears at 340. Reading the shared value here moves the row without drawing its children
  // again.
  const style = useAnimatedStyle(() => ({
    transform: [{ translateX: travel.get().x }, { translateY: travel.get().y }],
  }));
  return (
    <Portal>
      <View style={styles.layer}>
        <Animated.View style={[styles.row, { left: origin.x, top: origin.y, width }, style]}>{children}</Animated.View>
      </View>
    </Portal>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, zIndex: 1600, pointerEvents: 'none' },
  row: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: ColorStyle.BACKGROUND_LIGHT,
    boxShadow: '0px 4px 14px rgba(0, 0, 0, 0.25)',
  },
});
