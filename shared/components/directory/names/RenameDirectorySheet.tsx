/*
 * Fills the name sheet with a folder's present name and dispatches the new one. The folder's
 * parentId goes along so that the name can be compared with its siblings.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import type { Directory } from 'shared/core/domain/directory';
import { DirectoryActions } from 'shared/core/modules/directory';
import { DirectoryNameSheet } from './DirectoryNameSheet';

type RenameDirectorySheetProps = { open: boolean; onClose: () => void; directory: Directory };

export function RenameDirectorySheet({ open, onClose, directory }: RenameDirectorySheetProps) {
  const { id: directoryId, roomId, parentId, name } = directory;
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const rename = (newDirectoryName: string) => {
    // The sheet lets an unchanged name through, so confirming without an edit just closes it.
    if (newDirectoryName !== name) dispatch(DirectoryActions.rename({ roomId, directoryId, newDirectoryName }));
    // Closes right after the dispatch, without waiting for its outcome.
    onClose();
  };
  return (
    <DirectoryNameSheet
      open={open}
      onClose={onClose}
      roomId={roomId}
      parentId={parentId}
      currentName={name}
      validateActionLabel={t('validate')}
      onApply={rename}
    />
  );
}
