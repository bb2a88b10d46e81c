import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { type LayoutChangeEvent, StyleSheet } from 'react-native';
import { useKeyboardAwareScrollViewContext } from 'shared/components/keyboardAwareScrollView';
import { DroppableInput, TextInputWithMatchers } from 'shared/uiKit';
import { useInputDefaultValueBehavior } from 'shared/uiKit/hooks';
import { EMPTY_LOCKED_RECORD_PLACEHOLDER } from '../helpers';
import type { ModularEditorProps } from '../types';
import { useUrlMatcherForTextInput } from './urlMatcher';
import { useWrittenField } from './useWrittenField';

type TextEditorProps = {
  editor: Pick<ModularEditorProps['editor'], 'label' | 'disabled' | 'sectionLockInfo'> & {
    value?: string | null;
    setValue?: (text: string) => void;
  };
  column: { key: string };
  testID: string;
};

/** What both kinds of texts have in common. */
function useTextEditor({ editor, column, testID }: TextEditorProps, startsFocused = false) {
  const { t } = useTranslation();
  const { label, value, setValue, sectionLockInfo } = editor;
  const stored = value ?? '';
  const [text, setText, { autoFocus, onBlur: endEditing }] = useInputDefaultValueBehavior(stored, startsFocused);
  const { isWritable, noteTyped, onBlur } = useWrittenField({ editor, endEditing, write: () => setValue?.(text) });
  const matchers = useUrlMatcherForTextInput();
  return {
    matchers,
    props: {
      TextInputComponent: TextInputWithMatchers,
      accessibilityLabel: label,
      nativeID: `${testID}-${column.key}`,
      disabled: !isWritable,
      disableAutocomplete: true,
      autoFocus,
      value: isWritable ? text : stored,
      placeholder: sectionLockInfo.isLocked ? EMPTY_LOCKED_RECORD_PLACEHOLDER : t('modularity.answer'),
      translate: t,
      onBlur,
      onChangeText(next: string) {
        noteTyped();
        setText(next);
      },
    },
  };
}

/** Shows automatic numbers too, which nobody writes. */
export function ShortTextEditor(props: ModularEditorProps<'shortText' | 'automatedAutoIncrement'>) {
  const { t } = useTranslation();
  const { matchers, props: inputProps } = useTextEditor(props, props.columnContext.autoFocus);
  return (
    <DroppableInput
      {...inputProps}
      returnKeyType="done"
      returnKeyLabel={t('validate')}
      extraTextInputProps={{ matchers }}
    />
  );
}

/** Tells the scroll view around when the field has grown or shrunk. */
function useGrowthReport() {
  const { update } = useKeyboardAwareScrollViewContext();
  const lastHeight = useRef<number>(undefined);
  return ({ nativeEvent }: LayoutChangeEvent) => {
    const height = Math.round(nativeEvent.layout.height);
    if (lastHeight.current !== undefined && lastHeight.current !== height) update();
    lastHeight.current = height;
  };
}

export function LongTextEditor(props: ModularEditorProps<'longText'>) {
  const { matchers, props: inputProps } = useTextEditor(props);
  const onLayout = useGrowthReport();
  return (
    <DroppableInput
      {...inputProps}
      multiline
      containerStyle={styles.longText}
      extraTextInputProps={{ matchers, onLayout }}
    />
  );
}

const styles = StyleSheet.create({ longText: { maxHeight: 150 } });
