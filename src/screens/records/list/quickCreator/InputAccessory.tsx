/*
 * Draws a text field with a confirm button beside it. The parent owns the text and decides what
 * submitting does; button and keyboard share one check, so neither submits an empty line.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { stringContainsCharacters } from 'shared/core/runtime/helpers';
import { Button, Color, Radius, Spacing, ZInput } from 'shared/uiKit';

/**
 * Exported so that what surrounds the bar can be given the same colour.
 */
export const inputAccessoryBackgroundColor = Color.WHITE;

type InputAccessoryProps = {
  onSubmit: () => void;
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  /**
   * Also names the button: an id of note gives note-button. Without an id the button gets none
   * either.
   */
  id?: string;
};

/** A line to write in, with a button that is ready once something is written. */
export function InputAccessory({ onSubmit, label, value, onChangeText, id }: InputAccessoryProps) {
  const { t } = useTranslation();
  const isEnabled = stringContainsCharacters(value);
  const submit = () => {
    // Checked again although the button is disabled, because the keyboard's done key calls the
    // same function and knows nothing of that. The field isn't blurred by it, so the keyboard
    // stays for the next line.
    if (isEnabled) onSubmit();
  };
  return (
    <View style={styles.bar}>
      <View style={styles.input}>
        <ZInput
          label={label}
          value={value}
          onChangeText={onChangeText}
          nativeID={id}
          returnKeyType="done"
          submitBehavior="submit"
          onSubmitEditing={submit}
        />
      </View>
      <Button
        id={id && `${id}-button`}
        icon="check"
        accessibilityLabel={t('validate')}
        disabled={!isEnabled}
        onPress={submit}
      />
    </View>
  );
}

/**
 * The field takes the width that the button leaves.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    width: '100%',
    padding: Spacing.S16,
    borderTopLeftRadius: Radius.LARGE,
    borderTopRightRadius: Radius.LARGE,
    backgroundColor: inputAccessoryBackgroundColor,
  },
  input: { flex: 1 },
});
