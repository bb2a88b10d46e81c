import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { navigationService } from 'shared/core/runtime/navigationService';
import { Button, Spacing, Text } from 'shared/uiKit';

/** In place of a record, or of all records of a kind, that the phone can't show. */
export function DoesNotExist({ children }: { children?: ReactNode }) {
  const { t } = useTranslation();
  return (
    <View style={styles.page}>
      <Text size="BODY" style={styles.text}>
        {t('recordDoesNotExistOrNoConnection')}
      </Text>
      {children}
      <Button variant="QUATERNARY" text={t('back')} onPress={() => navigationService.goBack()} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: Spacing.S16, gap: Spacing.S16 },
  text: { textAlign: 'center' },
});
