/*
 * Draws a field in its box, with an optional line of help below it. The caller's props reach Field
 * after the default placeholder colour, which they may replace, but before those for autocomplete,
 * editing and focus, which win over them. Focus is tracked here just to choose the border's
 * colour.
 */
import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewProps, type ViewStyle } from 'react-native';
import { ColorStyle, PixelSize, Radius, Spacing } from '../theme';
import { DISABLE_AUTOCOMPLETE_PROPS } from './autocomplete';
import { Field, type FieldProps } from './field/Field';
import { type FieldStatus, getFieldColors } from './fieldColors';
import { HelperText } from './HelperText';

/**
 * `style` and `boxStyle` are left out because both are built here: `inputStyle` and
 * `containerStyle` come last in them, and so override the defaults.
 */
export type TextInputProps = Omit<FieldProps, 'style' | 'boxStyle'> & {
  /**
   * Wins over `editable`: with both set to true the field still can't be written in.
   */
  disabled?: boolean;
  disableAutocomplete?: boolean;
  status?: FieldStatus;
  helperText?: string;
  /** Keeps the room for a helper text while there is none. */
  withHelperTextPadding?: boolean;
  inputStyle?: StyleProp<TextStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  /** For what is around a field of several lines, which grows with its text. */
  autoSizeWrapperProps?: ViewProps;
};

/** A plain text field. */
export function TextInput({
  disabled = false,
  editable = !disabled,
  disableAutocomplete = false,
  status,
  helperText,
  withHelperTextPadding = false,
  inputStyle,
  containerStyle,
  autoSizeWrapperProps,
  ...props
}: TextInputProps) {
  const [isFocused, setFocused] = useState(false);
  // Focus covers the status: an erroneous field has the CTA border while it is written in, though
  // its helper text still gets the status.
  const borderColor = isFocused ? ColorStyle.ACTION_CTA : getFieldColors(status).border;
  return (
    <View {...autoSizeWrapperProps}>
      <Field
        placeholderTextColor={ColorStyle.FONT_LOW_EMPHASIS}
        {...props}
        {...(disableAutocomplete && DISABLE_AUTOCOMPLETE_PROPS)}
        editable={editable && !disabled}
        aria-disabled={disabled}
        onFocus={(event) => {
          // Takes the place of the caller's handler from the spread props, so that one has to be
          // called by hand.
          setFocused(true);
          props.onFocus?.(event);
        }}
        onBlur={(event) => {
          setFocused(false);
          props.onBlur?.(event);
        }}
        boxStyle={[styles.box, { borderColor }, containerStyle]}
        style={[styles.text, disabled && styles.disabled, inputStyle]}
      />
      {(helperText || withHelperTextPadding) && <HelperText status={status}>{helperText}</HelperText>}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    minHeight: PixelSize.S48,
    borderWidth: 1,
    borderRadius: Radius.SMALL,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  text: { paddingVertical: Spacing.S12, paddingHorizontal: Spacing.S16 },
  disabled: { color: ColorStyle.FONT_LOW_EMPHASIS },
});
