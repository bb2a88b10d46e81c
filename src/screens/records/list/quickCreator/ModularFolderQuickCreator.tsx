/*
 * Draws a bar with a single create button and hands every press on to the caller's onAddRecord, so
 * what a new record is and where it opens is decided by the parent.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Button, Spacing, styleObject } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { inputAccessoryBackgroundColor } from './InputAccessory';

/** The bar below the records with the button that makes another one. */
export function ModularFolderQuickCreator({ onAddRecord }: { onAddRecord: () => void }) {
  const { t } = useTranslation();
  // Added to the bar's own padding, which keeps the button clear of the system's gesture area;
  // with an inset of 0, Spacing.S16 remains.
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { paddingBottom: bottom + Spacing.S16 }]}>
      <Button
        id="ide2e-modularFolders-new-button"
        text={t('create')}
        accessibilityLabel={t('create')}
        icon="plus"
        style={styles.button}
        onPress={() => onAddRecord()}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { ...styleObject.borderTop, padding: Spacing.S16, backgroundColor: inputAccessoryBackgroundColor },
  button: { minHeight: 48 },
});
