import type { EntityState } from '@reduxjs/toolkit';
import type { Room, RoomMapDisplayMode, RoomMember, UserRoom } from '../../domain/room';
import type { Coordinates } from '../../runtime/helpers';

/** The gallery of a room's photos and videos, over its conversation. */
export type RoomCarouselState = { show: true; type: 'room'; messageId: string } | { show: false };

/** What a room's map shows. */
export type RoomMapState = {
  displayMode?: RoomMapDisplayMode;
  /** Whose records it shows. */
  schemaId?: string;
  visibleMarkerIds?: readonly string[];
  isMinZoom?: boolean;
};

export type MapCommand =
  | { type: 'zoomOnBounds'; boundsList: readonly Coordinates[] }
  | { type: 'zoomOnMapBounds' }
  | { type: 'centerOn'; coords: Coordinates };

/** What lists and maps that are shown together tell each other. */
export type GeolocationContext = {
  actions?: readonly MapCommand[];
  hover?: { readonly id?: string };
  select?: { readonly id?: string };
};

export type PoolRoomsFilters = {
  readonly visibility?: string;
  readonly statusId?: string;
  readonly labelIds?: readonly string[];
  readonly responsibleId?: string;
  readonly showArchived?: boolean;
};

/** Names one subscription to the rooms of a pool. */
export type PoolRoomsQuery = { readonly poolId: string; readonly filters?: PoolRoomsFilters };

export type PoolRoomsPage = {
  isLoading: boolean;
  hasError: boolean;
  results: { ids: readonly string[]; hasMore: boolean; cursor?: undefined };
};

export type RoomUiState = {
  /** By room id. */
  roomMemberLists: Readonly<Record<string, readonly RoomMember[]>>;
  roomCarousel?: RoomCarouselState;
  /** By room id. */
  map: Readonly<Record<string, RoomMapState>>;
  geolocation: GeolocationContext;
};

export type RoomDataState = {
  roomEntities: EntityState<Room, string>;
  /** The signed-in user's own views, by room id. There is one for every room that the user is known to be in. */
  roomUserHistoryEntities: EntityState<UserRoom, string>;
  /** By what `computeRoomSubscriptionFilterId` gives. */
  pages: Readonly<Record<string, PoolRoomsPage>>;
};

export type RoomState = { ui: RoomUiState; data: RoomDataState };

/** The part of the store's state that this domain's selectors read. */
export type RoomSlice = { room: RoomState };
