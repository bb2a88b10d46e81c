import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Field, type FieldProps } from '../textInput';
import { ColorStyle } from '../theme';

/** No field grows higher: from there on its text scrolls. */
export const TEXT_INPUT_MAX_HEIGHT = 130;

export type ZTextInputProps = Omit<FieldProps, 'boxStyle'> & {
  wrapperStyle?: StyleProp<ViewStyle>;
  textLineHeight?: number;
  maxHeight?: number;
};

/** What a labelled field is written in. */
export const ZTextInput = ({
  wrapperStyle,
  textLineHeight,
  maxHeight = TEXT_INPUT_MAX_HEIGHT,
  style,
  ...props
}: ZTextInputProps) => (
  <Field
    {...props}
    boxStyle={[props.multiline && { maxHeight }, wrapperStyle]}
    style={[styles.textInput, { lineHeight: textLineHeight }, style]}
  />
);

const styles = StyleSheet.create({
  textInput: { padding: 0, paddingTop: 0, color: ColorStyle.FONT_HIGH_EMPHASIS },
});
