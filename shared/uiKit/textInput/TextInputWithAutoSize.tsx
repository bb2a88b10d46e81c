import { StyleSheet } from 'react-native';
import { TextInput, type TextInputProps } from './TextInput';

/** A bare input that grows with its text, up to the height that its container allows. */
export const TextInputWithAutoSize = ({ containerStyle, inputStyle, ...props }: TextInputProps) => (
  <TextInput
    multiline
    {...props}
    containerStyle={[styles.bare, containerStyle]}
    inputStyle={[styles.withoutPadding, inputStyle]}
  />
);

const styles = StyleSheet.create({
  bare: { minHeight: 0, borderWidth: 0, backgroundColor: 'transparent' },
  withoutPadding: { paddingVertical: 0, paddingHorizontal: 0 },
});
