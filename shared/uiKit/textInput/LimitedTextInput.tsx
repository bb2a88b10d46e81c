import { Text } from '../text';
import { TextInput, type TextInputProps } from './TextInput';

type LimitedTextInputProps = Omit<TextInputProps, 'maxLength'> & {
  /** The most characters that are kept. As everywhere, most emojis count as two. */
  maxLength?: number;
  /** Above this length a counter shows how near the limit is. */
  maxLengthLabelThreshold?: number;
};

/** The text's first characters. An emoji on the border goes as a whole: half of one is no text. */
export const cutText = (text: string, maxLength = Number.POSITIVE_INFINITY): string =>
  text.length <= maxLength ? text : text.slice(0, maxLength).replace(/[\ud800-\udbff]$/, '');

export const LimitedTextInput = ({
  maxLength,
  maxLengthLabelThreshold = Number.POSITIVE_INFINITY,
  onChangeText,
  ...props
}: LimitedTextInputProps) => (
  <>
    {/* The phone itself leaves out what is too much where it's written. Words that are being composed may pass it. */}
    <TextInput {...props} maxLength={maxLength} onChangeText={(text) => onChangeText?.(cutText(text, maxLength))} />
    {props.value && props.value.length > maxLengthLabelThreshold && (
      <Text color="FONT_LOW_EMPHASIS">{`${props.value.length}/${maxLength}`}</Text>
    )}
  </>
);
