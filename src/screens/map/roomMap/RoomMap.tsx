/*
 * Shows the records or the photos of a room, whichever useRoomMarkers builds, with a cluster
 * setting and a panel for each kind. Pressed clusters open their panel through those settings, and
 * the panels are rendered beside the layout rather than inside it. What the map reports back, the
 * visible markers and the reaching of its smallest zoom, goes to the store under the id of the
 * room.
 */
import { useCallback, useMemo } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { type GeolocatedElement, MapOrNoMarkers } from 'shared/components/map/view';
import { setMinZoomReachedForRoom, setVisibleMapMarkersForRoom } from 'shared/core/modules/room';
import { selectSchemaName } from 'shared/core/modules/schema';
import { MapControllerLayout } from '../MapControllerLayout';
import type { RoomMapNavigation } from '../types';
import { useMiniMediaClusterConfig } from './useMiniMediaClusterConfig';
import { useModularFolderClusterConfig } from './useModularFolderClusterConfig';
import { useRoomMarkers } from './useRoomMarkers';

/** Where the records of a room are, or where its photos were taken. */
export function RoomMap({ mapNavigation }: { mapNavigation: RoomMapNavigation }) {
  const { roomId, schemaId, geoDetail, initialCenter, onMarkerAction } = mapNavigation;
  const dispatch = useDispatch();
  const { isLoading, markers } = useRoomMarkers(mapNavigation);
  const { clusterConfig: folder, modularFolderListPanel } = useModularFolderClusterConfig({ onMarkerAction });
  const { clusterConfig: media, photoGalleryPanel } = useMiniMediaClusterConfig({ roomId });
  // The keys are the words that useRoomMarkers gives as clusterAffiliation, so a change to one has
  // to be made in both. The memo keeps the object the same until one of the settings changes.
  const clustersConfig = useMemo(() => ({ folder, media }), [folder, media]);
  const schemaName = useSelector(selectSchemaName(schemaId));
  // Only ids go to the store: visible elements a and b arrive there as the list of 'a' and 'b'. An
  // empty list is sent on as well.
  const noteVisible = useCallback(
    (elements: readonly GeolocatedElement[]) =>
      dispatch(setVisibleMapMarkersForRoom({ roomId, visibleMarkerIds: elements.map(({ id }) => id) })),
    [dispatch, roomId],
  );
  return (
    <>
      <MapControllerLayout>
        <MapOrNoMarkers
          isLoading={isLoading}
          markers={markers}
          initialCenter={initialCenter}
          geoDetail={geoDetail}
          enableClustering
          clustersConfig={clustersConfig}
          trackingInfo={{ map_type: 'conversation', schema_id: schemaId, schema_name: schemaName }}
          onVisibleMarkersChange={noteVisible}
          onMinZoomReached={(newState) => dispatch(setMinZoomReachedForRoom({ roomId, newState }))}
        />
      </MapControllerLayout>
      {modularFolderListPanel}
      {photoGalleryPanel}
    </>
  );
}
