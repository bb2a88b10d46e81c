/*
 * Provides two pickers, for photos and for documents, that file what the room already holds into a
 * folder. Both are thin wrappers that fix the media type, the panel's name and the loader's
 * prefix, and leave the rest to one shared component. Submitting dispatches an action with the
 * loader's id, and the success of that loader calls `onClose`.
 */
import { useDispatch } from 'react-redux';
import { GalleryPickerPanel } from 'shared/components/gallery';
import { useLoader } from 'shared/components/loader';
import type { Directory } from 'shared/core/domain/directory';
import { actions } from 'shared/core/modules/message';
import { useEnsureOnline } from 'shared/core/modules/networkGate';

type FillDirectoryProps = { directory: Directory; open: boolean; onClose: () => void };
/**
 * Set by the two wrappers below and not by their callers, who pass only `FillDirectoryProps`.
 */
type FilledFrom = { type: 'image' | 'document'; name: string; prefix: string };

/** Files what was sent in the room already. Stays open when that fails. */
function FillDirectoryFlow({ directory, open, onClose, type, name, prefix }: FillDirectoryProps & FilledFrom) {
  const { id: directoryId, roomId } = directory;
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

/**
 * The fixed values stand after the spread props, so they would win over props of the same name.
 */
export const FillDirectoryFromPhotoGalleryFlow = (props: FillDirectoryProps) => (
  <FillDirectoryFlow
    {...props}
    type="image"
    name="FillDirectoryPhotoGalleryPicker"
    prefix="fillDirectoryFromPhotoGallery"
  />
);

export const FillDirectoryFromDocumentGalleryFlow = (props: FillDirectoryProps) => (
  <FillDirectoryFlow
    {...props}
    type="document"
    name="FillDirectoryDocumentGalleryPicker"
    prefix="fillDirectoryFromDocumentGallery"
  />
);
