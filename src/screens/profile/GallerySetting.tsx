import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Toggle } from 'shared/components/toggle';
import { Pressable, Spacing, Text } from 'shared/uiKit';
import { useGalleryAutoSave } from './useGalleryAutoSave';

export function GallerySetting() {
  const { t } = useTranslation();
  const [isEnabled, setEnabled] = useGalleryAutoSave();
  const label = t('saveInGallery');
  return (
    // Fingers may press the whole row; keyboards and screen readers find the switch in it.
    <Pressable accessible={false} role="none" tabIndex={-1} onPress={() => setEnabled(!isEnabled)}>
      <View style={styles.row}>
        <Text style={styles.label}>{label}</Text>
        <View pointerEvents="none">
          <Toggle value={isEnabled} setValue={setEnabled} accessibilityLabel={label} />
        </View>
      </View>
      <Text size="MEDIUM" color="FONT_LOW_EMPHASIS">
        {t('saveInGalleryHelper')}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S16, minHeight: 40 },
  label: { flex: 1 },
});
