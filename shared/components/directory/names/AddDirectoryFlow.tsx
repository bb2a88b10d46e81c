import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { DirectoryActions } from 'shared/core/modules/directory';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { DirectoryNameSheet } from './DirectoryNameSheet';

type AddDirectoryFlowProps = {
  open: boolean;
  onClose: () => void;
  roomId: string;
  /** `ROOT_DIRECTORY_ID` for a folder at the top. */
  parentId: string;
  /** Under which the folder is made. */
  loaderId: string;
  loading: boolean;
};

export function AddDirectoryFlow({ open, onClose, roomId, parentId, loaderId, loading }: AddDirectoryFlowProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // Without a network the sheet stays, and with it the name.
  const add = useEnsureOnline((name: string) => {
    dispatch(DirectoryActions.add({ name, roomId, parentId, loaderId }));
    onClose();
  }, []);
  return (
    <DirectoryNameSheet
      open={open}
      onClose={onClose}
      roomId={roomId}
      parentId={parentId}
      loading={loading}
      validateActionLabel={t('create')}
      onApply={add}
    />
  );
}
