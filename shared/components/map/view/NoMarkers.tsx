/*
 * Covers an empty map with a box of text, and for elements without a place adds a button that
 * opens a help article. `NoMarkers` picks the text and passes the button as a child to
 * `MapNotice`, which can also be used alone with another text.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { intercom } from 'shared/core/modules/supportChat';
import { trackEvent } from 'shared/core/runtime/analytics';
import { getEnvironment } from 'shared/core/runtime/environment';
import { Button, Color, Radius, Spacing, Text } from 'shared/uiKit';
import type { GeoDetail } from './types';

type MapNoticeProps = { text: string; children?: ReactNode };

/** Lies over a map that has nothing to show, and says why. */
export const MapNotice = ({ text, children }: MapNoticeProps) => (
  <View style={styles.area}>
    <View style={styles.box}>
      <Text weight="bold" style={styles.text}>
        {text}
      </Text>
      {children}
    </View>
  </View>
);

/** Nothing has a place yet: it tells how to change that. */
export function NoMarkers({ geoDetail }: { geoDetail: GeoDetail }) {
  const { t } = useTranslation();
  const learn = () => {
    // Tracked before the article opens, so a click counts even if opening fails. Nothing awaits
    // that promise, so its failure is caught and logged here.
    trackEvent({ eventName: 'Geolocation Tuto Clicked' });
    intercom.openArticle(getEnvironment().INTERCOM.ARTICLES.LOCATE_SOMETHING).catch(console.error);
  };
  return (
    <MapNotice text={t(geoDetail === 'rooms' ? 'noMarkers.rooms' : 'noMarkers.photosAndModularFolders')}>
      <Button variant="QUATERNARY" icon="help-circle" text={t('noMarkers.howToLocate')} onPress={learn} />
    </MapNotice>
  );
}

/**
 * The area fills the map but takes no touches itself, so the map can still be moved around the
 * box.
 */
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
