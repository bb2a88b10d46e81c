import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { navigationService } from 'shared/core/runtime/navigationService';
import { Button, Spacing, Text } from 'shared/uiKit';

type DoesNotExistProps = { text?: string; onBack?: () => void; children?: ReactNode };

/** In place of what the phone can't show: a record or all records of a kind, unless the text names something else. */
export function DoesNotExist({ text, onBack = () => navigationService.goBack(), children }: DoesNotExistProps) {
  const { t } = useTranslation();
  return (
    <View style={styles.page}>
      <Text size="BODY" style={styles.text}>
        {text ?? t('recordDoesNotExistOrNoConnection')}
      </Text>
      {children}
      <Button variant="QUATERNARY" text={t('back')} onPress={onBack} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: Spacing.S16, gap: Spacing.S16 },
  text: { textAlign: 'center' },
});
