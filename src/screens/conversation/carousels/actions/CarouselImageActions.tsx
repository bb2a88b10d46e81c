import { useTranslation } from 'react-i18next';
import { useOnceThere } from 'shared/components/fileRows';
import type { ImageAttachment } from 'shared/core/domain/attachment';
import type { CarouselPageProps } from '../pages/types';
import { FileButton } from './FileButton';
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
  const path = useCopyOnceStaying(attachment.original.downloadUrl);
  const edit = useOpenPhotoEditor({ picture: attachment, uploadContext, onClose });
  const editing = useOnceThere(path, (copy) => void edit(copy));
  return (
    <>
      <ShareAction path={path} geolocation={attachment.geolocation} />
      <FileButton
        icon="edit-04"
        accessibilityLabel={t('editPhoto')}
        onPress={editing.press}
        isAwaited={editing.isAwaited}
      />
      <GeolocationAction
        roomId={roomId}
        attachment={attachment}
        onLocationChange={onLocationChange && ((geolocation) => onLocationChange(item, geolocation))}
      />
    </>
  );
}
