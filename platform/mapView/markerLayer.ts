import { createContext } from 'react';
import type { Coordinates } from './contract';

/** Puts an element on a browser's map, and gives what takes it away. */
export type MarkerLayer = (element: HTMLElement, coordinates: Coordinates, zIndex: number) => () => void;

export const MarkerLayerContext = createContext<MarkerLayer | undefined>(undefined);
