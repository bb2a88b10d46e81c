/*
 * Builds the list of options for one folder: rename, download and delete, in that order. Rename
 * and delete depend on guards, while download is offered to everybody. Renaming is left to the
 * caller through a callback, whereas downloading and deleting are dispatched from here. Deleting
 * goes through a confirmation first, and then usually leads to the place that held the folder.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { useLoaderState } from 'shared/components/loader';
import { type Directory, ROOT_DIRECTORY_ID } from 'shared/core/domain/directory';
import { Guard } from 'shared/core/modules/actor';
import { DirectoryActions } from 'shared/core/modules/directory';
import { selectors } from 'shared/core/modules/message';
import { navigationService } from 'shared/core/runtime/navigationService';
import type { MenuAction } from 'shared/uiKit';

/** Where the folder was. */
function showParent({ roomId, parentId }: Directory): void {
  // The top of a room has a screen of its own and takes no directoryId. A folder within another
  // leads to that other one.
  if (parentId === ROOT_DIRECTORY_ID) navigationService.navigate('ConversationFolder', { roomId });
  else navigationService.navigate('RoomDirectory', { roomId, directoryId: parentId });
}

type DirectoryMenuOptions = {
  directory: Directory;
  onOpenRenameDirectoryDialog: () => void;
  /** Before people are asked whether they mean it. */
  onPromptDelete?: () => void;
};

/** What the user may do to a folder itself. */
export function useDirectoryMenuActions(menu: DirectoryMenuOptions) {
  const { directory, onOpenRenameDirectoryDialog, onPromptDelete } = menu;
  const { id: directoryId, roomId } = directory;
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const canRename = Guard.use('Directory.rename');
  const canDelete = Guard.use('Directory.delete');
  const isFiling = useSelector(selectors.selectIsInSelectionFlow({ roomId, selectionType: 'attach' }));
  // Each folder has its own loader, so folder 42 uses "downloadDirectory42" and its download
  // doesn't show as loading on another folder. The same id has to be read below and sent with the
  // download.
  const loaderId = `downloadDirectory${directoryId}`;
  const { loading: isDownloading } = useLoaderState(loaderId);

  const download: MenuAction = {
    label: t('download'),
    icon: 'download-01',
    loading: isDownloading,
    onClick: () => dispatch(DirectoryActions.downloadDirectory({ roomId, directoryId, loaderId })),
  };
  const rename: MenuAction = {
    label: t('directoryActions.rename'),
    icon: 'edit-02',
    onClick: onOpenRenameDirectoryDialog,
  };
  const remove: MenuAction = {
    label: t('del'),
    icon: 'trash-03',
    destructive: true,
    // The caller's callback runs before the alert appears, which lets EditDirectoryMenu close its
    // menu first. Nothing is removed until the alert is confirmed.
    onClick() {
      onPromptDelete?.();
      newConfirmationAlert({
        title: t('directory.removeFolderConfirmationTitle'),
        message: t('directory.removeFolderConfirmationMessage'),
        confirmText: t('del'),
        // The parent is taken from the directory this closure holds, so it doesn't have to be
        // looked up once the removal has been dispatched.
        onConfirm() {
          dispatch(DirectoryActions.remove({ roomId, directoryId }));
          // Who looks for a place for messages would lose them by leaving.
          if (!isFiling) showParent(directory);
        },
      });
    },
  };
  const options = [...(canRename ? [rename] : []), download, ...(canDelete ? [remove] : [])];
  return { options, isDownloading };
}
