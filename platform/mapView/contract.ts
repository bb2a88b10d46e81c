import type { FeatureCollection, Geometry } from 'geojson';
import type { ComponentType, ReactElement, ReactNode, Ref } from 'react';

export type Coordinates = { latitude: number; longitude: number };
export type Region = Coordinates & { latitudeDelta: number; longitudeDelta: number };
/** In layout pixels. */
export type Edges = { top: number; right: number; bottom: number; left: number };

/** What the map shows once it rests. `zoom` counts as on maps of 256-pixel tiles: 0 shows the world in one of them. */
export type MapPosition = {
  region: Region;
  northEast: Coordinates;
  southWest: Coordinates;
  zoom: number;
};

export type MapViewHandle = {
  /** Shows all of them, with so much room around them. */
  fitToCoordinates(coordinates: readonly Coordinates[], options: { edges: Edges; isAnimated: boolean }): void;
  moveTo(region: Region, milliseconds: number): void;
  /** Brings this place to the middle, and comes no closer. */
  panTo(coordinates: Coordinates, milliseconds: number): void;
  /** Nothing before the map is ready, and once it has gone. */
  getPosition(): Promise<MapPosition | undefined>;
};

/** How a shape is drawn. What its document doesn't say is the map's to choose. */
export type DrawingLook = {
  stroke?: string;
  'stroke-width'?: number;
  'stroke-opacity'?: number;
  fill?: string;
  'fill-opacity'?: number;
};
export type Drawing = FeatureCollection<Geometry, DrawingLook>;

export type MapViewProps = {
  ref?: Ref<MapViewHandle>;
  initialRegion: Region;
  /** "hybrid" shows the ground from above, with roads and names. */
  type?: 'standard' | 'hybrid';
  minZoom?: number;
  maxZoom?: number;
  /** As soon as the person has allowed it; a map never asks. */
  showsUserPosition?: boolean;
  onUserPosition?: (coordinates: Coordinates) => void;
  /** Drawn over the map in this order. */
  overlays?: readonly Drawing[];
  /** The map can be moved and asked now. */
  onReady?: () => void;
  /** Called when the map rests after a move, the person's or the program's. */
  onRegionChange?: (position: MapPosition) => void;
  /** Beside all markers. */
  onPress?: (coordinates: Coordinates) => void;
  /** What lies on the map, each in a `MarkerView`. */
  children?: ReactNode;
};

/**
 * Fills its parent. It's heavy: load it with the screen that shows it, not with the app.
 */
export type MapView = ComponentType<MapViewProps>;

export type MarkerViewProps = {
  coordinates: Coordinates;
  /**
   * From the coordinates to the middle of the view, in layout pixels. Without it, the middle of the view's lower edge
   * stands on them.
   */
  centerOffset?: { x: number; y: number };
  zIndex?: number;
  children: ReactElement;
};

/** Holds a view to a place of the map, as large as it always is. */
export type MarkerView = ComponentType<MarkerViewProps>;
