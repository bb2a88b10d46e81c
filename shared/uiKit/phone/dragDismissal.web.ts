import type { ScrollViewProps } from 'react-native';
import { keyboard } from './keyboard';

/**
 * Makes a scroll view take the keyboard away when somebody drags it. In a browser it would do so at every scroll, also
 * at one that comes of what is being written: the list has become shorter.
 */
export const dismissKeyboardOnDrag: ScrollViewProps = { keyboardDismissMode: 'none', onTouchMove: keyboard.hide };
