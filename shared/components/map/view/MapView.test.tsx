/*
 * Renders the real MapView over a fake device map and real reducers, and checks what reaches the
 * map, the screen and the store. The fake keeps its latest props in `mockMap`, so a test plays the
 * device by calling onReady or onRegionChange itself. `show` has to come first in each test that
 * renders, since it creates the store, mounts the map and opens it. After that, tests send actions
 * through its `dispatch` and read the results from `list`, `mockFit` or `getState`.
 */
import { NavigationContext } from '@react-navigation/native';
import { configureStore, Tuple } from '@reduxjs/toolkit';
import { act, render } from '@testing-library/react-native';
import type { MapViewProps as DeviceMapProps, MapPosition } from 'platform/mapView';
import type { ComponentProps } from 'react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import type { MapOverlay, Pool } from 'shared/core/domain/pool';
import { appReducers, updateNetworkState } from 'shared/core/modules/app';
import { MapOverlaySelectors, MapOverlayStateActions, mapOverlayReducers } from 'shared/core/modules/mapOverlay';
import { PoolStateActions, poolReducers } from 'shared/core/modules/pool';
import { geolocationContextActions, geolocationContextSelect, roomReducers } from 'shared/core/modules/room';
import type { MapMarker } from '.';
import { MapView, type MapViewProps } from './MapView';

const mockFit = jest.fn();
let mockMap: DeviceMapProps;
/**
 * The bounds stay the same at any zoom: latitudes 48 to 49 and longitudes 2 to 3. Only the zoom
 * differs between calls.
 */
const position = (zoom: number): MapPosition => ({
  region: { latitude: 48.5, longitude: 2.5, latitudeDelta: 1, longitudeDelta: 1 },
  southWest: { latitude: 48, longitude: 2 },
  northEast: { latitude: 49, longitude: 3 },
  zoom,
});
jest.mock('platform/mapView', () => {
  const { useImperativeHandle } = jest.requireActual('react');
  return {
    MarkerView: ({ children }: { children: unknown }) => children,
    // A text that starts with `<kml>` becomes a single feature, the text itself. Anything else has
    // no features, which useOverlayDocuments takes for an invalid document.
    readKml: async (text: string) => ({ features: text.startsWith('<kml>') ? [text] : [] }),
    MapView(props: DeviceMapProps) {
      mockMap = props;
      useImperativeHandle(props.ref, () => ({ fitToCoordinates: mockFit, getPosition: async () => position(7.4) }));
      return props.children;
    },
  };
});
const mockRequest = jest.fn();
// The arrow function looks up `mockRequest` when a request is made. Jest hoists this call above
// the constants, so handing over the mock directly could read it before it exists.
jest.mock('shared/core/backend/secondaryHttpClient', () => ({
  secondaryHttpClient: { request: (request: object) => mockRequest(request) },
}));

/**
 * All markers share the longitude 2.5, so latitude alone decides whether they are in sight or
 * close to each other.
 */
const makeMarker = (key: string, latitude: number, more: Partial<MapMarker> = {}): MapMarker => ({
  key,
  element: { id: key, geolocation: { coords: { latitude, longitude: 2.5 } } } as MapMarker['element'],
  clusterAffiliation: 'room',
  renderType: 'small',
  Marker: <Text>{key}</Text>,
  ...more,
});
const edges = { top: 100, bottom: 100, left: 50, right: 50 };

async function show(props: Partial<MapViewProps> = {}, markers = [makeMarker('a', 48.4), makeMarker('b', 48.6)]) {
  const store = configureStore({
    reducer: { app: appReducers, mapOverlay: mapOverlayReducers, pool: poolReducers, room: roomReducers },
    // Actions go straight to the reducers, without the toolkit's default middleware. Its
    // serializability check would warn about the Date in an overlay.
    middleware: () => new Tuple(),
  });
  const navigation = { isFocused: () => true, addListener: () => () => {} } as unknown as ComponentProps<
    typeof NavigationContext
  >['value'];
  const shown = await render(
    <Provider store={store}>
      <NavigationContext value={navigation}>
        <MapView markers={markers} trackingInfo={{ map_type: 'record' }} {...props} />
      </NavigationContext>
    </Provider>,
  );
  // Opening fits the map, waits up to 50 ms on Android and only then reads the position. The 60 ms
  // here outlast that, so the bounds are known when `show` returns.
  await act(async () => {
    mockMap.onReady?.();
    await new Promise((resolve) => setTimeout(resolve, 60));
  });
  // The texts on the screen in the order they are rendered: a marker gives its key, a cluster its
  // count.
  const list = () => shown.queryAllByText(/./).map(({ children }) => children.join(''));
  // An asynchronous `act` lets effects and the promises they start settle before a test looks at
  // the outcome.
  const dispatch = (action: Parameters<typeof store.dispatch>[0]) => act(async () => void store.dispatch(action));
  return { ...shown, list, dispatch, getState: store.getState };
}

// The mock is shared by the tests, and they compare its complete list of calls.
beforeEach(() => mockFit.mockReset());

