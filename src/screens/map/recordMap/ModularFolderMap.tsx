/*
 * Reads the attachments of one record that have a place from the store, turns them into small
 * markers and shows them on a map. The record's schema is looked up along the way, but only for
 * the tracking info. The attachments come straight from the store, so the map is never told that
 * it's loading.
 */
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { SimpleMediaMarker } from 'shared/components/map/markers';
import { MapOrNoMarkers } from 'shared/components/map/view';
import { formatGeolocatedModularFolderAttachments } from 'shared/core/domain/record';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectSchemaName } from 'shared/core/modules/schema';
import { buildMapMarkers } from '../buildMapMarkers';
import { MapControllerLayout } from '../MapControllerLayout';
import type { ModularFolderMapNavigation } from '../types';

type MarkersOptions = Pick<ModularFolderMapNavigation, 'modularFolderId' | 'onMarkerAction'>;

/**
 * The markers are built anew only when the attachments or onMarkerAction change. A handler that is
 * new in each render would undo that. No clusterAffiliation is given, since this map has no
 * settings for clusters.
 */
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

/** Where the photos and films of a record were taken. */
export function ModularFolderMap({ mapNavigation }: { mapNavigation: ModularFolderMapNavigation }) {
  const { geoDetail, modularFolderId } = mapNavigation;
  const markers = useModulerFolderMarkers(mapNavigation);
  // The name takes two steps: the record gives the id of its schema, and that id gives the name.
  const schemaId = useSelector(ModularFolderSelectors.selectModularFolderSchemaId(modularFolderId));
  const schemaName = useSelector(selectSchemaName(schemaId));
  return (
    <MapControllerLayout>
      <MapOrNoMarkers
        isLoading={false}
        markers={markers}
        geoDetail={geoDetail}
        trackingInfo={{ map_type: 'record', schema_id: schemaId, schema_name: schemaName }}
      />
    </MapControllerLayout>
  );
}
