import type { MapViewHandle } from 'platform/mapView';
import { createContext, type RefObject } from 'react';

/** For markers, which may have to be brought to where all of them can be seen. */
export const MapHandleContext = createContext<RefObject<MapViewHandle | null>>({ current: null });
