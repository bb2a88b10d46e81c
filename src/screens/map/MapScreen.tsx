import { lazy, Suspense } from 'react';
import { NetworkBanner } from 'shared/components/networkBanner';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';
import { Preloader } from 'shared/uiKit';
import { keepCovered, type ScreenRecord, useRouteService } from 'src/navigation';
import { MapHeader } from './MapHeader';
import type { MapParams } from './types';

const MapController = lazy(() =>
  untilLoaded(async () => ({ default: (await import('./MapController')).MapController })),
);

/** A map, loaded when the first one is looked at. */
export const LazyMap = ({ context }: MapParams) => (
  <Suspense fallback={<Preloader absoluteFill transparent />}>
    <MapController context={context} />
  </Suspense>
);

const home = { location: 'Home' } as const;

const MapRoute = () => <LazyMap context={useRouteService<MapParams>().getParam('context', home)} />;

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
