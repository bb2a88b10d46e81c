import { useMemo, useRef, useState } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { useCombinedRefs } from '../hooks';
import { Text, type TextProps } from '../text';
import { findPieces, type TextMatch } from '../textProcessor/findPieces';
import type { FieldHandle } from './field/Field';
import { TextInput, type TextInputProps } from './TextInput';

export type TextMatcher = {
  /** With the global flag. */
  pattern: RegExp;
  style?: StyleProp<TextStyle>;
  /** For the text element of what was found. */
  overrideTextProps?: Partial<TextProps>;
  onPress?: (match: TextMatch) => void;
};

type TextInputWithMatchersProps = Omit<TextInputProps, 'children' | 'onTapText'> & { matchers: readonly TextMatcher[] };

const joinLines = (text: string) => text.replace(/\s*\n\s*/g, ' ');

/** A field that shows parts of its text in their own look and lets them be pressed, such as web addresses. */
export function TextInputWithMatchers({
  matchers,
  multiline = false,
  value,
  defaultValue = '',
  onChangeText,
  ref,
  ...props
}: TextInputWithMatchersProps) {
  const [ownText, setOwnText] = useState(defaultValue);
  const text = value ?? ownText;
  const pieces = useMemo(() => findPieces(text, matchers), [text, matchers]);
  const field = useRef<FieldHandle>(null);
  const combinedRef = useCombinedRefs(field, ref);

  function pressAt(index: number): void {
    const found = pieces.find(({ start, text: { length } }) => start < index && index < start + length)?.found;
    if (!found?.by.onPress) return;
    // It was pressed, not chosen to be written in.
    field.current?.blur();
    found.by.onPress(found.match);
  }

  return (
    <TextInput
      {...props}
      ref={combinedRef}
      // A text that is meant to be short wraps all the same, so that it can be read to its end.
      multiline
      {...(!multiline && { submitBehavior: 'blurAndSubmit', blurOnSubmit: true })}
      onSubmitEditing={(event) => props.onSubmitEditing?.(event)}
      onChangeText={(changed) => {
        const next = multiline ? changed : joinLines(changed);
        setOwnText(next);
        onChangeText?.(next);
      }}
      onTapText={pressAt}
    >
      {pieces.map(({ text: part, start, found }) => (
        <Text
          key={start}
          style={found?.by.style}
          onPress={found?.by.onPress && (() => found.by.onPress?.(found.match))}
          {...(found && { pointerEvents: 'auto', ...found.by.overrideTextProps })}
        >
          {part}
        </Text>
      ))}
    </TextInput>
  );
}
