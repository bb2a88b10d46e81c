import { useSelector } from 'react-redux';
import { useMediaSelectionContext } from 'shared/components/gallery/selection';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import { selectIsLoading } from 'shared/core/modules/loader';

export const DOWNLOAD_DIRECTORY_LIST_LOADER_ID = 'downloadFromDirectoryFrom-directoryList';
export const REMOVE_DIRECTORY_LIST_LOADER_ID = 'removeFromDirectoryFrom-directoryList';

type DirectoryListOptions = { roomId: string; medias: readonly MiniMedia[] };

/** What all lists of a folder's files have in common. While something happens to the selected ones, they rest. */
export function useDirectoryListContext({ roomId, medias }: DirectoryListOptions) {
  const isDownloading = useSelector(selectIsLoading(DOWNLOAD_DIRECTORY_LIST_LOADER_ID));
  const isRemoving = useSelector(selectIsLoading(REMOVE_DIRECTORY_LIST_LOADER_ID));
  const { isSelecting } = useMediaSelectionContext({ roomId, medias, type: 'directory' });
  return { isFileCardDisabled: isDownloading || isRemoving, isSelecting };
}
