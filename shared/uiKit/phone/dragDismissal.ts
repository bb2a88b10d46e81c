import type { ScrollViewProps } from 'react-native';

/** Makes a scroll view take the keyboard away when somebody drags it. */
export const dismissKeyboardOnDrag: ScrollViewProps = { keyboardDismissMode: 'on-drag' };
