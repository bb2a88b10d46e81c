/*
 * Gives the links in a text their common props and the quarter-opaque blue behind a pressed one.
 */
import type { StyleProp, TextStyle } from 'react-native';
import { alphaHex, Color } from '../theme';

export type LinkTextProps = {
  children: string;
  style?: StyleProp<TextStyle>;
  onPress: () => void;
  onLongPress?: () => void;
};

export const pressedStyle = { backgroundColor: alphaHex(Color.BLUE_ZELFOR, 0.25) } as const;
