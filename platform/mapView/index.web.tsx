import { lazy, Suspense } from 'react';
import { untilLoaded } from '../internal/untilLoaded';
import type { Drawing, MapViewProps } from './contract';

export type * from './contract';
export { MarkerView } from './MarkerView';

// Several parts of the app have a map, and what they share would be loaded with its start.
const LeafletMap = lazy(() => untilLoaded(() => import('./LeafletMap')));

export const readKml = async (text: string): Promise<Drawing> =>
  (await untilLoaded(() => import('./readKml'))).readKml(text);

export const MapView = (props: MapViewProps) => (
  <Suspense>
    <LeafletMap {...props} />
  </Suspense>
);
