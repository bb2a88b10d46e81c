/*
 * Chooses the photo or the film page for a message and turns the rights of the user into
 * callbacks. A right that is lacking becomes an undefined callback. Changes of the location go to
 * the store, and deleting goes through the hook for removing messages.
 */
import { useMemo } from 'react';
import { useDispatch } from 'react-redux';
import { Guard } from 'shared/core/modules/actor';
import { actions } from 'shared/core/modules/message';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { useRemoveMessage } from '../../useRemoveMessage';
import type { MediaMessage } from '../selectors';
import { CarouselImage } from './CarouselImage';
import { CarouselVideo } from './CarouselVideo';

type MessagePageProps = {
  message: MediaMessage;
  index: number;
  roomId: string;
  canDelete: boolean;
  onAnswer?: () => void;
  onClose: () => void;
};

/** The photo or film of a message. */
export function MessagePage({ message, canDelete, ...props }: MessagePageProps) {
  const { roomId } = props;
  const dispatch = useDispatch();
  const canEditGeolocation = Guard.use('Message.editGeolocation', message);
  const removeMessage = useRemoveMessage({ roomId });
  // Memoised so that the page gets the same object until the room changes.
  const uploadContext = useMemo<MediaSenderContext>(() => ({ type: 'room', roomId }), [roomId]);
  // This return has to stay below the hooks, which must run in the same order at each render.
  if (!message.attachment) return null;
  // canDelete was taken out of props above, so the pages see only its result, onDelete.
  const page = { ...props, item: message, uploadContext, onDelete: canDelete ? removeMessage : undefined };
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
