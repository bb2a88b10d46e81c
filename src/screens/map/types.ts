import type { MapContext } from 'shared/components/map/mapButton';
import type { Coordinates } from 'shared/core/runtime/helpers';

export type MapParams = { context: MapContext };

/** What a press on something in a room's map is about. */
export type RoomMarkerAction =
  | { type: 'folder'; folderId: string; schemaId: string }
  /** The message that a photo came with. */
  | { type: 'media'; messageId: string };

export type RoomsMapNavigation = { geoDetail: 'rooms'; onMarkerAction: (roomId: string) => void };

export type RoomMapNavigation = {
  geoDetail: 'room';
  roomId: string;
  /** Whose records it shows; all, without one. */
  schemaId?: string;
  initialCenter?: Coordinates;
  /** The room's records, or its photos. */
  display: 'folder' | 'media';
  onMarkerAction: (action: RoomMarkerAction) => void;
};

export type ModularFolderMapNavigation = {
  geoDetail: 'modularFolder';
  roomId: string;
  modularFolderId: string;
  /** Gets the place of a photo or film among all those of the record. */
  onMarkerAction: (originalIndex: number) => void;
};

/** Which map to show, and where it leads. */
export type MapNavigation = RoomsMapNavigation | RoomMapNavigation | ModularFolderMapNavigation;
