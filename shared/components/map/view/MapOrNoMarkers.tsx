import { StyleSheet, View } from 'react-native';
import { Preloader } from 'shared/uiKit';
import { MapView, type MapViewProps } from './MapView';
import { NoMarkers } from './NoMarkers';
import type { GeoDetail } from './types';

type MapOrNoMarkersProps = MapViewProps & { geoDetail: GeoDetail; isLoading: boolean };

/** A map opens on what it shows, so it waits for that. */
export function MapOrNoMarkers({ isLoading, geoDetail, ...map }: MapOrNoMarkersProps) {
  if (isLoading) return <Preloader absoluteFill transparent />;
  return (
    <View style={styles.area}>
      <MapView {...map} />
      {map.markers.length === 0 && <NoMarkers geoDetail={geoDetail} />}
    </View>
  );
}

const styles = StyleSheet.create({ area: { flex: 1 } });
