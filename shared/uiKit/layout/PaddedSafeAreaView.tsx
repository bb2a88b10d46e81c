import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from '../hooks';

type PaddedSafeAreaViewProps = { children?: ReactNode; bottomPadding?: number; style?: StyleProp<ViewStyle> };

/** Keeps clear of the status bar, and of the bottom edge by no more than `bottomPadding`. */
export function PaddedSafeAreaView({
  children,
  bottomPadding = Number.POSITIVE_INFINITY,
  style,
}: PaddedSafeAreaViewProps) {
  const { top, bottom } = useSafeAreaInsets();
  return <View style={[style, { paddingTop: top, paddingBottom: Math.min(bottom, bottomPadding) }]}>{children}</View>;
}
