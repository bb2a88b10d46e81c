import { lazy, type ReactNode, type Ref, Suspense } from 'react';
import type { Geolocation } from 'shared/core/domain/geolocation';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';
import { MapPlaceholder } from './MapPlaceholder';
import { useStartRegion } from './useStartRegion';

// Only who looks at a place needs the map.
const PlaceMap = lazy(async () => ({ default: (await untilLoaded(() => import('./PlaceMap'))).PlaceMap }));

export type MapDisplayerHandle = {
  /** Moves the map to a place that the owner has already. */
  focusOnLocation(location: Geolocation): void;
  /** Waits until the owner has the place where the map was moved to, with its address if that comes soon. */
  whenNamed(): Promise<unknown>;
};

export type MapDisplayerProps = {
  ref?: Ref<MapDisplayerHandle>;
  location?: Geolocation;
  /** Gets each place that somebody moves the map to, and nothing when the map starts without any. */
  setLocation: (location?: Geolocation) => void;
  /** The map moves under a fixed pin, and its centre becomes the place. */
  isEditing: boolean;
  /** In place of that pin. */
  centerMarker?: ReactNode;
  /** Keeps a map without a place from starting. */
  forceSkeleton?: boolean;
  centerOnCoordinates?: Coordinates;
};

/** The map of one place. */
export function MapDisplayer({ forceSkeleton = false, centerOnCoordinates, ...props }: MapDisplayerProps) {
  const startRegion = useStartRegion({
    location: props.location,
    isWaiting: forceSkeleton,
    centerOnCoordinates,
    onGuess: () => props.setLocation(undefined),
  });
  if (!startRegion) return <MapPlaceholder />;
  return (
    <Suspense fallback={<MapPlaceholder />}>
      <PlaceMap {...props} startRegion={startRegion} />
    </Suspense>
  );
}
