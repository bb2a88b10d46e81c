import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Button, Spacing, Text } from 'shared/uiKit';
import { Cross } from './Cross';

/** Says that an invitation can't be used any more, and where to get another one. */
export function InvalidInvitation({ onClose }: { onClose?: () => void }) {
  const { t } = useTranslation();
  return (
    <View style={styles.column}>
      <View aria-hidden style={styles.picture}>
        <Cross size={64} />
      </View>
      <Text weight="bold" accessibilityRole="header" style={styles.centred}>
        {t('verifyLinkInvalid')}
      </Text>
      <Text style={styles.centred}>{t('verifyLinkInvalidText')}</Text>
      {onClose && <Button text={t('verifyLinkInvalidClose')} onPress={onClose} style={styles.button} />}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, justifyContent: 'center', gap: Spacing.S12 },
  picture: { alignSelf: 'center' },
  centred: { textAlign: 'center' },
  button: { marginTop: Spacing.S12 },
});
