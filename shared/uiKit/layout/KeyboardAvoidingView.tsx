import { type KeyboardAvoidingViewProps, KeyboardAvoidingView as NativeKeyboardAvoidingView } from 'react-native';

/** Keeps its content above the keyboard. The offset is the height of what stands above it on the screen. */
export const KeyboardAvoidingView = (props: KeyboardAvoidingViewProps) => (
  <NativeKeyboardAvoidingView behavior="padding" {...props} />
);
