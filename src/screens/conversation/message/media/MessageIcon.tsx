/*
 * Lays up to two icons over a photo, one inside the other: the quality badge at the bottom left
 * goes around the photo, and the place icon at the bottom right goes around both. With known
 * coordinates the place icon opens the room's map there. Without them it shows a question mark,
 * and a user who may edit can press it to mount a location editor above the messages, whose result
 * is dispatched to the store.
 */
import { type ReactNode, useEffect } from 'react';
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
import { useShowAboveMessages } from '../AboveMessages';
import { CornerWithIcon } from './CornerWithIcon';

type MediaMessage = Extract<UserMessage, { type: 'image' | 'video' }>;
type MessageIconProps = { message: MediaMessage; roomId: string; children: ReactNode };

/**
 * A video makes size false, and an image may have none yet. In both cases, as for a photo that
 * isn't rated "hd", the children come back without a wrapper.
 */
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

/**
 * Has no button of its own: mounting it is what opens the editor, through the effect that runs
 * once.
 */
function PhotoPlaceEditor({ message, roomId }: Omit<MessageIconProps, 'children'>) {
  const dispatch = useDispatch();
  const { id: messageId, attachment } = message;
  const { editLocation, LocationEditorPanel, LocationEditorSheet } = useLocationEditor({
    panelName: 'MediaLocationEditor',
    context: { mediaId: attachment?.id, roomId, source: 'conversation' },
    thumbnailUrl: attachment?.original.downloadUrl,
    onLocationChange: (geolocation) =>
      dispatch(actions.MessageActions.updateAttachmentGeolocation({ roomId, messageId, geolocation })),
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: it's there to be open
  useEffect(editLocation, []);
  // The hook hands back both forms of the editor, and just one is rendered: the panel on native,
  // the sheet elsewhere.
  return isNative() ? LocationEditorPanel : LocationEditorSheet;
}

/** Says that nobody knows where the photo was taken. Whoever may tell can do so here. */
function UnknownPlaceIcon({ message, roomId, children }: MessageIconProps) {
  const { t } = useTranslation();
  // Without this right onIconPress stays undefined, which makes CornerWithIcon disable the press
  // and announce an image instead of a button.
  const canEdit = Guard.use('Message.editGeolocation', message);
  const showAboveMessages = useShowAboveMessages();
  const editLocation = () => showAboveMessages(<PhotoPlaceEditor message={message} roomId={roomId} />);
  return (
    <CornerWithIcon
      icon="question-marker"
      accessibilityLabel={t('openMap')}
      onIconPress={canEdit ? editLocation : undefined}
    >
      {children}
    </CornerWithIcon>
  );
}

/** A photo with what is good to know of it in its corners. */
export function MessageIcon({ message, roomId, children }: MessageIconProps) {
  const { t } = useTranslation();
  const photo = <QualityIcon message={message}>{children}</QualityIcon>;
  const coords = message.type === 'image' ? message.attachment?.geolocation?.coords : undefined;
  // Until the message is persisted neither the map nor the editor is offered. The quality badge
  // doesn't depend on that and stays.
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
