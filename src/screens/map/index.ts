/*
 * Ties the route name Map to its params and its screen for the navigation.
 */
import type { ScreenRecords } from 'src/navigation';
import { MapScreen } from './MapScreen';
import type { MapParams } from './types';

export { MapController } from './MapController';

export type MapRoutes = { Map: MapParams };

export const mapScreens: ScreenRecords<MapRoutes> = { Map: MapScreen };
