/*
 * Lets files from a room's conversation be put into an attachment column of a record. Opening
 * remembers the column and shows a gallery panel, submitting dispatches an action for that record
 * and column, and the loader's success closes the panel. One instance serves one type of file, and
 * its caller has to render the returned element.
 */
import { useCallback, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { GalleryPickerPanel } from 'shared/components/gallery';
import { useLoader } from 'shared/components/loader';
import type { SchemaColumn } from 'shared/core/domain/schema';
import { actions } from 'shared/core/modules/message';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { selectRoomIsExternal } from 'shared/core/modules/room';
import { useBooleanState } from 'shared/uiKit/hooks';

type RecordFiles = { roomId: string; schemaId: string; modularFolderId: string; type: 'image' | 'document' };

/** Fills the attachment columns of a record with what was sent in its room already. */
export function useModularDetailConversationAttachementContext(files: RecordFiles) {
  const { roomId, schemaId, modularFolderId: folderId, type } = files;
  const dispatch = useDispatch();
  const folderTitle = useSelector(ModularFolderSelectors.selectModularFolderTitle(folderId));
  const isRoomExternal = useSelector(selectRoomIsExternal(roomId));
  const [columnKey, setColumnKey] = useState<string>();
  const [isOpen, open, close] = useBooleanState();
  // Ties the action to the panel: attach sends loaderId along, loading shows on the panel and
  // success closes it. The type in the prefix tells the image and document instances of one record
  // apart.
  const { loaderId, loading } = useLoader({ prefix: `fillModularFolderFromConversation-${type}`, onSuccess: close });

  const openImportFromConversationModal = useCallback(
    ({ key }: SchemaColumn<'attachment'>) => {
      // Opening alone would show nothing, as the panel isn't rendered while the key is undefined.
      // The key stays after closing, so from the first opening on the panel remains mounted.
      setColumnKey(key);
      open();
    },
    [open],
  );
  const attach = useEnsureOnline(() => {
    const record = { roomId, schemaId, folderId, folderTitle, isRoomExternal };
    dispatch(actions.attachToFolderFromSelection({ ...record, columnKey, loaderId }));
  }, []);
  // Most people who look at a record never import anything.
  const renderAttachToFolderModals = columnKey !== undefined && (
    <GalleryPickerPanel
      name="FillDirectoryPhotoGalleryPicker"
      roomId={roomId}
      type={type}
      open={isOpen}
      onClose={close}
      isLoading={loading}
      onSubmit={attach}
    />
  );
  return { openImportFromConversationModal, renderAttachToFolderModals };
}
