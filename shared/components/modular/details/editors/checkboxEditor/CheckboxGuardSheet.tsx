import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, type ButtonProps, Sheet, Spacing, Text } from 'shared/uiKit';

export const CheckboxGuardSheet = Sheet({ native: 'bottom', web: 'popup' });

type GuardContentProps = {
  title: string;
  /** Of the record that is asked about, where others are on the screen too. */
  recordTitle?: string;
  text: string;
  onClose: () => void;
  /** Absent where there is nothing to decide. */
  actions?: { cancel: ButtonProps; confirm: ButtonProps };
};

/** What all contents of the guard look like. */
export function GuardContent({ title, recordTitle, text, onClose, actions }: GuardContentProps): ReactNode {
  const { Paper, Header, Content, Footer } = CheckboxGuardSheet;
  return (
    <Paper>
      <Header onClose={onClose}>{title}</Header>
      <Content>
        {recordTitle ? <Text weight="bold">{recordTitle}</Text> : null}
        <Text>{text}</Text>
      </Content>
      {actions && (
        <Footer>
          <View style={styles.buttons}>
            <Button variant="QUATERNARY" {...actions.cancel} style={styles.button} />
            <Button {...actions.confirm} style={styles.button} />
          </View>
        </Footer>
      )}
    </Paper>
  );
}

const styles = StyleSheet.create({
  // Side by side, or below each other where long words are enlarged.
  buttons: { flex: 1, flexDirection: 'row', flexWrap: 'wrap-reverse', gap: Spacing.S8 },
  button: { flexGrow: 1, minWidth: '45%', minHeight: 48 },
});
