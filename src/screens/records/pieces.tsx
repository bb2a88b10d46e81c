import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { Spacing, Text } from 'shared/uiKit';

/** What several screens of records show. */

export function AutoSaveInfoText() {
  const { t } = useTranslation();
  return (
    <Text color="FONT_LOW_EMPHASIS" style={styles.note}>
      {t('modularFolderAutoSaveInfoText')}
    </Text>
  );
}

const styles = StyleSheet.create({
  note: { textAlign: 'center', paddingHorizontal: Spacing.S16, paddingVertical: Spacing.S8 },
});
