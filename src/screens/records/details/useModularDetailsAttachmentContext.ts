/*
 * Builds the object through which a record's attachment columns add, import, show and delete
 * files. Camera and gallery get a context that says where a photo belongs, while picked documents
 * and deletions are dispatched as offline actions. Imports from the conversation go through two
 * instances of one hook, for images and for documents. Their panels are returned next to the
 * object, and the caller has to render them or the import handlers would show nothing.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { useMedia } from 'shared/components/media';
import type { ModularDetailsAttachmentContext } from 'shared/components/modular/details';
import type { SchemaColumn } from 'shared/core/domain/schema';
import { filePicker } from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';
import { getModularFolderLoadingId, selectLoaderState } from 'shared/core/modules/loader';
import {
  ModularFolderSelectors,
  ModularFolderStateActions,
  OfflineModularFolderActions,
} from 'shared/core/modules/modularFolder';
import { selectRoomTitle } from 'shared/core/modules/room';
import { getModularTranslationKey, type MediaSenderContext } from 'shared/core/runtime/helpers';
import { useModularDetailConversationAttachementContext } from './useModularDetailConversationAttachementContext';

/** Nothing can be dragged onto a phone's screen. */
const ignoreDrop = () => () => {};

/** What the attachment columns of a record do, and the panels that open for them. */
export function useModularDetailsAttachmentContext(roomId: string, schemaId: string, folderId: string) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const folderTitle = useSelector(ModularFolderSelectors.selectModularFolderTitle(folderId));
  const roomTitle = useSelector(selectRoomTitle(roomId)) ?? '';
  // The whole loader state, because which columns are asked about is known only when
  // isLoadingColumn is called. It is a dependency of the memo below, so a change in it rebuilds
  // the context and the columns see the new count.
  const loaders = useSelector(selectLoaderState);
  const { openCamera, openGallery } = useMedia();
  const record = { roomId, schemaId, modularFolderId: folderId };
  const images = useModularDetailConversationAttachementContext({ ...record, type: 'image' });
  const documents = useModularDetailConversationAttachementContext({ ...record, type: 'document' });
  // The hooks return a new object on each render, which would rebuild the memo below each time;
  // these callbacks are memoized and can serve as its dependencies.
  const openImportImagesFromConversationModal = images.openImportFromConversationModal;
  const openImportDocumentFromConversationModal = documents.openImportFromConversationModal;
  const attachmentContext = useMemo((): ModularDetailsAttachmentContext => {
    const toSenderContext = ({ key, photoQualityHD = false }: SchemaColumn<'attachment'>): MediaSenderContext => ({
      type: 'modularFolder',
      roomId,
      schemaId,
      modularFolderId: folderId,
      columnKey: key,
      isPhotoQualityHD: photoQualityHD,
    });
    return {
      folderTitle,
      roomTitle,
      openImportImagesFromConversationModal,
      openImportDocumentFromConversationModal,
      onDrop: ignoreDrop,
      onDropFiles: ignoreDrop,
      // Two steps: the call with a column gives the handler for that column, and only the call of
      // that handler opens the camera. The gallery and document entries work the same way.
      openCamera: (column) => () => void openCamera(toSenderContext(column)),
      onPickImages: (column) => () => void openGallery(toSenderContext(column)),
      onPickDocuments:
        ({ key }) =>
        () =>
          void filePicker.pickDocuments().then(
            (files) =>
              files &&
              dispatch(OfflineModularFolderActions.addAttachment({ id: folderId, roomId, columnKey: key, files })),
            (error) => {
              // As the second argument of then, this hears of a failed pick only, not of an error
              // thrown while dispatching. A pick that ends without files is no failure: the check
              // on files just skips the dispatch.
              console.error('Pick documents', error);
              dispatch(showError({ title: t(getModularTranslationKey('uploadError')) }));
            },
          ),
      // The id is made of record and column, so a count of 2 marks that one column as loading. A
      // column without a loader entry falls back to 0 and counts as idle.
      isLoadingColumn: ({ key }) => (loaders[getModularFolderLoadingId(folderId, key)]?.loadingCounter ?? 0) > 0,
      openCarousel: ({ key: column }, initialIndex) =>
        void dispatch(ModularFolderStateActions.openCarousel({ roomId, folderId, column, initialIndex })),
      onDelete(column, { id: attachmentId }) {
        // An empty or missing title takes the wording without one, as the other would have a gap
        // where the title goes.
        const question = folderTitle ? 'confirmDeleteMessageWithFolderTitle' : 'confirmDeleteMessage';
        newConfirmationAlert({
          title: t('confirmDeleteDocumentTitle'),
          message: t(getModularTranslationKey(question, column), { folderTitle }),
          confirmText: t('del'),
          onConfirm: () =>
            void dispatch(
              OfflineModularFolderActions.deleteAttachment({ id: folderId, attachmentId, columnKey: column.key }),
            ),
        });
      },
    };
  }, [
    t,
    dispatch,
    roomId,
    schemaId,
    folderId,
    folderTitle,
    roomTitle,
    loaders,
    openCamera,
    openGallery,
    openImportImagesFromConversationModal,
    openImportDocumentFromConversationModal,
  ]);
  return {
    attachmentContext,
    renderAttachImageToFolderModal: images.renderAttachToFolderModals,
    renderAttachDocumentToFolderModal: documents.renderAttachToFolderModals,
  };
}
