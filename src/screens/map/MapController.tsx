/*
 * The place that the map was opened from becomes one of three maps: useMapNavigation turns the
 * context into a mapNavigation, whose geoDetail alone picks the map that is drawn and given that
 * same object.
 */
import type { MapContext } from 'shared/components/map/mapButton';
import { ModularFolderMap } from './recordMap/ModularFolderMap';
import { RoomMap } from './roomMap/RoomMap';
import { RoomsMap } from './roomsMap/RoomsMap';
import { useMapNavigation } from './useMapNavigation';

/** The map that belongs to where it was opened from. */
export function MapController({ context }: { context: MapContext }) {
  const mapNavigation = useMapNavigation(context);
  switch (mapNavigation.geoDetail) {
    case 'rooms':
      return <RoomsMap mapNavigation={mapNavigation} />;
    case 'room':
      return <RoomMap mapNavigation={mapNavigation} />;
    case 'modularFolder':
      return <ModularFolderMap mapNavigation={mapNavigation} />;
  }
}
