import { useIsFocused } from '@react-navigation/native';
import { useEffect, useMemo } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { Guard } from 'shared/core/modules/actor';
import { CarouselStateActions } from 'shared/core/modules/app';
import { actions, MessageHelper, utils } from 'shared/core/modules/message';
import { selectRoomCarousel } from 'shared/core/modules/room';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { Sheet } from 'shared/uiKit';
import { MediaCarousel } from './MediaCarousel';
import { CarouselImage } from './pages/CarouselImage';
import { CarouselVideo } from './pages/CarouselVideo';
import { type MediaMessage, selectRoomCarouselData } from './selectors';
import { useCarouselSheet } from './useCarouselSheet';
import { useRemoveMessage } from './useRemoveMessage';

type PageProps = { item: MediaMessage; index: number; roomId: string; onClose: () => void };

function MessagePage({ item: message, index, roomId, onClose }: PageProps) {
  const dispatch = useDispatch();
  const canDelete = Guard.use('Message.delete', message);
  const canEditGeolocation = Guard.use('Message.editGeolocation', message);
  const removeMessage = useRemoveMessage({ roomId });
  const uploadContext = useMemo<MediaSenderContext>(() => ({ type: 'room', roomId }), [roomId]);
  if (!message.attachment) return null;
  const answer = () => {
    dispatch(actions.setReplyingSourceMessage(roomId, message.id));
    onClose();
  };
  const page = {
    index,
    item: message,
    roomId,
    uploadContext,
    onClose,
    onAnswer: MessageHelper.isPersisted(message) ? answer : undefined,
    onDelete: canDelete ? removeMessage : undefined,
  };
  if (message.attachment.type === 'video') return <CarouselVideo {...page} attachment={message.attachment} />;
  return (
    <CarouselImage
      {...page}
      attachment={message.attachment}
      onLocationChange={
        canEditGeolocation
          ? ({ id: messageId }, geolocation) =>
              dispatch(actions.MessageActions.updateAttachmentGeolocation({ roomId, messageId, geolocation }))
          : undefined
      }
    />
  );
}

const RoomCarouselSheet = Sheet({ default: 'overlay' }).create<{ roomId: string }>(() => ({ roomId, onClose }) => {
  const data = useSelector(selectRoomCarouselData(roomId));
  if (!data) return null;
  return (
    <MediaCarousel
      items={data.messages}
      initialIndex={data.initialIndex}
      keyExtractor={utils.getKeyFromMessage}
      renderItem={(page) => <MessagePage {...page} roomId={roomId} onClose={onClose} />}
      onClose={onClose}
    />
  );
});

/** The photos and films of the room's conversation. */
export function RoomCarousel({ roomId }: { roomId: string }) {
  const dispatch = useDispatch();
  const carousel = useSelector(selectRoomCarousel);
  // Another conversation may lie below this one.
  const isShown = useIsFocused() && carousel?.show === true;
  const sheet = useCarouselSheet(isShown);
  // Whoever leaves from here for another screen, such as to send a photo anew, comes back to the conversation itself.
  useEffect(() => {
    if (isShown) return () => void dispatch(CarouselStateActions.close());
  }, [dispatch, isShown]);
  return isShown ? <RoomCarouselSheet {...sheet} roomId={roomId} /> : null;
}