test('a map opens on its markers and tells which are in sight, and whether it could show more', async () => {
  const [noteVisible, noteMinZoom] = [jest.fn(), jest.fn()];
  const markers = [makeMarker('a', 48.2), makeMarker('b', 48.8), makeMarker('far', 60)];
  const callbacks = { onVisibleMarkersChange: noteVisible, onMinZoomReached: noteMinZoom };
  const { list } = await show({ enableClustering: true, ...callbacks }, markers);
  const places = markers.map(({ element }) => element.geolocation.coords);
  // Without an initial centre the map is fitted to all three places, even the one at latitude 60
  // that the reported position then leaves out of sight.
  expect(mockFit.mock.calls).toEqual([[places, { edges, isAnimated: false }]]);
  expect(noteVisible.mock.lastCall[0].map(({ id }: { id: string }) => id)).toEqual(['a', 'b']);
  expect(list()).toEqual(['a', 'b']);
  expect(noteMinZoom.mock.lastCall).toEqual([false]);
  await act(async () => mockMap.onRegionChange?.(position(3.7)));
  expect(noteMinZoom.mock.lastCall).toEqual([true]);
});

const ClusterRenderer = ({ markerCount }: { markerCount: number }) => <Text>{markerCount}</Text>;

test.each([
  ['none of them joins it without a family', {}, 48.4001, 7, ['a', 'b']],
  ['pins side by side keep apart', { clusterAffiliation: 'room' }, 48.85, 7.9, ['a', 'b']],
  ['photos there are one', { clusterAffiliation: 'room', renderType: 'big' }, 48.85, 7.9, ['2']],
  ['pins on each other are one', { clusterAffiliation: 'room' }, 48.4001, 7, ['2']],
] as const)('a cluster: %s', async (_case, more, latitude, zoom, expected) => {
  // Takes away the affiliation `room` that makeMarker sets by default. A case that names one puts
  // it back, because `more` is spread last.
  const alone = { clusterAffiliation: undefined };
  const markers = [makeMarker('a', 48.4, { ...alone, ...more }), makeMarker('b', latitude, { ...alone, ...more })];
  const onPress = jest.fn();
  const clustersConfig = { room: { ClusterRenderer, onPress } };
  const { list } = await show({ enableClustering: true, clustersConfig }, markers);
  await act(async () => mockMap.onRegionChange?.(position(zoom)));
  expect(list()).toEqual(expected);
});

test('a map goes where a cluster leads, once, and nowhere when it opens or a marker is pressed', async () => {
  const { dispatch } = await show({ initialCenter: { latitude: 1, longitude: 2 } });
  const boundsList = [
    { latitude: 48, longitude: 2 },
    { latitude: 49, longitude: 3 },
  ];
  // This action carries no bounds, and the expected calls show that it doesn't move the map.
  await dispatch(geolocationContextActions({ actions: [{ type: 'zoomOnMapBounds' }] }));
  await dispatch(geolocationContextActions({ actions: [{ type: 'zoomOnBounds', boundsList }] }));
  await dispatch(geolocationContextSelect({ id: 'a', selected: true }));
  await dispatch(geolocationContextSelect({ id: 'a', selected: false }));
  // Two calls in all: the opening on the given centre, without animation, and the move to the
  // bounds, with it.
  expect(mockFit.mock.calls).toEqual([
    [[{ latitude: 1, longitude: 2 }], { edges, isAnimated: false }],
    [boundsList, { edges, isAnimated: true }],
  ]);
});

test('a map draws the overlays that are switched on, as soon as they can be read', async () => {
  const { dispatch, getState } = await show();
  const drawn = () => mockMap.overlays?.flatMap(({ features }) => features);
  const overlay = (id: string): MapOverlay => ({
    id,
    poolId: 'site',
    name: id,
    file: { filename: id, downloadUrl: `https://files/${id}` },
    updatedAt: new Date(0),
  });
  mockRequest.mockImplementation(async ({ url }) => new Response(url.endsWith('zip') ? 'PK..' : `<kml>${url}</kml>`));
  // Overlays belong to a pool, so there has to be a current one before any can be switched on or
  // off.
  await dispatch(PoolStateActions.setPools([{ id: 'site' } as Pool]));
  await dispatch(PoolStateActions.setPoolLocation({ poolId: 'site', roleType: 'internal' }));
  await dispatch(
    MapOverlayStateActions.set({ data: [overlay('pipes'), overlay('zip'), overlay('edge'), overlay('late')] }),
  );
  expect(drawn()).toEqual([]);
  const choose = (enabledOverlayIds: string[]) =>
    dispatch(MapOverlayStateActions.setEnabledMapOverlays({ poolId: 'site', enabledOverlayIds }));
  await choose(['edge', 'zip', 'pipes']);
  // The overlays come in the order in which they were set, not the order in which they were
  // chosen. The zip has no features, so it is neither drawn nor left enabled in the store.
  expect(drawn()).toEqual(['<kml>https://files/pipes</kml>', '<kml>https://files/edge</kml>']);
  expect(MapOverlaySelectors.selectEnabledMapOverlayIds('site')(getState())).toEqual(['pipes', 'edge']);
  await choose([]);
  expect(drawn()).toEqual([]);

  const setNetwork = (isInternetReachable: boolean) =>
    dispatch(updateNetworkState({ isInternetReachable, networkType: '4g', hasImproved: isInternetReachable }));
  // Kept so that requests can succeed again once the network is back.
  const answer = mockRequest.getMockImplementation();
  jest.spyOn(console, 'error').mockImplementation();
  mockRequest.mockRejectedValue(new Error('no network'));
  // The network has to go first: useAttempts reacts to a change of reachability, so the later
  // switch to true is what starts another attempt.
  await setNetwork(false);
  await choose(['late']);
  expect(drawn()).toEqual([]);
  // Restored before the network returns, because the new attempt sends its request at once. The
  // overlay stayed enabled meanwhile, as a network error doesn't switch it off.
  mockRequest.mockImplementation(answer);
  await setNetwork(true);
  expect(drawn()).toEqual(['<kml>https://files/late</kml>']);
});
