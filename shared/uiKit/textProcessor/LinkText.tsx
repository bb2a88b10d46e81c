import { useState } from 'react';
import { Text } from '../text';
import { type LinkTextProps, pressedStyle } from './contract';

/** A part of a text that can be pressed. It breaks into lines as the text does. */
export function LinkText({ children, style, onPress, onLongPress }: LinkTextProps) {
  const [isPressed, setPressed] = useState(false);
  return (
    <Text
      accessibilityRole="link"
      style={[style, isPressed && pressedStyle]}
      onPress={onPress}
      onLongPress={onLongPress}
      onPressIn={() => setPressed(true)}
      onPressOut={() => setPressed(false)}
      suppressHighlighting
    >
      {children}
    </Text>
  );
}
