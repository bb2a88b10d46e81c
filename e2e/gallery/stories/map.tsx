/*
 * Shows the map with markers, clusters and overlays outside the app, over a small Redux store and
 * a stand-alone navigation context. Story creates the store and the providers, and Sites turns a
 * list of places into markers. Pressing a marker or a cluster writes a message below the map, next
 * to the number of markers in sight. A cluster press can also dispatch a zoom to the store.
 */
import { NavigationContext } from '@react-navigation/native';
import { configureStore, Tuple } from '@reduxjs/toolkit';
import { MarkerView } from 'platform/mapView';
import { type ComponentProps, useMemo, useState } from 'react';
import { View } from 'react-native';
import { Provider, useDispatch } from 'react-redux';
import { BaseMarker } from 'shared/components/map/markers';
import {
  type ClusterConfig,
  type ClusterRendererProps,
  getMarkerBounds,
  type MapMarker,
  MapOrNoMarkers,
} from 'shared/components/map/view';
import type { Pool } from 'shared/core/domain/pool';
import { alertReducers } from 'shared/core/modules/alert';
import { appReducers } from 'shared/core/modules/app';
import { MapOverlayStateActions, mapOverlayReducers } from 'shared/core/modules/mapOverlay';
import { PoolStateActions, poolReducers } from 'shared/core/modules/pool';
import { geolocationContextActions, roomReducers } from 'shared/core/modules/room';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { AppToast, PortalHost, PortalProvider, Pressable, Text } from 'shared/uiKit';
import { placeSites } from '../../support/placeSites';

/** The files come from whoever answers these addresses. */
const overlays = ['Pipes', 'Zipped'].map((name) => ({
  id: name,
  poolId: 'site',
  name,
  file: { filename: `${name}.kml`, downloadUrl: `${location.origin}/storage/${name}.kml` },
  updatedAt: new Date(0),
}));

function makeStore() {
  const store = configureStore({
    reducer: {
      alert: alertReducers,
      app: appReducers,
      mapOverlay: mapOverlayReducers,
      pool: poolReducers,
      room: roomReducers,
    },
    // An empty tuple replaces the default middleware. Without thunk, only plain action objects can
    // be dispatched here. The default serializability check is gone too; it would report the Date
    // in each overlay.
    middleware: () => new Tuple(),
  });
  // The id 'site' ties the pool, its location and the overlays' poolId together, so it has to be
  // the same in all of them.
  store.dispatch(PoolStateActions.setPools([{ id: 'site' } as Pool]));
  store.dispatch(PoolStateActions.setPoolLocation({ poolId: 'site', roleType: 'internal' }));
  store.dispatch(MapOverlayStateActions.set({ data: overlays }));
  return store;
}

/**
 * Reports the screen as focused at all times. addListener returns an empty function because
 * callers expect something to call when they unsubscribe.
 */
const isFocused = { isFocused: () => true, addListener: () => () => {} } as unknown as ComponentProps<
  typeof NavigationContext
>['value'];

const Cluster = ({ markerCount }: ClusterRendererProps<RoomCard>) => (
  <BaseMarker>
    <Text style={{ marginTop: 10 }}>{markerCount}</Text>
  </BaseMarker>
);

type Place = { latitude: number; longitude: number };
type SitesProps = { places: readonly Place[]; initialCenter?: Place };

function Sites({ places, initialCenter }: SitesProps) {
  const dispatch = useDispatch();
  const [said, say] = useState('');
  // Kept until places changes, so a new message or a new count in sight does not rebuild up to
  // 5000 markers.
  const markers = useMemo(
    () =>
      places.map((coords, at): MapMarker => {
        // Made from the position in the list, so the first place is 'site-0'. The same string is
        // the marker key, the room id, the accessibility label and the message after a press.
        const key = `site-${at}`;
        return {
          key,
          element: { id: key, ref: { roomId: key } as RoomCard, geolocation: { coords } },
          clusterAffiliation: 'room',
          renderType: 'small',
          Marker: (
            <MarkerView coordinates={coords}>
              <Pressable accessibilityLabel={key} onPress={() => say(key)}>
                <BaseMarker baseMarkerColors={{ bodyColor: '#2546CF' }} />
              </Pressable>
            </MarkerView>
          ),
        };
      }),
    [places],
  );
  const clustersConfig = useMemo(() => {
    const room: ClusterConfig<RoomCard> = {
      ClusterRenderer: Cluster,
      // Three leaves give '3 sites', and the map is asked to zoom to their bounds. At maximum zoom
      // they give '3 sites at one place' with no dispatch, since zooming further could not part
      // them.
      onPress(leaves, isMaxZoom) {
        say(`${leaves.length} sites${isMaxZoom ? ' at one place' : ''}`);
        const boundsList = getMarkerBounds(leaves);
        if (!isMaxZoom) dispatch(geolocationContextActions({ actions: [{ type: 'zoomOnBounds', boundsList }] }));
      },
    };
    // The name must match the clusterAffiliation of the markers.
    return { room };
  }, [dispatch]);
  const [visible, setVisible] = useState(0);
  return (
    <View style={{ flex: 1 }}>
      <MapOrNoMarkers
        isLoading={false}
        geoDetail="rooms"
        markers={markers}
        initialCenter={initialCenter}
        enableClustering
        clustersConfig={clustersConfig}
        trackingInfo={{ map_type: 'conversation_list' }}
        onVisibleMarkersChange={(elements) => setVisible(elements.length)}
      />
      <Text testID="said">{`${visible} in sight. ${said}`}</Text>
    </View>
  );
}

function Story(props: SitesProps) {
  // Passes the function itself, so React calls it only for the first render. Each mounted story
  // gets its own store and keeps it across renders.
  const [store] = useState(makeStore);
  return (
    <Provider store={store}>
      <NavigationContext value={isFocused}>
        <PortalProvider>
          <Sites {...props} />
          <PortalHost />
        </PortalProvider>
      </NavigationContext>
      <AppToast />
    </Provider>
  );
}

/** The last three stand at one place. */
const sites = [...placeSites(60), ...Array(3).fill({ latitude: 48.11, longitude: -1.68 })];
const onDateLine = { latitude: -17.8, longitude: 180 };
/**
 * The two points are 0.001 degrees apart across the date line, though their longitudes differ by
 * 359.999 as numbers.
 */
const aroundDateLine = [179.9995, -179.9995].map((longitude) => ({ latitude: -17.8, longitude }));
/**
 * Created outside the components, so each render passes the same array and the memoized markers
 * stay valid.
 */
const thousands = placeSites(5000);

export const stories = {
  none: () => <Story places={[]} />,
  sites: () => <Story places={sites} />,
  dateLine: () => <Story places={aroundDateLine} initialCenter={onDateLine} />,
  thousands: () => <Story places={thousands} />,
};
