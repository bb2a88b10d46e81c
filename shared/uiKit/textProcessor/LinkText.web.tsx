import { StyleSheet, type ViewStyle } from 'react-native';
import { Pressable } from '../pressable';
import { Text } from '../text';
import { type LinkTextProps, pressedStyle } from './contract';

const styles = StyleSheet.create({ inline: { display: 'inline' as ViewStyle['display'] } });

/** Browsers tell a text of clicks only: holding it down is known to pressable elements. */
export const LinkText = ({ children, style, onPress, onLongPress }: LinkTextProps) => (
  <Pressable
    accessibilityRole="link"
    style={({ pressed }) => [styles.inline, pressed && pressedStyle]}
    onPress={onPress}
    onLongPress={onLongPress}
  >
    <Text style={style}>{children}</Text>
  </Pressable>
);
