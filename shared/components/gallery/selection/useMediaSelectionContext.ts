/*
 * Connects a gallery to the message selection that the store keeps for a room. The type picks the
 * selection source, the kinds of media that make up the total, and the texts. From these come the
 * title and the flags for the screen, while the handlers write to the store and the new values
 * return through the selectors. Nothing is kept in local state, so components that use the same
 * room and type agree with each other.
 */
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import { actions, selectors } from 'shared/core/modules/message';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';

/**
 * The source has to be the one that the footer and its actions read for the same screen. The
 * directory also counts videos, so its total differs from that of the documents.
 */
const kinds = {
  image: {
    source: 'photoGallery',
    counted: ['image'],
    title: 'photoGalleryHeader',
    filteredTitle: 'photoGalleryHeaderFiltered',
    selectingTitle: 'imagesSelected',
  },
  document: {
    source: 'documentGallery',
    counted: ['document'],
    title: 'documentGalleryHeader',
    filteredTitle: 'documentGalleryHeader',
    selectingTitle: 'documentsSelected',
  },
  directory: {
    source: 'directoryList',
    counted: ['image', 'video', 'document'],
    title: 'documentGalleryHeader',
    filteredTitle: 'documentGalleryHeader',
    selectingTitle: 'documentsSelected',
  },
} as const;

type MediaSelectionOptions = { roomId: string; medias: readonly MiniMedia[]; type: keyof typeof kinds };

/** What is selected in a gallery of a room, and how to change it. A room has one selection, of one screen at a time. */
export function useMediaSelectionContext({ roomId, medias, type }: MediaSelectionOptions) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { source, counted, ...titles } = kinds[type];
  const selectionCount = useSelector(selectors.selectMessageSelectionCount(roomId, source));
  const currentSource = useSelector(selectors.selectMessageSelectionSource(roomId));
  const total = useSelector(MiniMediaSelectors.selectMiniMediasCount(roomId, counted));
  const isSelecting = selectionCount > 0;
  // While photos are selected, the document gallery of the same room gets false here, until that
  // selection is gone.
  const allowSelection = currentSource === undefined || currentSource === source;

  const handleSelect = useCallback(
    (messageIds: readonly string[], selectState: boolean) =>
      dispatch(
        actions.toggleSelectMessages({
          roomId,
          selectionType: 'notDefined',
          selectionSource: source,
          messageIds,
          selectState,
        }),
      ),
    [dispatch, roomId, source],
  );
  // Names no source, so it also clears what another screen has selected in this room.
  const handleClearSelection = useCallback(
    () => dispatch(actions.deselectMessage({ roomId, all: true })),
    [dispatch, roomId],
  );
  /** Leaves what is selected as it is. */
  const handleCloseFlow = useCallback(
    () => dispatch(actions.setMessageSelectionProperties({ roomId, selectionType: 'notDefined', status: undefined })),
    [dispatch, roomId],
  );

  function getTitle(): string {
    if (allowSelection && isSelecting) return t(titles.selectingTitle, { count: selectionCount });
    // A list as long as the total counts as unfiltered. With 12 of 40 photos the filtered title
    // gets both numbers. The two texts of documents are the same key, so there the numbers are
    // passed but the wording doesn't switch.
    return medias.length === total ? t(titles.title) : t(titles.filteredTitle, { count: medias.length, total });
  }
  return {
    selectionCount,
    isSelecting,
    allowSelection,
    title: getTitle(),
    headerCloseIcon: isSelecting ? 'x-close' : 'chevron-left',
    handleSelect,
    handleClearSelection,
    handleCloseFlow,
  } as const;
}
