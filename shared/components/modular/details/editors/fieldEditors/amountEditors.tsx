/*
 * Edits numbers and amounts of money in one shared field. `useNumberInput` turns what is typed
 * into an amount, `useWrittenField` writes that to the record when the field is left, and
 * `useKeptAnswer` brings back what was typed before the app ended. The two exported editors only
 * choose the symbol, the placeholder and whether it's a currency.
 */
import { device } from 'platform/device';
import { useTranslation } from 'react-i18next';
import { formatNumber, useNumberInput, writePlainly } from 'shared/components/numbers';
import { numberFormatter } from 'shared/core/localisation/numberFormatter';
import { TextInput } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { ModularDisplayRequirementsContext } from '../../context';
import { EMPTY_LOCKED_RECORD_PLACEHOLDER } from '../helpers';
import type { ModularEditorProps } from '../types';
import { readOnlyText } from './readOnlyText';
import { useKeptAnswer } from './useKeptAnswer';
import { useWrittenField } from './useWrittenField';

type AmountEditorProps = ModularEditorProps<'number' | 'currency'> & {
  placeholder: string;
  /** A unit, or the code of a currency. */
  symbol?: string;
  isCurrency?: boolean;
};

/**
 * The `numeric` keyboard of iOS has neither a minus sign nor a return key, and the field asks for
 * a "done" key.
 */
const keyboardType = device.operatingSystem === 'ios' ? 'numbers-and-punctuation' : 'numeric';

function AmountEditor({ editor, column, testID, placeholder, symbol, isCurrency = false }: AmountEditorProps) {
  const { t } = useTranslation();
  const { recordId, label, value, sectionLockInfo } = editor;
  const input = useNumberInput({ defaultValue: value, symbol, isCurrency });
  // `null` becomes `undefined` on both sides, because the hook compares with `===`: an empty field
  // over an empty record would otherwise count as a change.
  const { isWritable, noteTyped, giveWay, onBlur } = useWrittenField({
    editor,
    stored: value ?? undefined,
    value: input.amount ?? undefined,
    endEditing: input.inputBlurHandler,
  });
  // Both amounts go through the same function, so that equal ones are equal as strings when the
  // hook compares them.
  useKeptAnswer({
    recordId,
    columnKey: column.key,
    stored: writePlainly(value),
    text: writePlainly(input.amount),
    isWritable,
    giveWay,
    // `noteTyped` has to be called here as for a key press: without it, leaving the field would
    // find nothing to write.
    write(text) {
      noteTyped();
      input.inputChangeHandler(text);
      // Nobody is in the field yet.
      input.inputBlurHandler();
    },
  });
  // While the field can't be written in, it shows the record's value. What was typed stays in
  // `input` and is back when the lock ends.
  return (
    <TextInput
      accessibilityLabel={label}
      nativeID={`${testID}-${column.key}`}
      testID={`${testID}-${column.key}`}
      disabled={!isWritable}
      disableAutocomplete
      inputStyle={!isWritable && readOnlyText}
      value={isWritable ? input.displayableAmount : formatNumber(value, symbol, isCurrency)}
      placeholder={sectionLockInfo.isLocked ? EMPTY_LOCKED_RECORD_PLACEHOLDER : placeholder}
      keyboardType={keyboardType}
      returnKeyType="done"
      returnKeyLabel={t('validate')}
      onChangeText={(text) => {
        noteTyped();
        input.inputChangeHandler(text);
      }}
      onFocus={input.inputFocusHandler}
      onBlur={onBlur}
    />
  );
}

export function NumberEditor(props: ModularEditorProps<'number'>) {
  const { t } = useTranslation();
  // Without a symbol, be it absent or empty, the placeholder is the general one.
  const { symbol } = props.column;
  return (
    <AmountEditor
      {...(props as ModularEditorProps<'number' | 'currency'>)}
      symbol={symbol}
      placeholder={symbol || t('modularity.answer')}
    />
  );
}

export function CurrencyEditor(props: ModularEditorProps<'currency'>) {
  // The currency comes from the context around the record, not from the column.
  const currencyCode = useMeshContext(ModularDisplayRequirementsContext, (requirements) => requirements.currencyCode);
  return (
    <AmountEditor
      {...(props as ModularEditorProps<'number' | 'currency'>)}
      isCurrency
      symbol={currencyCode}
      placeholder={numberFormatter.getCurrencySymbolFromCode(currencyCode)}
    />
  );
}
