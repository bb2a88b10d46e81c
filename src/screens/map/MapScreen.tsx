/*
 * Describes the map as a screen that slides up from the bottom, with its own header and the
 * network banner under it. The body takes its context from the route.
 */
import { NetworkBanner } from 'shared/components/networkBanner';
import { keepCovered, type ScreenRecord, useRouteService } from 'src/navigation';
import { MapController } from './MapController';
import { MapHeader } from './MapHeader';
import type { MapParams } from './types';

/**
 * Stands outside the component, so that the fallback is the same object in each render.
 */
const home = { location: 'Home' } as const;

const MapRoute = () => <MapController context={useRouteService<MapParams>().getParam('context', home)} />;

export const MapScreen: ScreenRecord = {
  Component: MapRoute,
  NavigationOptions: ({ route }) => ({
    ...keepCovered,
    animation: 'slide_from_bottom',
    gestureDirection: 'vertical',
    // A finger moves the map.
    gestureEnabled: false,
    header: ({ navigation }) => (
      <>
        <MapHeader context={(route.params as MapParams).context} onBack={() => navigation.goBack()} />
        {/* Says why nothing shows but the markers. */}
        <NetworkBanner />
      </>
    ),
  }),
};
