import { useMemo } from 'react';
import { MapOrNoMarkers } from 'shared/components/map/view';
import { useRoomCards } from 'shared/components/roomCard';
import { useAppRoomFilters } from 'shared/components/roomFilters';
import { type RoomCard, RoomCardUtils } from 'shared/core/modules/roomCard';
import { buildMapMarkers } from '../buildMapMarkers';
import { usePinClusters } from '../clusters/usePinClusters';
import { MapControllerLayout } from '../MapControllerLayout';
import type { RoomsMapNavigation } from '../types';
import { RoomCardListForMap } from './RoomCardListForMap';
import { RoomMarker } from './RoomMarker';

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

const trackingInfo = { map_type: 'conversation_list' } as const;

/** The rooms that the home list shows, at their places. */
export function RoomsMap({ mapNavigation: { geoDetail, onMarkerAction } }: { mapNavigation: RoomsMapNavigation }) {
  const { poolId, filters } = useAppRoomFilters();
  const { pinnedRoomCards, otherRoomCards, isLoading } = useRoomCards({ poolId, filters, loadAll: true });
  const roomCards = useMemo(() => [...pinnedRoomCards, ...otherRoomCards], [pinnedRoomCards, otherRoomCards]);
  const markers = useRoomsMarkers(roomCards, onMarkerAction);
  const { clusterConfig: room, panel } = usePinClusters<RoomCard>();
  const clustersConfig = useMemo(() => ({ room }), [room]);
  return (
    <>
      <MapControllerLayout isLoading={isLoading}>
        <MapOrNoMarkers
          isLoading={false}
          markers={markers}
          geoDetail={geoDetail}
          enableClustering
          clustersConfig={clustersConfig}
          trackingInfo={trackingInfo}
        />
      </MapControllerLayout>
      <RoomCardListForMap {...panel} onRowPress={onMarkerAction} />
    </>
  );
}
