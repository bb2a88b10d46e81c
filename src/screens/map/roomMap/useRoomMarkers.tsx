/*
 * Keeps the records and the media of a room up to date, reads both from the store and builds
 * markers for the kind that display asks for. The two kinds differ in their clusterAffiliation,
 * their size and the action that a press sends, while buildMapMarkers does the rest for both.
 */
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { useLiveMiniMedias } from 'shared/components/gallery';
import type { MapMarker } from 'shared/components/map/view';
import { formatGeolocatedModularFolders } from 'shared/core/domain/record';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { ModularFolderSelectors, useSubscribeToModularFolders } from 'shared/core/modules/modularFolder';
import { formatGeolocatedMiniMedias } from 'shared/core/modules/room';
import { buildMapMarkers } from '../buildMapMarkers';
import type { RoomMapNavigation } from '../types';
import { MiniMediaMarker } from './MiniMediaMarker';
import { ModularFolderMarker } from './ModularFolderMarker';

type RoomMarkersOptions = Pick<RoomMapNavigation, 'roomId' | 'schemaId' | 'display' | 'onMarkerAction'>;

/** The records or the photos of a room that have a place. */
export function useRoomMarkers({ roomId, schemaId, display, onMarkerAction }: RoomMarkersOptions) {
  // Both kinds are followed whatever display says, since hooks can't depend on a condition. A
  // change of display therefore only has to build other markers.
  useSubscribeToModularFolders(roomId);
  useLiveMiniMedias(roomId);
  const folders = useSelector(
    ModularFolderSelectors.selectGeolocatedModularFoldersWithRoomIdAndSchemaId({ roomId, schemaId }),
  );
  const photos = useSelector(MiniMediaSelectors.selectGeolocatedMiniMedias(roomId));
  const markers = useMemo((): readonly MapMarker[] => {
    if (display === 'folder') {
      return buildMapMarkers(
        formatGeolocatedModularFolders(folders),
        { clusterAffiliation: 'folder', renderType: 'small' },
        (element) => (
          <ModularFolderMarker
            geolocatedElement={element}
            onMarkerAction={(folderId, schemaId) => onMarkerAction({ type: 'folder', folderId, schemaId })}
          />
        ),
      );
    }
    // Whatever isn't 'folder' ends here. Photos that are still undefined count as an empty list,
    // so there are no markers for now.
    return buildMapMarkers(
      formatGeolocatedMiniMedias(photos ?? []),
      { clusterAffiliation: 'media', renderType: 'big' },
      (element) => (
        <MiniMediaMarker
          geolocatedElement={element}
          onMarkerAction={(messageId) => onMarkerAction({ type: 'media', messageId })}
        />
      ),
    );
  }, [display, folders, photos, onMarkerAction]);
  // Undefined photos mean that they are still to come, an empty list that there are none: the
  // first gives true, the second false, and both have no markers. For records this is never true.
  return { isLoading: display === 'media' && photos === undefined, markers };
}
