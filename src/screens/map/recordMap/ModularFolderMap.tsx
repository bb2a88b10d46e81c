import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { SimpleMediaMarker } from 'shared/components/map/markers';
import { MapOrNoMarkers } from 'shared/components/map/view';
import { formatGeolocatedModularFolderAttachments, formatGeolocatedModularFolders } from 'shared/core/domain/record';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectSchemaName } from 'shared/core/modules/schema';
import { useNavigationService } from 'src/navigation';
import { buildMapMarkers } from '../buildMapMarkers';
import { MapControllerLayout } from '../MapControllerLayout';
import { ModularFolderMarker } from '../roomMap/ModularFolderMarker';
import type { ModularFolderMapNavigation } from '../types';

type MarkersOptions = Pick<ModularFolderMapNavigation, 'modularFolderId' | 'onMarkerAction'>;

function useModulerFolderMarkers({ modularFolderId, onMarkerAction }: MarkersOptions) {
  const attachments = useSelector(ModularFolderSelectors.selectModularFolderGeolocatedAttachments(modularFolderId));
  return useMemo(
    () =>
      buildMapMarkers(formatGeolocatedModularFolderAttachments(attachments), { renderType: 'small' }, (attachment) => (
        <SimpleMediaMarker attachment={attachment} onMarkerAction={onMarkerAction} />
      )),
    [attachments, onMarkerAction],
  );
}

/** The record itself, which leads back to it. */
function useOwnMarker(modularFolderId: string) {
  const navigationService = useNavigationService();
  const record = useSelector(ModularFolderSelectors.selectOfflineModularFolder(modularFolderId));
  return useMemo(
    () =>
      buildMapMarkers(formatGeolocatedModularFolders(record ? [record] : []), { renderType: 'small' }, (element) => (
        <ModularFolderMarker geolocatedElement={element} onMarkerAction={() => navigationService.goBack()} />
      )),
    [record, navigationService],
  );
}

/** Where the photos and films of a record were taken. Without any, it shows the place that the record names. */
export function ModularFolderMap({ mapNavigation }: { mapNavigation: ModularFolderMapNavigation }) {
  const { geoDetail, modularFolderId } = mapNavigation;
  const mediaMarkers = useModulerFolderMarkers(mapNavigation);
  const ownMarker = useOwnMarker(modularFolderId);
  const schemaId = useSelector(ModularFolderSelectors.selectModularFolderSchemaId(modularFolderId));
  const schemaName = useSelector(selectSchemaName(schemaId));
  return (
    <MapControllerLayout>
      <MapOrNoMarkers
        isLoading={false}
        markers={mediaMarkers.length > 0 ? mediaMarkers : ownMarker}
        geoDetail={geoDetail}
        trackingInfo={{ map_type: 'record', schema_id: schemaId, schema_name: schemaName }}
      />
    </MapControllerLayout>
  );
}
