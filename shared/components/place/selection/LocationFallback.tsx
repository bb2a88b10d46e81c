/*
 * Renders the line of text that stands for a place. A location is formatted as an address; without
 * one, the reason decides between a loading message with a spinner, nothing at all, or whatever
 * formatAddress gives for a missing location.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { formatAddress } from 'shared/core/runtime/helpers';
import { FontSize, Preloader, Spacing, Text } from 'shared/uiKit';
import type { NoLocationReason } from './types';

/**
 * A reason left out of this table gets no spinner and no translated text: 'invalid-location' ends
 * up in formatAddress, while 'blank' has already returned null when there is no location.
 */
const loadingKeys: { readonly [Reason in NoLocationReason]?: string } = {
  'loading-current-location': 'loadingYourCurrentPosition',
  'loading-target-location': 'loadingTargetPosition',
};

type LocationFallbackProps = { location?: Geolocation; noLocationReason: NoLocationReason };

/** The address of the place, or why there is none. */
export function LocationFallback({ location, noLocationReason }: LocationFallbackProps) {
  const { t } = useTranslation();
  if (!location && noLocationReason === 'blank') return null;
  // A location wins over the reason: with one set, a leftover 'loading-target-location' gives no
  // key, so the plain address shows without a spinner.
  const loadingKey = location ? undefined : loadingKeys[noLocationReason];
  const label = (
    <Text numberOfLines={2} style={styles.text}>
      {loadingKey ? t(loadingKey) : formatAddress(location)}
    </Text>
  );
  if (!loadingKey) return label;
  return (
    <View style={styles.loading}>
      <Preloader size={FontSize.BODY} transparent />
      {label}
    </View>
  );
}

const styles = StyleSheet.create({
  loading: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  text: { flexShrink: 1, fontFamily: 'Apercu-Medium' },
});
