import type { ReactNode, Ref } from 'react';
import type { TextInputProps as NativeTextInputProps, StyleProp, TextStyle, ViewStyle } from 'react-native';

export type FieldHandle = {
  focus(): void;
  blur(): void;
  setSelection(start: number, end: number): void;
};

export type FieldProps = Omit<NativeTextInputProps, 'style' | 'children' | 'onPress' | 'id'> & {
  ref?: Ref<FieldHandle>;
  /** Of the text, with the room around it. */
  style?: StyleProp<TextStyle>;
  /** Of the box that a field of several lines fills and, where its height is limited, scrolls in. */
  boxStyle?: StyleProp<ViewStyle>;
  /** The text as spans with their own looks, in place of `value`. For fields of several lines. */
  children?: ReactNode;
  /** Called with the place of a tap in the text, where a phone doesn't let its spans be pressed. */
  onTapText?: (index: number) => void;
};
