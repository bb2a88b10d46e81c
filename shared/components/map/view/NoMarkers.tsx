import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { intercom } from 'shared/core/modules/supportChat';
import { trackEvent } from 'shared/core/runtime/analytics';
import { getEnvironment } from 'shared/core/runtime/environment';
import { Button, Color, Radius, Spacing, Text } from 'shared/uiKit';
import type { GeoDetail } from './types';

/** Lies over a map that has nothing to show, and tells how to change that. */
export function NoMarkers({ geoDetail }: { geoDetail: GeoDetail }) {
  const { t } = useTranslation();
  const learn = () => {
    trackEvent({ eventName: 'Geolocation Tuto Clicked' });
    intercom.openArticle(getEnvironment().INTERCOM.ARTICLES.LOCATE_SOMETHING).catch(console.error);
  };
  return (
    <View style={styles.area}>
      <View style={styles.box}>
        <Text weight="bold" style={styles.text}>
          {t(geoDetail === 'rooms' ? 'noMarkers.rooms' : 'noMarkers.photosAndModularFolders')}
        </Text>
        <Button variant="QUATERNARY" icon="help-circle" text={t('noMarkers.howToLocate')} onPress={learn} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  area: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    padding: Spacing.S16,
    pointerEvents: 'box-none',
  },
  box: {
    maxWidth: 365,
    padding: Spacing.S16,
    gap: Spacing.S8,
    alignItems: 'center',
    borderRadius: Radius.SMALL,
    backgroundColor: Color.WHITE,
  },
  text: { textAlign: 'center' },
});
