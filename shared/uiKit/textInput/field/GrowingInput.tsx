import { Children, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, TextInput, type TextStyle, View } from 'react-native';
import { useRender } from '../../hooks';
import { Text } from '../../text';
import type { FieldProps } from './contract';

export type FieldElement = HTMLInputElement | HTMLTextAreaElement;

type GrowingInputProps = Omit<FieldProps, 'ref' | 'boxStyle'> & {
  element: RefObject<FieldElement | null>;
  textStyle: TextStyle;
  style: StyleProp<TextStyle>;
};

/**
 * A browser's field neither grows nor shows spans. So its text is drawn once more beside it: that gives the height, and
 * spans show in place of the field's own letters. Both lie in one box and scroll as one.
 */
export function GrowingInput({ element, style, textStyle, children, onChange, ...props }: GrowingInputProps) {
  const drawn = useRef<HTMLElement>(null);
  const end = useRef<View>(null);
  const [ownText, setOwnText] = useState(props.defaultValue ?? '');
  const render = useRender();
  const hasSpans = children !== undefined;

  // Spans may be of any component: what they say is read from the page.
  useLayoutEffect(() => {
    const field = element.current;
    const text = drawn.current?.textContent ?? '';
    if (!hasSpans || !field || field.value === text) return;
    const { selectionStart, selectionEnd, value } = field;
    field.value = text;
    // Whoever stands at the end writes on there, also behind what has come from another tab.
    if (selectionStart === value.length) field.setSelectionRange(text.length, text.length);
    else field.setSelectionRange(selectionStart, selectionEnd);
  });

  // The browser looks for the cursor before the field has grown: what is pasted would end below its edge.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each change of the text
  useLayoutEffect(() => {
    const field = element.current;
    if (!field || document.activeElement !== field || field.selectionEnd !== field.value.length) return;
    (end.current as unknown as HTMLElement).scrollIntoView({ block: 'nearest' });
  }, [ownText]);

  return (
    <View style={styles.content}>
      <TextInput
        {...props}
        ref={element as unknown as RefObject<TextInput>}
        style={[style, styles.filling, hasSpans && styles.behindSpans]}
        onChange={(event) => {
          setOwnText(event.nativeEvent.text);
          // An owner that refuses the change gets its own text back.
          render();
          onChange?.(event);
        }}
      />
      <Text
        aria-hidden
        allowFontScaling={props.allowFontScaling}
        style={[textStyle, styles.drawn, !hasSpans && styles.measured]}
      >
        <Text ref={drawn as unknown as RefObject<never>}>
          {hasSpans ? children : (props.value ?? ownText) || props.placeholder}
        </Text>
        {/* It isn't part of what the spans say, but needs as many lines. */}
        {hasSpans && Children.count(children) === 0 && <Text style={styles.measured}>{props.placeholder}</Text>}
        {/* Gives a line of its own to a line break at the end. */}
        {'\u200b'}
      </Text>
      <View ref={end} style={styles.end} />
    </View>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, flexShrink: 0 },
  filling: { ...StyleSheet.absoluteFill, height: '100%', overflow: 'hidden' },
  behindSpans: { color: 'transparent' },
  drawn: { pointerEvents: 'none', unicodeBidi: 'plaintext', overflowWrap: 'break-word' } as unknown as TextStyle,
  end: { position: 'absolute', bottom: 0, width: 1, height: 1 },
  measured: { visibility: 'hidden' } as unknown as TextStyle,
});
