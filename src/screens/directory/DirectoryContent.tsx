/*
 * Shows what lies in one folder of a room, or what a search below it has found, with a footer for
 * adding or for handling selected files. `DirectoryContent` gets the folder and the filter from
 * its parent and keeps neither. An empty filter is what tells plain browsing from searching, for
 * the rows as well as for the empty state and the removal of files. Taking photos and picking
 * files report to one loader named after the folder, while the flow that adds a subfolder has a
 * loader of its own.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { AddDirectoryFlow, useAddingDirectory } from 'shared/components/directory';
import { useLoader } from 'shared/components/loader';
import { useMedia } from 'shared/components/media';
import type { Directory } from 'shared/core/domain/directory';
import { DirectorySelectors } from 'shared/core/modules/directory';
import { selectLoading } from 'shared/core/modules/loader';
import { selectors } from 'shared/core/modules/message';
import { selectIsFillingDirectory } from 'shared/core/modules/offlineMessage';
import { trackEvent } from 'shared/core/runtime/analytics';
import { HideWhenKeyboard, Preloader, Text } from 'shared/uiKit';
import { useNavigationService } from 'src/navigation';
import { DirectoryContentAddFooter } from './DirectoryContentAddFooter';
import { DirectoryListSelectionFooter } from './DirectoryListSelectionFooter';
import { getFilesOf, searchDirectory } from './directoryItems';
import { VirtualizedDirectoryList } from './VirtualizedDirectoryList';

/** What is found in the folder and below. Without a text to look for, that is nothing. */
function useFilteredDirectorySubItems(directoryId: string, filter: string) {
  // The folder itself comes first in this tree, which `searchDirectory` relies on to leave it out
  // of the folders found.
  const tree = useSelector(DirectorySelectors.selectSubDirectoriesOfDirectoryId(directoryId, filter === ''));
  // The search goes through every file of the tree, so it is repeated only when the tree or the
  // text has changed, not at each render.
  return useMemo(() => searchDirectory(tree, filter), [tree, filter]);
}

/** All that lies in the folder, or what a search has found. */
function useDirectoryItems(directory: Directory, filter: string) {
  // All of these hooks run whether or not there is a search, since React needs the same hooks in
  // the same order at each render. The choice between their results comes last.
  const directories = useSelector(DirectorySelectors.selectChildDirectories(directory.roomId, directory.id));
  const files = useMemo(() => getFilesOf(directory), [directory]);
  const found = useFilteredDirectorySubItems(directory.id, filter);
  return filter === '' ? { directories, files } : found;
}

/** The ways into the folder for what isn't in the room yet. */
function useNewFiles({ roomId, id: directoryId }: Directory) {
  const { openCamera, openFilePicker } = useMedia();
  // Whoever comes back to the folder sees that something is still on its way.
  const loaderId = `takePhotoInDirectory_${directoryId}`;
  // Camera and file picker share this target and its loader, so `isUploading` holds for either of
  // them. For a folder "d1" the loader is "takePhotoInDirectory_d1", which keeps the progress of
  // one folder out of another.
  const place = { type: 'directory', roomId, directoryId, loaderId } as const;
  return {
    takePhoto: () => void openCamera({ ...place, source: 'camera' }),
    pickFiles: () => void openFilePicker({ ...place, source: 'file' }),
    isUploading: useSelector(selectLoading(loaderId)),
    isWaiting: useSelector(selectIsFillingDirectory(directoryId)),
  };
}

export function DirectoryContent({ directory, filter }: { directory: Directory; filter: string }) {
  const { id: directoryId, roomId } = directory;
  const navigationService = useNavigationService();
  const items = useDirectoryItems(directory, filter);
  const { t } = useTranslation();
  const { takePhoto, pickFiles, isUploading, isWaiting } = useNewFiles(directory);
  // From the first selected file on, the footer for adding gives way to the one for the selection,
  // and it returns when the count is back at 0.
  const isSelecting = useSelector(selectors.selectMessageSelectionCount(roomId, 'directoryList')) > 0;
  const [isAdding, add, stopAdding] = useAddingDirectory(directoryId);
  const newDirectory = useLoader({ prefix: 'addDirectoryFromWorksiteFolder' });

  const openDirectory = (id: string) => {
    // The opened folder takes the place of this one, so going down three levels leaves one folder
    // screen to go back from, not four. The way up follows `parentId` instead.
    navigationService.replace('RoomDirectory', { roomId, directoryId: id });
    // `items` holds the rows of this render, so a folder that a search has found deeper down is
    // recognised as well as a direct child.
    const opened = items.directories.find((each) => each.id === id);
    // By now the navigation has been asked for. A folder that is no longer listed still opens, and
    // only the tracking is left out, as its name and depth are unknown.
    if (!opened) return;
    const { name: directory_name, depth: directory_level } = opened;
    const eventName = 'Click On Directory';
    trackEvent({ eventName, room_id: roomId, directory_id: id, directory_name, directory_level });
  };
  return (
    <View style={styles.content}>
      <VirtualizedDirectoryList
        directory={directory}
        {...items}
        isFiltered={filter !== ''}
        onPressDirectory={openDirectory}
      />
      {isUploading && (
        <View style={styles.uploading}>
          <Preloader transparent />
        </View>
      )}
      {isWaiting && <Text style={styles.waiting}>{t('attachInDirectoryAlert.waiting')}</Text>}
      {isSelecting ? (
        <DirectoryListSelectionFooter directory={directory} isSearching={filter !== ''} />
      ) : (
        <HideWhenKeyboard>
          <DirectoryContentAddFooter
            directory={directory}
            onTakePhoto={takePhoto}
            onOpenFilePicker={pickFiles}
            onAddDirectory={add}
          />
        </HideWhenKeyboard>
      )}
      <AddDirectoryFlow
        open={isAdding}
        onClose={stopAdding}
        roomId={roomId}
        parentId={directoryId}
        loaderId={newDirectory.loaderId}
        loading={newDirectory.loading}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1 },
  uploading: { height: 50, justifyContent: 'center' },
  waiting: { padding: 16, textAlign: 'center' },
});
