/*
 * Shows a folder as a card that opens it on a press and brings up its menu on a long press. The
 * rename entry of the menu merely sets a flag here, and the flag opens the sheet that is rendered
 * beside the card. Name and confirmation come from the folder passed in, while the count is read
 * from the store by the folder's id.
 */
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ActionCard } from 'shared/components/actionCard';
import type { Directory } from 'shared/core/domain/directory';
import { DirectorySelectors } from 'shared/core/modules/directory';
import { ContextMenus, Preloader } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { IconSize } from 'shared/uiKit/theme';
import { useDirectoryMenuActions } from './menu/useDirectoryMenuActions';
import { RenameDirectorySheet } from './names/RenameDirectorySheet';

type DirectoryListCardProps = {
  directory: Directory;
  disabled?: boolean;
  onPress: (directoryId: string) => void;
};

/** A folder with the number of files in it and below. One that the back end hasn't confirmed can't be opened yet. */
export function DirectoryListCard({ directory, disabled = false, onPress }: DirectoryListCardProps) {
  // A folder without the flag counts as confirmed.
  const { id, name, optimistic = false } = directory;
  // At zero the description is left out, so an empty folder shows no number.
  const fileCount = useSelector(DirectorySelectors.selectChildFileCount(id));
  const [isRenaming, rename, closeRenaming] = useBooleanState();
  // The hook that builds the menu also tells whether a download runs. That brings up the spinner
  // but, unlike a missing confirmation, doesn't disable the card: the folder can still be opened
  // meanwhile.
  const { options, isDownloading } = useDirectoryMenuActions({ directory, onOpenRenameDirectoryDialog: rename });
  const menu = ContextMenus.useGlobal({ data: options });
  return (
    <>
      <ActionCard
        testID={`ide2e-ticket-${name}`}
        text={name}
        ellipsizeMode="middle"
        iconName="folder-fill"
        description={fileCount > 0 ? String(fileCount) : undefined}
        content={
          optimistic || isDownloading ? (
            <View style={styles.spinner}>
              <Preloader size="small" transparent />
            </View>
          ) : undefined
        }
        showBracket={!optimistic}
        disabled={disabled || optimistic}
        greyedWhenDisabled
        action={() => onPress(id)}
        onLongPress={menu.open}
      />
      <RenameDirectorySheet open={isRenaming} onClose={closeRenaming} directory={directory} />
    </>
  );
}

const styles = StyleSheet.create({ spinner: { width: IconSize.MEDIUM, height: IconSize.MEDIUM } });
