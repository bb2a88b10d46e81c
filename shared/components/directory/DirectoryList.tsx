/*
 * Draws folder cards and then file cards in one group, and reports presses and selections to its
 * caller through callbacks. Folders beyond the crop size go into a part that unfolds, with its
 * button below. The folders come from the props, but whether they are loaded comes from the store,
 * so the spinner can stand above cards that are already there.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { FileCard } from 'shared/components/gallery/fileCard';
import type { Directory } from 'shared/core/domain/directory';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import { DirectorySelectors } from 'shared/core/modules/directory';
import { Collapsible, Icon, Preloader, Pressable, Spacing, Text } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { DetailGroup } from './DetailGroup';
import { DirectoryListCard } from './DirectoryListCard';
import { useDirectoryListContext } from './useDirectoryListContext';

type DisplayMoreButtonProps = { onPress: () => void; isOn: boolean; moreCount: number };

/** Unfolds the rest of a list, and folds it again. */
function DisplayMoreButton({ onPress, isOn, moreCount }: DisplayMoreButtonProps) {
  const { t } = useTranslation();
  // The count is that of the folded folders, not of all of them.
  const text = isOn ? t('showLess') : t('displayMoreCount', { count: moreCount });
  // The handler is wrapped so that the press event doesn't reach it as an argument.
  return (
    <Pressable accessibilityLabel={text} style={dimmedWhilePressed(styles.more)} onPress={() => onPress()}>
      <Icon name={isOn ? 'chevron-up' : 'chevron-down'} color="ACTION_CTA" />
      <Text color="ACTION_CTA">{text}</Text>
    </Pressable>
  );
}

/**
 * The renderer is handed down so that a folded card behaves just like a visible one, with the same
 * press handler and the same disabling.
 */
type FoldedDirectoriesProps = { directories: readonly Directory[]; renderCard: (directory: Directory) => ReactNode };

/**
 * The state lives here, so it is lost once nothing is left to fold and this part unmounts. If the
 * list grows past the crop size again, it starts folded.
 */
function FoldedDirectories({ directories, renderCard }: FoldedDirectoriesProps) {
  const [isUnfolded, unfold, fold] = useBooleanState();
  return (
    <>
      <Collapsible open={isUnfolded}>
        <DetailGroup>{directories.map(renderCard)}</DetailGroup>
      </Collapsible>
      <DisplayMoreButton isOn={isUnfolded} moreCount={directories.length} onPress={isUnfolded ? fold : unfold} />
    </>
  );
}

type DirectoryListProps = {
  roomId: string;
  /** The folder that holds the files. */
  directoryId: string;
  /**
   * They show in the order given; nothing here sorts them, so the order also decides which ones
   * are folded.
   */
  directories: readonly Directory[];
  files?: readonly MiniMedia[];
  /** For a selection that folders don't take. */
  disableIncompatible?: boolean;
  style?: StyleProp<ViewStyle>;
  onPressDirectory: (directoryId: string) => void;
  /**
   * Gets the ids of messages, and true for selecting them or false for taking them out of the
   * selection.
   */
  onSelect?: (messageIds: readonly string[], selected: boolean) => void;
  /** The sheet in which a new folder gets its name. */
  newDirectoryElement?: ReactNode;
  /** How many folders show before the others are asked for. */
  cropListSize?: number;
};

/**
 * One shared array, because a new [] as the default would be another reference at each render and
 * look like a change to whatever compares the files.
 */
const noFiles: readonly MiniMedia[] = [];

/** Folders and files within a page that scrolls by itself. */
export function DirectoryList({
  roomId,
  directoryId,
  directories,
  files = noFiles,
  disableIncompatible = false,
  style,
  onPressDirectory,
  onSelect,
  newDirectoryElement,
  cropListSize = directories.length,
}: DirectoryListProps) {
  // Selecting concerns the list as a whole: once it is on, it is forced on each file card, where a
  // press then selects instead of opening.
  const { isSelecting, isFileCardDisabled } = useDirectoryListContext({ roomId, medias: files });
  const areLoaded = useSelector(DirectorySelectors.selectAreDirectoriesLoaded(roomId));
  const renderCard = (directory: Directory) => (
    <DirectoryListCard
      key={directory.id}
      directory={directory}
      disabled={disableIncompatible}
      onPress={onPressDirectory}
    />
  );
  // Without a crop size the slice starts at the end of the list, so it is empty and no button
  // shows. Nine folders with a crop size of eight leave one here.
  const folded = directories.slice(cropListSize);
  return (
    <>
      <DetailGroup style={style}>
        {!areLoaded && <Preloader transparent size="small" />}
        {directories.slice(0, cropListSize).map(renderCard)}
        {folded.length > 0 && <FoldedDirectories directories={folded} renderCard={renderCard} />}
        {files.map((media) => (
          <FileCard
            key={media.id}
            media={media}
            directoryId={directoryId}
            hideDirectories
            selectionSource="directoryList"
            trackingSource="directory"
            forceSelection={isSelecting}
            disabled={isFileCardDisabled}
            onSelect={onSelect}
          />
        ))}
      </DetailGroup>
      {newDirectoryElement}
    </>
  );
}

const styles = StyleSheet.create({
  more: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S4 },
});
