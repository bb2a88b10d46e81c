/*
 * Takes the filters that the home list uses, loads the matching rooms and shows them as pins,
 * which cluster where they lie close. The state of loading steers three things: the preloader over
 * the map, the notice for an empty result and, through isSettled, what useFollowResults does with
 * new markers. That hook gives back the touch handlers which the layout puts around the map.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { MapNotice, MapOrNoMarkers } from 'shared/components/map/view';
import { useRoomCards } from 'shared/components/roomCard';
import { useAppRoomFilters } from 'shared/components/roomFilters';
import { type RoomCard, RoomCardUtils } from 'shared/core/modules/roomCard';
import { buildMapMarkers } from '../buildMapMarkers';
import { usePinClusters } from '../clusters/usePinClusters';
import { MapControllerLayout } from '../MapControllerLayout';
import type { RoomsMapNavigation } from '../types';
import { RoomCardListForMap } from './RoomCardListForMap';
import { RoomMarker } from './RoomMarker';
import { useFollowResults } from './useFollowResults';

function useRoomsMarkers(roomCards: readonly RoomCard[], onMarkerAction: RoomsMapNavigation['onMarkerAction']) {
  return useMemo(
    () =>
      buildMapMarkers(
        RoomCardUtils.formatGeolocatedRoomCards(roomCards),
        { clusterAffiliation: 'room', renderType: 'small' },
        (element) => <RoomMarker geolocatedElement={element} onMarkerAction={onMarkerAction} />,
      ),
    [roomCards, onMarkerAction],
  );
}

/**
 * One object for all renders, as nothing in it depends on the rooms.
 */
const trackingInfo = { map_type: 'conversation_list' } as const;

/** The rooms that the home list shows, at their places. */
export function RoomsMap({ mapNavigation: { geoDetail, onMarkerAction } }: { mapNavigation: RoomsMapNavigation }) {
  const { t } = useTranslation();
  const { poolId, filters } = useAppRoomFilters();
  const { pinnedRoomCards, otherRoomCards, ...list } = useRoomCards({ poolId, filters, loadAll: true });
  // Results are settled when nobody is typing, nothing loads and no more is to come. An error
  // counts as the end too: with more rooms left and no error this is false, with more left and an
  // error it's true.
  const isSettled = !list.isTyping && !list.isLoading && (!list.isThereMore || list.hasError);
  // Pinned rooms come first. Without the memo each render would make a new array, and with it all
  // the markers.
  const roomCards = useMemo(() => [...pinnedRoomCards, ...otherRoomCards], [pinnedRoomCards, otherRoomCards]);
  const markers = useRoomsMarkers(roomCards, onMarkerAction);
  const touches = useFollowResults({ filters, markers, isSettled });
  const { clusterConfig: room, panel } = usePinClusters<RoomCard>();
  // The key has to be the clusterAffiliation that useRoomsMarkers gives its markers.
  const clustersConfig = useMemo(() => ({ room }), [room]);
  // That nothing was found doesn't say that rooms have no places.
  const notice = isSettled ? <MapNotice text={t(list.hasError ? 'loadMoreError' : 'roomList.noResult')} /> : null;
  // The notice goes along only while there isn't a single card: null until the results settle,
  // then a text for the error or the empty result. With cards it's undefined, even if none of them
  // has a place.
  return (
    <>
      <MapControllerLayout isLoading={list.isLoading || (list.isThereMore && !list.hasError)} touches={touches}>
        <MapOrNoMarkers
          isLoading={false}
          markers={markers}
          geoDetail={geoDetail}
          enableClustering
          clustersConfig={clustersConfig}
          trackingInfo={trackingInfo}
          notice={roomCards.length === 0 ? notice : undefined}
        />
      </MapControllerLayout>
      <RoomCardListForMap {...panel} onRowPress={onMarkerAction} />
    </>
  );
}
