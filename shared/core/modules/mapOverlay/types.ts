import type { MapOverlay } from '../../domain/pool';
import type { OptimisticState } from '../../offline/optimisticBundle';

export type MapOverlayData = {
  /** By id, of the pool that was received last. */
  overlays: Readonly<Record<string, MapOverlay>>;
  /** The ids of those that maps draw, by pool id. */
  selectedOverlays: Readonly<Record<string, readonly string[]>>;
};

export type MapOverlayState = { data: MapOverlayData; optimistic: OptimisticState };

/** The part of the store's state that this domain's selectors read. */
export type MapOverlaySlice = { mapOverlay: MapOverlayState };
