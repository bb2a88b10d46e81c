/*
 * Draws an orange strip with an icon and one translated sentence, and takes no props and reads no
 * store, so whoever renders it decides when it shows.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Color, Icon, Radius, Spacing, Text } from 'shared/uiKit';

/** Reminds colleagues that guests read along. */
export function ExternalBanner() {
  const { t } = useTranslation();
  return (
    <View style={styles.strip} nativeID="banner" testID="banner">
      <Icon name="shake-hands" color="WHITE" />
      <Text size="MEDIUM" color="WHITE" style={styles.text}>
        {t('sharedWithClient')}
      </Text>
    </View>
  );
}

/**
 * Only the upper corners are round, so the strip ends in a straight lower edge. The text may
 * shrink, which lets a long translation wrap beside the icon.
 */
const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.S8,
    paddingVertical: Spacing.S4,
    paddingHorizontal: Spacing.S16,
    borderTopLeftRadius: Radius.SMALL,
    borderTopRightRadius: Radius.SMALL,
    backgroundColor: Color.ORANGE_BASIC,
  },
  text: { flexShrink: 1 },
});
