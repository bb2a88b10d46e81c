/*
 * Draws folders and files as one list, or a notice when there are neither. The parent decides what
 * the rows are and says through `isFiltered` whether they come from a search, which here only
 * changes the notice. Presses on a folder go up to the parent, while selecting files goes through
 * the shared selection context.
 */
import { FlatList, StyleSheet, View } from 'react-native';
import { DetailGroupSeparator, DirectoryListCard, useDirectoryListContext } from 'shared/components/directory';
import { FileCard, useMediaSelectionContext } from 'shared/components/gallery';
import type { Directory } from 'shared/core/domain/directory';
import { EmptyState, NoResultFooter, Spacing } from 'shared/uiKit';
import type { FiledMedia } from './directoryItems';

type Row = Directory | FiledMedia;

/**
 * Tells the two kinds of row apart by the key `media`, so a `Directory` must not get a field of
 * that name.
 */
const isFile = (row: Row): row is FiledMedia => 'media' in row;
/**
 * A search may list a file once for each folder that holds it, so its id alone would not be
 * unique. File "7" in folders "a" and "b" gets the keys "a-7" and "b-7".
 */
const getKey = (row: Row) => (isFile(row) ? `${row.directoryId}-${row.media.id}` : row.id);

type VirtualizedDirectoryListProps = {
  /** The one on screen. */
  directory: Directory;
  directories: readonly Directory[];
  files: readonly FiledMedia[];
  /** By a search. */
  isFiltered: boolean;
  onPressDirectory: (directoryId: string) => void;
};

/** Folders, then files. There may be many: only those in view are drawn. */
export function VirtualizedDirectoryList(props: VirtualizedDirectoryListProps) {
  const { directory, directories, files, isFiltered, onPressDirectory } = props;
  const selection = { roomId: directory.roomId, medias: directory.files };
  const { isSelecting, isFileCardDisabled } = useDirectoryListContext(selection);
  const { handleSelect } = useMediaSelectionContext({ ...selection, type: 'directory' });
  // The order of the screen is made here: folders stay ahead of files, each group in the order it
  // was passed.
  const rows = [...directories, ...files];
  const testID = `directory-list-${directory.name}`;
  // Comes after the hooks, which have to run for an empty folder too. The notice carries the same
  // `testID` as the list, so a test finds the folder either way.
  if (rows.length === 0) {
    return (
      <View testID={testID} style={styles.empty}>
        {isFiltered ? <NoResultFooter /> : <EmptyState type="folders" />}
      </View>
    );
  }
  return (
    <FlatList
      testID={testID}
      data={rows}
      keyExtractor={getKey}
      renderItem={({ item }) =>
        isFile(item) ? (
          <FileCard
            media={item.media}
            directoryId={item.directoryId}
            hideDirectories
            selectionSource="directoryList"
            trackingSource="directory"
            forceSelection={isSelecting}
            disabled={isFileCardDisabled}
            onSelect={handleSelect}
          />
        ) : (
          <DirectoryListCard directory={item} onPress={onPressDirectory} />
        )
      }
      ItemSeparatorComponent={DetailGroupSeparator}
      keyboardShouldPersistTaps="handled"
      style={styles.list}
      contentContainerStyle={styles.rows}
    />
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  rows: { padding: Spacing.S16 },
  empty: { flex: 1, justifyContent: 'center' },
});
