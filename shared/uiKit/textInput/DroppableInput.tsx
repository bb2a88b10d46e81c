import type { ComponentType } from 'react';
import { TextInput, type TextInputProps } from './TextInput';
import { TextInputWithAutoSize } from './TextInputWithAutoSize';
import { TextInputWithMatchers } from './TextInputWithMatchers';

/** Lets the phone propose words while one writes. */
const TextInputWithSuggestion = (props: TextInputProps) => <TextInput autoCorrect spellCheck {...props} />;

/** What a `DroppableInput` may be written in. */
export const BaseTextInputComponent = { TextInputWithSuggestion, TextInputWithAutoSize, TextInputWithMatchers };

type DroppableInputProps<Extra> = Pick<
  TextInputProps,
  | 'nativeID'
  | 'accessibilityLabel'
  | 'multiline'
  | 'disabled'
  | 'value'
  | 'placeholder'
  | 'autoFocus'
  | 'disableAutocomplete'
  | 'containerStyle'
  | 'returnKeyType'
  | 'returnKeyLabel'
  | 'onChangeText'
  | 'onBlur'
> & {
  TextInputComponent: ComponentType<TextInputProps & Extra>;
  extraTextInputProps?: Extra & Partial<TextInputProps>;
  /** For what is said while something is dragged over the field, which a phone doesn't know. */
  translate?: (key: string) => string;
};

export function DroppableInput<Extra>({
  TextInputComponent,
  extraTextInputProps,
  translate: _,
  ...props
}: DroppableInputProps<Extra>) {
  return <TextInputComponent {...(props as TextInputProps & Extra)} {...extraTextInputProps} />;
}
