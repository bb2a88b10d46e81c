import { useImperativeHandle, useRef } from 'react';
import { TextInput, View } from 'react-native';
import { Text } from '../../text';
import { pickFromStyle } from '../../theme';
import type { FieldProps } from './contract';
import { buildFieldText, selectionColor } from './fieldText';
import { useSteadyCursor } from './useSteadyCursor';

export type { FieldHandle, FieldProps } from './contract';

/** Long enough for the phone to place the cursor where it was tapped. */
const CURSOR_DELAY = 50;

/** Both phones say so with each change, which the types don't know. */
type WithSelection = { selection?: { end: number } };

/** What every field of the kit is written in. With several lines it grows with its text. */
export function Field({ ref, style, boxStyle, onTapText, onLayout, children, ...props }: FieldProps) {
  const input = useRef<TextInput>(null);
  useImperativeHandle(ref, () => ({
    focus: () => input.current?.focus(),
    blur: () => input.current?.blur(),
    // Phones draw a new text after they have done what they are told, and the place may be in that text.
    setSelection: (start, end) => void setTimeout(() => input.current?.setSelection(start, end)),
  }));
  const selection = useRef({ start: 0, end: 0 });
  const reportTap = () =>
    setTimeout(() => {
      const { start, end } = selection.current;
      if (start === end) onTapText?.(start);
    }, CURSOR_DELAY);
  const noteTyped = useSteadyCursor(props.value, (index) => input.current?.setSelection(index, index));
  const textStyle = buildFieldText({ style, allowFontScaling: props.allowFontScaling });
  return (
    <View style={boxStyle} onLayout={onLayout}>
      <TextInput
        selectionColor={selectionColor}
        {...props}
        ref={input}
        style={[{ flexGrow: 1, flexShrink: 1, textAlignVertical: props.multiline ? 'top' : 'center' }, textStyle]}
        onPress={onTapText && reportTap}
        onChange={(event) => {
          const { text, selection } = event.nativeEvent as typeof event.nativeEvent & WithSelection;
          noteTyped(text, selection?.end ?? text.length);
          props.onChange?.(event);
        }}
        onSelectionChange={(event) => {
          selection.current = event.nativeEvent.selection;
          props.onSelectionChange?.(event);
        }}
      >
        {children !== undefined && (
          <Text style={pickFromStyle(textStyle, ['fontFamily', 'fontSize', 'lineHeight', 'color'])}>{children}</Text>
        )}
      </TextInput>
    </View>
  );
}
