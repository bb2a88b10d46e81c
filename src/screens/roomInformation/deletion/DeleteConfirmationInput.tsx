import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { removeDiacritics } from 'shared/core/domain/condition';
import { Spacing, Text, TextInput, type TextInputProps, Trans } from 'shared/uiKit';

/** What counts of a name that somebody types: neither its accents nor how many blanks there are. */
export const normalizeConfirmation = (text: string): string => removeDiacritics(text.replace(/\s+/g, ' ').trim());

type DeleteConfirmationInputProps = Omit<TextInputProps, 'value' | 'onChangeText'> & {
  expectedValue: string;
  /** Told after every change. */
  onValueMatches: (isMatching: boolean) => void;
};

/** Has people type the name of what they are about to lose. */
export function DeleteConfirmationInput({ expectedValue, onValueMatches, ...input }: DeleteConfirmationInputProps) {
  const [text, setText] = useState('');
  const change = (typed: string) => {
    setText(typed);
    onValueMatches(typed !== '' && normalizeConfirmation(typed) === normalizeConfirmation(expectedValue));
  };
  return (
    <View style={styles.column}>
      <Text>
        <Trans i18nKey="deleteInstruction" values={{ expectedValue }} components={{ Bold: <Text weight="bold" /> }} />
      </Text>
      <TextInput disableAutocomplete placeholder={expectedValue} {...input} value={text} onChangeText={change} />
    </View>
  );
}

const styles = StyleSheet.create({ column: { gap: Spacing.S8 } });
