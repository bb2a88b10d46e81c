import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { type Transform, useTransform } from './transform';

/** Whatever is in it lies relative to the element's place. */
export const ElementGroup = ({ transform, children }: { transform: Transform; children: ReactNode }) => (
  <Animated.View style={[StyleSheet.absoluteFill, useTransform(transform)]}>{children}</Animated.View>
);
