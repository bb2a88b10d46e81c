/*
 * Covers its parent with black and centres one translated text on it. The trouble it gets is
 * itself the translation key, so a new kind of trouble needs a text under the same key.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Color, Spacing, Text } from 'shared/uiKit';

/** Names the words for it. */
export type CameraTrouble = 'camera.inUse' | 'unknown';

/** Says in place of the preview why there is none. */
export function TroubleNote({ trouble }: { trouble: CameraTrouble }) {
  const { t } = useTranslation();
  return (
    <View style={styles.note} accessibilityLiveRegion="polite">
      <Text weight="bold" color="WHITE" style={styles.words}>
        {t(trouble)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  note: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    padding: Spacing.S16,
    backgroundColor: Color.BLACK,
  },
  words: { textAlign: 'center' },
});
