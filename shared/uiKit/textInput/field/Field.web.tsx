import { type RefObject, useEffect, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { StyleSheet, TextInput, type TextStyle, View, type ViewStyle } from 'react-native';
import { keyboard } from '../../phone/keyboard';
import { Spacing } from '../../theme';
import type { FieldProps } from './contract';
import { buildFieldText, selectionColor } from './fieldText';
import { type FieldElement, GrowingInput } from './GrowingInput';
import { useSteadyCursor } from './useSteadyCursor';

export type { FieldHandle, FieldProps } from './contract';

/** What every field of the kit is written in. With several lines it grows with its text. */
export function Field(given: FieldProps) {
  const { ref, boxStyle, style, onLayout, onTapText: _, onChange, selectTextOnFocus = false, ...props } = given;
  const element = useRef<FieldElement>(null);
  useImperativeHandle(ref, () => ({
    focus: () => element.current?.focus(),
    blur: () => element.current?.blur(),
    setSelection: (start, end) => element.current?.setSelectionRange(start, end),
  }));
  useStayInSight(element);
  useSelectionByTap(element, selectTextOnFocus);
  const mailKeyboard = useMailKeyboard(element, props);
  const noteTyped = useSteadyCursor(props.value, (index) => element.current?.setSelectionRange(index, index));
  const selection = useSteadySelection(element);
  const change: FieldProps['onChange'] = (event) => {
    const { text } = event.nativeEvent;
    selection.release();
    noteTyped(text, element.current?.selectionEnd ?? text.length);
    onChange?.(event);
  };
  const textStyle = buildFieldText({ style, allowFontScaling: props.allowFontScaling });
  const inputStyle = [styles.input, textStyle];
  return (
    <View style={[boxStyle, props.multiline && styles.scrolling]} onLayout={onLayout}>
      {props.multiline ? (
        <GrowingInput {...props} onChange={change} element={element} style={inputStyle} textStyle={textStyle} />
      ) : (
        <TextInput
          {...props}
          {...mailKeyboard}
          onChange={change}
          onFocus={(event) => {
            selection.hold();
            props.onFocus?.(event);
          }}
          // The browser's field only knows the older name of it.
          blurOnSubmit={props.submitBehavior !== 'submit'}
          ref={element as unknown as RefObject<TextInput>}
          style={[inputStyle, styles.singleLine]}
        />
      )}
    </View>
  );
}

/**
 * Whoever comes by the Tab key finds all of the text selected, and types over it. Some owners write it in another way just
 * then, as of a field for money: without this, the new amount would join the old one.
 */
function useSteadySelection(element: RefObject<FieldElement | null>) {
  const isAllSelected = useRef(false);
  useLayoutEffect(() => {
    if (isAllSelected.current) element.current?.select();
  });
  /** At the latest when something is typed: selected again, it would give way to the next letter. */
  const release = () => {
    isAllSelected.current = false;
  };
  return {
    release,
    hold() {
      const { selectionStart, selectionEnd, value = '' } = element.current ?? {};
      isAllSelected.current = value !== '' && selectionStart === 0 && selectionEnd === value.length;
      // The owner's new text comes with the focus.
      setTimeout(release);
    },
  };
}

/** The browser's own field does it a moment after the focus, and selects what a fast hand has typed by then. */
function useSelectionByTap(element: RefObject<FieldElement | null>, isWanted: boolean): void {
  useEffect(() => {
    const field = element.current;
    if (!field || !isWanted) return;
    let hadCursor = false;
    const press = () => {
      hadCursor = document.activeElement === field;
    };
    const select = () => {
      if (!hadCursor) field.select();
    };
    field.addEventListener('mousedown', press);
    field.addEventListener('click', select);
    return () => {
      field.removeEventListener('mousedown', press);
      field.removeEventListener('click', select);
    };
  }, [element, isWanted]);
}

/** In a field for mail addresses browsers don't tell where the cursor is. So it's a plain one that gets their keyboard. */
function useMailKeyboard(element: RefObject<FieldElement | null>, { inputMode, keyboardType }: FieldProps) {
  const isForMail = inputMode === 'email' || keyboardType === 'email-address';
  useLayoutEffect(() => {
    if (isForMail && element.current) element.current.inputMode = 'email';
  }, [element, isForMail]);
  return isForMail && ({ inputMode: undefined, keyboardType: undefined } as const);
}

/** The keyboard comes after the focus and takes away a part of the page, perhaps the one with the field. */
function useStayInSight(element: RefObject<FieldElement | null>): void {
  useEffect(
    () =>
      keyboard.subscribe(() => {
        if (document.activeElement === element.current) element.current?.scrollIntoView({ block: 'nearest' });
      }),
    [element],
  );
}

const styles = StyleSheet.create({
  input: { flexGrow: 1, width: '100%', outlineStyle: 'none', caretColor: selectionColor } as unknown as TextStyle,
  // Shows that a placeholder goes on.
  singleLine: { textOverflow: 'ellipsis' } as unknown as TextStyle,
  // A little more than the cursor's line comes into sight: the room around the text belongs to it.
  scrolling: { overflowY: 'auto', scrollPaddingBlock: Spacing.S12 } as unknown as ViewStyle,
});
