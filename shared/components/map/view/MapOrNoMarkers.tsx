import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Preloader } from 'shared/uiKit';
import { MapView, type MapViewProps } from './MapView';
import { NoMarkers } from './NoMarkers';
import type { GeoDetail } from './types';

type MapOrNoMarkersProps = MapViewProps & {
  geoDetail: GeoDetail;
  isLoading: boolean;
  /** Shown where there are no markers, if that doesn't mean that nothing has a place. */
  notice?: ReactNode;
};

/** A map opens on what it shows, so it waits for that. */
export function MapOrNoMarkers({
  isLoading,
  geoDetail,
  notice = <NoMarkers geoDetail={geoDetail} />,
  ...map
}: MapOrNoMarkersProps) {
  if (isLoading) return <Preloader absoluteFill transparent />;
  return (
    <View style={styles.area}>
      <MapView {...map} />
      {map.markers.length === 0 && notice}
    </View>
  );
}

const styles = StyleSheet.create({ area: { flex: 1 } });
