import type { ModularFolder } from 'shared/core/domain/record/types';
import { usePinClusters } from '../clusters/usePinClusters';
import type { RoomMapNavigation } from '../types';
import { ModularFoldersListForMap } from './ModularFoldersListForMap';

/** Records that no map can part open as a list, which leads to each of them. */
export function useModularFolderClusterConfig({ onMarkerAction }: Pick<RoomMapNavigation, 'onMarkerAction'>) {
  const { clusterConfig, panel } = usePinClusters<ModularFolder>();
  const modularFolderListPanel = (
    <ModularFoldersListForMap
      {...panel}
      onRowPress={({ id, schemaId }) => onMarkerAction({ type: 'folder', folderId: id, schemaId })}
    />
  );
  return { clusterConfig, modularFolderListPanel };
}
