/*
 * Turns the accounts from the environment setting into a dialog with one button for each, opened
 * from a small button on the screen. A press hands that account's email and password to the
 * identity service. The dialog's being open is the one state kept here.
 */
import { identity } from 'platform/identity';
import { StyleSheet, View } from 'react-native';
import { Button, ZDialog } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { type QuickSignInAccounts, readQuickSignInAccounts } from './accounts';

/**
 * Read once, when this module loads; a missing or unreadable setting gives an empty dialog.
 */
const accounts = readQuickSignInAccounts();

function signIn({ email, password }: QuickSignInAccounts[string]): void {
  // Nobody waits for this promise, so a refused sign-in shows in the console alone.
  identity.signInWithEmail(email, password).catch((error) => console.error('Quick sign in', error.message));
}

/** Signs a developer in as one of the test accounts, with one press. */
export default function QuickSignIn() {
  const [isOpen, open, close] = useBooleanState();
  return (
    <View style={styles.place}>
      <Button variant="TERTIARY" icon="zap-fast" accessibilityLabel="Quick sign in" onPress={open} />
      <ZDialog
        open={isOpen}
        onClose={close}
        title="Quick sign in"
        content={Object.entries(accounts).map(([key, account]) => (
          <Button
            key={key}
            variant="QUATERNARY"
            text={key}
            accessibilityLabel={account.name}
            onPress={() => signIn(account)}
          />
        ))}
      />
    </View>
  );
}

const styles = StyleSheet.create({ place: { alignItems: 'center' } });
