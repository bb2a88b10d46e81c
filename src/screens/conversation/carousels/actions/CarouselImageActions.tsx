/*
 * Puts the buttons for a photo in a row: share it, draw on it, and see or change where it was
 * taken. Sharing and drawing both work on one copy of the file on the device, and the photo's page
 * supplies the rest through its props.
 */
import { useTranslation } from 'react-i18next';
import type { ImageAttachment } from 'shared/core/domain/attachment';
import { CarouselIconButton } from 'shared/uiKit';
import type { CarouselPageProps } from '../pages/types';
import { GeolocationAction } from './GeolocationAction';
import { ShareAction } from './ShareAction';
import { useCopyOnceStaying } from './useCopyOnceStaying';
import { useOpenPhotoEditor } from './useOpenPhotoEditor';

export function CarouselImageActions<Item>({
  item,
  roomId,
  attachment,
  uploadContext,
  onClose,
  onLocationChange,
}: CarouselPageProps<Item, ImageAttachment>) {
  const { t } = useTranslation();
  // One copy serves both buttons, so the file isn't asked for separately by each. Until the page
  // has been open for a moment, the copy is requested without an address.
  const copy = useCopyOnceStaying(attachment.original.downloadUrl);
  const { edit, isAwaited } = useOpenPhotoEditor({ picture: attachment, copy, uploadContext, onClose });
  return (
    <>
      <ShareAction copy={copy} geolocation={attachment.geolocation} />
      <CarouselIconButton icon="edit-04" accessibilityLabel={t('editPhoto')} onPress={edit} isLoading={isAwaited} />
      <GeolocationAction
        roomId={roomId}
        attachment={attachment}
        onLocationChange={onLocationChange && ((geolocation) => onLocationChange(item, geolocation))}
      />
    </>
  );
}
