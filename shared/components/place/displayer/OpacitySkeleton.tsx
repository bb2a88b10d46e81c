/*
 * Fades its children out and in without end, by an animation declared as style.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';

/**
 * Alternating runs the fade backwards every second time, so one full pulse takes 2000 ms and has
 * no jump.
 */
const pulse = {
  animationName: { from: { opacity: 1 }, to: { opacity: 0.2 } },
  animationDuration: 1000,
  animationTimingFunction: 'ease',
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
} as const;

/** Lets what stands for something that is still loading come and go. */
export const OpacitySkeleton = ({ grow = false, children }: { grow?: boolean; children?: ReactNode }) => (
  <Animated.View style={[grow && styles.growing, pulse]}>{children}</Animated.View>
);

const styles = StyleSheet.create({ growing: { flexGrow: 1 } });
