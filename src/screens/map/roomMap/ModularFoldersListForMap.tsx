/*
 * Lists the records of a cluster as cards in the sliding panel. The count in the title and the
 * rows come from the same items, and the height of a row follows the font scale.
 */
import { useTranslation } from 'react-i18next';
import { getModularFolderCardHeight, SimpleFolderCard } from 'shared/components/modular/card';
import type { ModularFolder } from 'shared/core/domain/record/types';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { ClusterListPanel } from '../clusters/ClusterListPanel';
import type { ClusterPanel } from '../clusters/useClusterPanel';

type ModularFoldersListForMapProps = ClusterPanel<ModularFolder> & { onRowPress: (folder: ModularFolder) => void };

export function ModularFoldersListForMap({ onRowPress, ...panel }: ModularFoldersListForMapProps) {
  const { t } = useTranslation();
  return (
    <ClusterListPanel
      {...panel}
      name="MapModularFolders"
      title={t('foldersWithCount', { count: panel.items.length })}
      itemHeight={getModularFolderCardHeight(useFontScale(), true)}
      renderItem={(folder) => (
        <SimpleFolderCard
          schemaId={folder.schemaId}
          modularFolderId={folder.id}
          onPress={() => {
            // The record is handed on first, then the panel closes. Closing only turns the open
            // flag off, so the items are still there while the panel slides away.
            onRowPress(folder);
            panel.onClose();
          }}
        />
      )}
    />
  );
}
