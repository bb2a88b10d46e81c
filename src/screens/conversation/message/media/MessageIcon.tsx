import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { useLocationEditor } from 'shared/components/place';
import type { UserMessage } from 'shared/core/domain/message';
import { imageHelper } from 'shared/core/files';
import { Guard } from 'shared/core/modules/actor';
import { actions, MessageHelper } from 'shared/core/modules/message';
import { trackEvent } from 'shared/core/runtime/analytics';
import { isNative } from 'shared/core/runtime/isNative';
import { navigationService } from 'src/navigation';
import { CornerWithIcon } from './CornerWithIcon';

type MediaMessage = Extract<UserMessage, { type: 'image' | 'video' }>;
type MessageIconProps = { message: MediaMessage; roomId: string; children: ReactNode };

function QualityIcon({ message, children }: Omit<MessageIconProps, 'roomId'>) {
  const { t } = useTranslation();
  const size = message.type === 'image' && message.attachment?.size;
  if (!size || imageHelper.getQualityFromDimension(size) !== 'hd') return children;
  return (
    <CornerWithIcon direction="bottomLeft" icon="hd-on-2" accessibilityLabel={t('imageHD')}>
      {children}
    </CornerWithIcon>
  );
}

/** Says that nobody knows where the photo was taken. Whoever may tell can do so here. */
function UnknownPlaceIcon({ message, roomId, children }: MessageIconProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const canEdit = Guard.use('Message.editGeolocation', message);
  const { id: messageId, attachment } = message;
  const { editLocation, LocationEditorPanel, LocationEditorSheet } = useLocationEditor({
    panelName: 'MediaLocationEditor',
    context: { mediaId: attachment?.id, roomId, source: 'conversation' },
    thumbnailUrl: attachment?.original.downloadUrl,
    onLocationChange: (geolocation) =>
      dispatch(actions.MessageActions.updateAttachmentGeolocation({ roomId, messageId, geolocation })),
  });
  return (
    <>
      <CornerWithIcon
        icon="question-marker"
        accessibilityLabel={t('openMap')}
        onIconPress={canEdit ? editLocation : undefined}
      >
        {children}
      </CornerWithIcon>
      {isNative() ? LocationEditorPanel : LocationEditorSheet}
    </>
  );
}

/** A photo with what is good to know of it in its corners. */
export function MessageIcon({ message, roomId, children }: MessageIconProps) {
  const { t } = useTranslation();
  const photo = <QualityIcon message={message}>{children}</QualityIcon>;
  const coords = message.type === 'image' ? message.attachment?.geolocation?.coords : undefined;
  if (!MessageHelper.isPersisted(message)) return photo;
  if (!coords) {
    return (
      <UnknownPlaceIcon message={message} roomId={roomId}>
        {photo}
      </UnknownPlaceIcon>
    );
  }
  const openMap = () => {
    navigationService.openRoomMapOnPhotoGallery({ roomId, coords });
    const { id, type } = message;
    trackEvent({ eventName: 'Click On Message Map Button', room_id: roomId, message_id: id, message_type: type });
  };
  return (
    <CornerWithIcon icon="map-04" accessibilityLabel={t('openMap')} onIconPress={openMap}>
      {photo}
    </CornerWithIcon>
  );
}
