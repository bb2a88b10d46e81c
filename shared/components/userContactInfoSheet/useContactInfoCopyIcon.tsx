/*
 * Gives each kind of contact a handler that copies it and a function that draws its icon. Both
 * work on one state, the kind copied last, so at most one of the two icons is marked.
 */
import { sharing } from 'platform/sharing';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Icon, Spacing, Text } from 'shared/uiKit';

type Contact = { email?: string; phone?: string };

/** Copies one of the two, and marks the one that was copied last. */
export function useContactInfoCopyIcon({ email, phone }: Contact) {
  const { t } = useTranslation();
  // Undefined until the first copy succeeds. Nothing resets it later, so the mark stays as long as
  // the component does.
  const [copied, setCopied] = useState<keyof Contact>();

  const copy = (kind: keyof Contact, value: string | undefined) => () => {
    // The mark waits for the clipboard: if copying fails, the error is logged and an earlier mark
    // stays where it was.
    if (value) sharing.copyToClipboard(value).then(() => setCopied(kind), console.error);
  };
  const render = (kind: keyof Contact) => (): ReactNode => {
    const isCopied = copied === kind;
    return (
      <View style={styles.mark}>
        <Text size="SMALL" color="GREEN_LAGOON" style={!isCopied && styles.invisible} aria-hidden={!isCopied}>
          {t('copied')}
        </Text>
        <Icon
          name={isCopied ? 'check-done-01' : 'copy-03'}
          color={isCopied ? 'GREEN_LAGOON' : 'FONT_LOW_EMPHASIS'}
          size="SMALL"
        />
      </View>
    );
  };
  return {
    triggerPhoneCopy: copy('phone', phone),
    triggerEmailCopy: copy('email', email),
    renderPhoneCopyIcon: render('phone'),
    renderEmailCopyIcon: render('email'),
  };
}

const styles = StyleSheet.create({
  mark: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S4 },
  // Its place is kept, so that the value doesn't move when it appears.
  invisible: { opacity: 0 },
});
