/*
 * Shows the photos and films of one column of a record over the whole screen, with what may be
 * done to them there. The outer component spreads the carousel's state from the store into the
 * sheet, which turns folder and column into a list of items. Each page then picks the photo or
 * film view for its item and hands it the actions that are allowed. Deleting and moving a photo go
 * back to the store under the same three keys: folder, attachment and column.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { Guard } from 'shared/core/modules/actor';
import {
  type ModularFolderCarouselContent,
  ModularFolderSelectors,
  OfflineModularFolderActions,
} from 'shared/core/modules/modularFolder';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { Sheet } from 'shared/uiKit';
import { MediaCarousel } from './MediaCarousel';
import { CarouselImage } from './pages/CarouselImage';
import { CarouselVideo } from './pages/CarouselVideo';
import { type RecordMedium, useCarouselAttachmentsInfo } from './useCarouselAttachmentsInfo';
import { useCarouselSheet } from './useCarouselSheet';

const getKey = ({ key }: RecordMedium) => key;

type PageProps = { item: RecordMedium; index: number; roomId: string; folderId: string; onClose: () => void };

/**
 * Returns a handler that only asks; the attachment goes once the person confirms. The type picks
 * the wording: 'video' gets the texts for films, and whatever else gets those for photos.
 */
function useDeleteAttachment(folderId: string) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  return ({ attachment: { id: attachmentId, type }, columnKey }: RecordMedium) => {
    const isVideo = type === 'video';
    newConfirmationAlert({
      title: t(isVideo ? 'confirmDeleteVideoTitle' : 'confirmDeletePhotoTitle'),
      message: t(isVideo ? 'confirmDeleteVideoFromFolderMessage' : 'confirmDeletePhotoFromFolderMessage'),
      onConfirm: () =>
        void dispatch(OfflineModularFolderActions.deleteAttachment({ id: folderId, attachmentId, columnKey })),
    });
  };
}

function AttachmentPage({ item, index, roomId, folderId, onClose }: PageProps) {
  const dispatch = useDispatch();
  const { attachment, columnKey, isLocked, isPhotoQualityHD } = item;
  const schemaId = useSelector(ModularFolderSelectors.selectModularFolderSchemaId(folderId)) ?? '';
  const canEditGeolocation = Guard.use('ModularFolder.editAttachmentGeolocation', attachment);
  const deleteAttachment = useDeleteAttachment(folderId);
  // Says where a photo that was drawn on is to be sent: to the same column of the same record.
  // Memoized, so the pages get the same object until one of its parts changes.
  const uploadContext = useMemo<MediaSenderContext>(
    () => ({ type: 'modularFolder', roomId, schemaId, modularFolderId: folderId, columnKey, isPhotoQualityHD }),
    [roomId, schemaId, folderId, columnKey, isPhotoQualityHD],
  );
  // A locked item gets no delete handler, whoever looks at it. The handler for the location below
  // needs the permission as well: with the permission but a locked item, both are undefined.
  const page = { index, item, roomId, uploadContext, onClose, onDelete: isLocked ? undefined : deleteAttachment };
  if (attachment.type === 'video') return <CarouselVideo {...page} attachment={attachment} />;
  return (
    <CarouselImage
      {...page}
      attachment={attachment}
      onLocationChange={
        canEditGeolocation && !isLocked
          ? (_, geolocation) =>
              dispatch(
                OfflineModularFolderActions.updateAttachmentGeolocation({
                  id: folderId,
                  attachmentId: attachment.id,
                  columnKey,
                  geolocation,
                }),
              )
          : undefined
      }
    />
  );
}

const ModularFolderCarouselSheet = Sheet({ default: 'overlay' }).create<ModularFolderCarouselContent>(
  () =>
    ({ roomId, folderId, column, initialIndex, onClose }) => {
      const items = useCarouselAttachmentsInfo(folderId, column);
      // Only a missing list draws nothing. An empty one still goes on to MediaCarousel, which
      // keeps the last items while somebody is drawing on a photo.
      if (!items) return null;
      return (
        <MediaCarousel
          items={items}
          initialIndex={initialIndex}
          keyExtractor={getKey}
          renderItem={(page) => <AttachmentPage {...page} roomId={roomId} folderId={folderId} onClose={onClose} />}
          onClose={onClose}
        />
      );
    },
);

/** The photos and films of a record. */
export function ModularFolderCarousel() {
  const carousel = useSelector(ModularFolderSelectors.selectModularFolderCarousel);
  const sheet = useCarouselSheet(carousel?.show);
  // The sheet's props come last, so they win over those of the same name in the carousel's state.
  return carousel?.show ? <ModularFolderCarouselSheet {...carousel} {...sheet} /> : null;
}
