/*
 * Hands all props on to `TextInput` with a lower box and tighter padding. The caller's styles come
 * last in each list, so they win over the compact ones.
 */
import { StyleSheet } from 'react-native';
import { PixelSize, Spacing } from '../theme';
import { TextInput, type TextInputProps } from './TextInput';

/** A text field for where there is little room. */
export const CompactTextInput = ({ containerStyle, inputStyle, ...props }: TextInputProps) => (
  <TextInput
    {...props}
    containerStyle={[styles.compactBox, containerStyle]}
    inputStyle={[styles.compactText, inputStyle]}
  />
);

const styles = StyleSheet.create({
  compactBox: { minHeight: PixelSize.S32 },
  compactText: { paddingVertical: Spacing.S4, paddingHorizontal: Spacing.S8 },
});
