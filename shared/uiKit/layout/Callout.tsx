/*
 * Frames its children in a rounded box with a thin border, in the two colours given.
 */
import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { type ColorValue, Radius, resolveColor } from '../theme';

type CalloutProps = {
  backgroundColor: ColorValue;
  borderColor: ColorValue;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/**
 * The caller's `style` comes last and can override the frame. Its colours do not pass through
 * `resolveColor`, unlike the two colour props.
 */
export const Callout = ({ backgroundColor, borderColor, style, children }: CalloutProps) => (
  <View
    style={[
      {
        borderRadius: Radius.MEDIUM,
        borderWidth: 1,
        backgroundColor: resolveColor(backgroundColor),
        borderColor: resolveColor(borderColor),
      },
      style,
    ]}
  >
    {children}
  </View>
);
