/*
 * Offers to download the selected files of a folder and, to those who may, to remove them from it.
 * The selection is read from the store under the source "directoryList", the same that the list's
 * file cards use. Removal goes through `getRemovals`, which sorts the selected messages by the
 * folders they have to leave.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { DOWNLOAD_DIRECTORY_LIST_LOADER_ID, REMOVE_DIRECTORY_LIST_LOADER_ID } from 'shared/components/directory';
import { SelectionFooter, useGalleryFooterActions } from 'shared/components/gallery';
import type { Directory } from 'shared/core/domain/directory';
import { Guard } from 'shared/core/modules/actor';
import { DirectorySelectors } from 'shared/core/modules/directory';
import { actions, selectors } from 'shared/core/modules/message';
import { getRemovals } from './directoryItems';

type DirectoryListSelectionFooterProps = { directory: Directory; isSearching: boolean };

/** What can be done with the selected files of a folder. */
export function DirectoryListSelectionFooter({ directory, isSearching }: DirectoryListSelectionFooterProps) {
  const { roomId } = directory;
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const selection = { roomId, selectionSource: 'directoryList' } as const;
  const messageIds = useSelector(selectors.selectMessageSelectionAsArray(roomId, 'directoryList'));
  // Starts with the folder on screen, which `getRemovals` takes from the first place, followed by
  // those below it.
  const tree = useSelector(DirectorySelectors.selectSubDirectoriesOfDirectoryId(directory.id));
  const downloadLoaderId = DOWNLOAD_DIRECTORY_LIST_LOADER_ID;
  const { onDownload } = useGalleryFooterActions({ ...selection, downloadLoaderId });
  const canRemove = Guard.use('Directory.removeFile');
  // Dispatches once for each folder that loses files, all under the same loader. Folders without a
  // selected file get no action, so an empty selection dispatches nothing.
  const remove = () => {
    for (const removal of getRemovals(tree, messageIds, isSearching)) {
      dispatch(actions.removeMessagesFromDirectory({ roomId, ...removal, loaderId: REMOVE_DIRECTORY_LIST_LOADER_ID }));
    }
  };
  return (
    <SelectionFooter
      {...selection}
      options={[{ label: t('download'), icon: 'download-01', onPress: onDownload }]}
      moreOptions={canRemove ? [{ label: t('directoryActions.remove'), icon: 'link-broken-01', onPress: remove }] : []}
    />
  );
}
