/*
 * Provides the fields for short and long texts, which share `useTextEditor`. It holds the text
 * while somebody edits, lets `useWrittenField` hand it to the record when the field is left, and
 * lets `useKeptAnswer` bring back what an ended app had kept. Typed and returned text both pass
 * through `write`. The two components add what differs: selecting provisional text on focus, or a
 * limited height that is reported as it changes.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import type { LayoutChangeEvent } from 'react-native';
import { useKeyboardAwareScrollViewContext } from 'shared/components/keyboardAwareScrollView';
import { LONGEST_TEXTS } from 'shared/core/backend/raw/texts';
import { DroppableInput, TextInputWithMatchers } from 'shared/uiKit';
import { useInputDefaultValueBehavior } from 'shared/uiKit/hooks';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { cutText } from 'shared/uiKit/textInput';
import { EMPTY_LOCKED_RECORD_PLACEHOLDER } from '../helpers';
import type { ModularEditorProps } from '../types';
import { readOnlyText } from './readOnlyText';
import { useUrlMatcherForTextInput } from './urlMatcher';
import { useKeptAnswer } from './useKeptAnswer';
import { useWrittenField } from './useWrittenField';

type TextEditorProps = {
  /**
   * Asks for no more than it uses, so that editors of different column types fit. Without
   * `setValue` the field is read-only.
   */
  editor: Pick<ModularEditorProps['editor'], 'recordId' | 'label' | 'disabled' | 'sectionLockInfo'> & {
    value?: string | null;
    setValue?: (text: string) => void;
  };
  column: { key: string };
  testID: string;
};

/** What both kinds of texts have in common. */
function useTextEditor({ editor, column, testID }: TextEditorProps, maxLength: number, startsFocused = false) {
  const { t } = useTranslation();
  const { recordId, label, value, setValue, sectionLockInfo } = editor;
  // An absent value counts as empty text, so an untouched empty field equals its record and isn't
  // written.
  const stored = value ?? '';
  const [text, setText, { autoFocus, onBlur: endEditing }] = useInputDefaultValueBehavior(stored, startsFocused);
  const { isWritable, noteTyped, giveWay, onBlur } = useWrittenField({
    editor,
    stored,
    value: text,
    // If nothing was written, the field returns to the record's text, which a colleague may have
    // changed meanwhile. After a write the typed text stays.
    endEditing(isWritten) {
      if (!isWritten) setText(stored);
      endEditing();
    },
  });
  // `noteTyped` keeps the stored text as the one to compare with; a returned answer that skipped
  // it would never be written on leaving. The length limit holds for returned text as well.
  const write = (next: string) => {
    noteTyped();
    setText(cutText(next, maxLength));
  };
  useKeptAnswer({ recordId, columnKey: column.key, stored, text, isWritable, write, giveWay });
  const matchers = useUrlMatcherForTextInput();
  return {
    extraProps: { matchers, inputStyle: !isWritable && readOnlyText, maxLength },
    props: {
      TextInputComponent: TextInputWithMatchers,
      accessibilityLabel: label,
      nativeID: `${testID}-${column.key}`,
      disabled: !isWritable,
      disableAutocomplete: true,
      autoFocus,
      value: isWritable ? text : stored,
      placeholder: sectionLockInfo.isLocked || !setValue ? EMPTY_LOCKED_RECORD_PLACEHOLDER : t('modularity.answer'),
      translate: t,
      onBlur,
      onChangeText: write,
    },
  };
}

/** Shows automatic numbers too, which nobody writes. */
export function ShortTextEditor(props: ModularEditorProps<'shortText' | 'automatedAutoIncrement'>) {
  const { t } = useTranslation();
  // Only short texts can start with the cursor in them; `LongTextEditor` leaves `startsFocused` at
  // false.
  const { extraProps, props: inputProps } = useTextEditor(
    props,
    LONGEST_TEXTS.shortText,
    props.columnContext.autoFocus,
  );
  // Not of what the record holds: what came back into the field after a restart is somebody's own.
  const selectTextOnFocus = props.columnContext.isProvisional?.(inputProps.value) ?? false;
  return (
    <DroppableInput
      {...inputProps}
      returnKeyType="done"
      returnKeyLabel={t('validate')}
      extraTextInputProps={{ ...extraProps, selectTextOnFocus }}
    />
  );
}

/** Tells the scroll view around when the field has grown or shrunk. */
function useGrowthReport() {
  const { update } = useKeyboardAwareScrollViewContext();
  // Undefined until the first layout, which is just noted, not reported. Heights are rounded, so
  // going from 40.2 to 40.4 reports nothing, while 40 to 60 does.
  const lastHeight = useRef<number>(undefined);
  return ({ nativeEvent }: LayoutChangeEvent) => {
    const height = Math.round(nativeEvent.layout.height);
    if (lastHeight.current !== undefined && lastHeight.current !== height) update();
    lastHeight.current = height;
  };
}

const MAX_HEIGHT = 150;

export function LongTextEditor(props: ModularEditorProps<'longText'>) {
  const { extraProps, props: inputProps } = useTextEditor(props, LONGEST_TEXTS.longText);
  const onLayout = useGrowthReport();
  // Grows with enlarged fonts but never shrinks: a scale of 1.5 gives 225, one of 0.8 still 150.
  const maxHeight = MAX_HEIGHT * Math.max(useFontScale(), 1);
  return (
    <DroppableInput
      {...inputProps}
      multiline
      // What is locked can't be scrolled with a finger on every phone: it shows whole.
      containerStyle={!inputProps.disabled && { maxHeight }}
      extraTextInputProps={{ ...extraProps, onLayout }}
    />
  );
}
