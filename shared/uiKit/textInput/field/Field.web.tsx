import {
  type ReactNode,
  type RefObject,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { StyleSheet, Text, TextInput, type TextStyle, View, type ViewStyle } from 'react-native';
import { useRender } from '../../hooks';
import { keyboard } from '../../phone/keyboard';
import { Spacing } from '../../theme';
import type { FieldProps } from './contract';
import { buildFieldText, selectionColor } from './fieldText';

export type { FieldHandle, FieldProps } from './contract';

type FieldElement = HTMLInputElement | HTMLTextAreaElement;

/** What every field of the kit is written in. With several lines it grows with its text. */
export function Field({ ref, boxStyle, style, onLayout, onTapText: _, ...props }: FieldProps) {
  const element = useRef<FieldElement>(null);
  useImperativeHandle(ref, () => ({
    focus: () => element.current?.focus(),
    blur: () => element.current?.blur(),
    setSelection: (start, end) => element.current?.setSelectionRange(start, end),
  }));
  useStayInSight(element);
  const textStyle = buildFieldText({ style, allowFontScaling: props.allowFontScaling });
  const input = {
    ...props,
    ref: element as unknown as RefObject<TextInput>,
    style: [styles.input, textStyle],
  };
  return (
    <View style={[boxStyle, props.multiline && styles.scrolling]} onLayout={onLayout}>
      {props.multiline ? <GrowingInput {...input} element={element} textStyle={textStyle} /> : <TextInput {...input} />}
    </View>
  );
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

type GrowingInputProps = Omit<FieldProps, 'ref' | 'style'> & {
  ref: RefObject<TextInput>;
  element: RefObject<FieldElement | null>;
  style: unknown;
  textStyle: TextStyle;
};

/**
 * A browser's field neither grows nor shows spans. So its text is drawn once more beside it: that gives the height, and
 * spans show in place of the field's own letters. Both lie in one box and scroll as one.
 */
function GrowingInput({ element, textStyle, children, onChange, ...props }: GrowingInputProps) {
  const content = useRef<HTMLElement>(null);
  const [ownText, setOwnText] = useState(props.defaultValue ?? '');
  const render = useRender();
  const hasSpans = children !== undefined;
  // Spans may come from anywhere in the tree: what they say is read from the page.
  useLayoutEffect(() => {
    const text = content.current?.textContent ?? '';
    if (hasSpans && element.current && element.current.value !== text) element.current.value = text;
  });
  const text: ReactNode = hasSpans ? children : (props.value ?? ownText) || props.placeholder;
  return (
    <View style={styles.growing}>
      <TextInput
        {...(props as object)}
        style={[props.style as TextStyle, styles.filling, hasSpans && styles.behindSpans]}
        onChange={(event) => {
          setOwnText(event.nativeEvent.text);
          // An owner that refuses the change gets its own text back.
          render();
          onChange?.(event);
        }}
      />
      <Text aria-hidden style={[textStyle, styles.drawn, !hasSpans && styles.measured]}>
        <Text ref={content as unknown as RefObject<Text>}>{text}</Text>
        {'\u200b'}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  input: { flexGrow: 1, outlineStyle: 'none', caretColor: selectionColor, width: '100%' } as unknown as TextStyle,
  scrolling: { overflowY: 'auto', scrollPaddingBlock: Spacing.S12 } as unknown as ViewStyle,
  growing: { flexGrow: 1, flexShrink: 0 },
  filling: { ...StyleSheet.absoluteFill, height: '100%', overflow: 'hidden' },
  behindSpans: { color: 'transparent' },
  drawn: { pointerEvents: 'none', unicodeBidi: 'plaintext', overflowWrap: 'break-word' } as unknown as TextStyle,
  measured: { visibility: 'hidden' } as unknown as TextStyle,
});
