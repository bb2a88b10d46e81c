import type { ScreenRecords } from 'src/navigation';
import { MapScreen } from './MapScreen';
import type { MapParams } from './types';

export { LazyMap } from './MapScreen';

export type MapRoutes = { Map: MapParams };

export const mapScreens: ScreenRecords<MapRoutes> = { Map: MapScreen };
