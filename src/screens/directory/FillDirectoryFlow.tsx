/*
 * Opens a gallery picker for one kind of media and files what was chosen there into the folder.
 * The dispatched action carries no message ids, only the folder, the room and the loader, whose
 * success closes the panel.
 */
import { useDispatch } from 'react-redux';
import { GalleryPickerPanel } from 'shared/components/gallery';
import { useLoader } from 'shared/components/loader';
import type { Directory } from 'shared/core/domain/directory';
import { actions } from 'shared/core/modules/message';
import { useEnsureOnline } from 'shared/core/modules/networkGate';

/**
 * The keys double as the `type` handed to the picker, and the props take their type from them, so
 * a further kind needs only an entry that the picker knows too.
 */
const kinds = {
  image: { name: 'FillDirectoryPhotoGalleryPicker', prefix: 'fillDirectoryFromPhotoGallery' },
  document: { name: 'FillDirectoryDocumentGalleryPicker', prefix: 'fillDirectoryFromDocumentGallery' },
} as const;

type FillDirectoryFlowProps = { directory: Directory; type: keyof typeof kinds; open: boolean; onClose: () => void };

/** Files photos or documents that were sent in the room already. Stays open when that fails. */
export function FillDirectoryFlow({ directory, type, open, onClose }: FillDirectoryFlowProps) {
  const { id: directoryId, roomId } = directory;
  const { name, prefix } = kinds[type];
  const dispatch = useDispatch();
  const { loaderId, loading } = useLoader({ prefix, onSuccess: onClose });
  const fill = useEnsureOnline(
    () => dispatch(actions.attachInDirectoryFromSelection({ directoryId, roomId, loaderId })),
    [],
  );
  return (
    <GalleryPickerPanel
      name={name}
      roomId={roomId}
      type={type}
      open={open}
      onClose={onClose}
      isLoading={loading}
      onSubmit={fill}
    />
  );
}
