import type { StyleProp, TextStyle } from 'react-native';
import { Color } from '../theme';

export type LinkTextProps = {
  children: string;
  style?: StyleProp<TextStyle>;
  onPress: () => void;
  onLongPress?: () => void;
};

export const pressedStyle = { backgroundColor: Color.BLUE_LAVENDER } as const;
