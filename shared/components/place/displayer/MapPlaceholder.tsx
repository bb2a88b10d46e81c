/*
 * Fills the place of a map with a pulsing street picture and a pin in its middle.
 */
import { StyleSheet, View } from 'react-native';
import { StreetMap, StreetMapPin } from 'shared/assets/images/StreetMap';
import { OpacitySkeleton } from './OpacitySkeleton';

const MARKER_WIDTH = 37;
const MARKER_HEIGHT = 50;

export const MapPlaceholder = () => (
  <OpacitySkeleton grow>
    <StreetMap width="100%" height="100%" style={StyleSheet.absoluteFill} />
    <View style={styles.centre}>
      <StreetMapPin width={MARKER_WIDTH} height={MARKER_HEIGHT} />
    </View>
  </OpacitySkeleton>
);

/**
 * The layer covers the whole picture to centre the pin, so it lets touches through.
 */
const styles = StyleSheet.create({
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
});
