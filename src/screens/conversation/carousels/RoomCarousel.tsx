/*
 * Shows the photos and films of a conversation over the whole screen, as long as that conversation
 * has the focus and the store wants the carousel open. The sheet reads messages and starting index
 * for the room, and each page adds what may be done with its message: delete it or answer it.
 * Closing goes through the store, also when the screen loses the focus.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { Guard } from 'shared/core/modules/actor';
import { CarouselStateActions } from 'shared/core/modules/app';
import { actions, MessageHelper, utils } from 'shared/core/modules/message';
import { selectRoomCarousel } from 'shared/core/modules/room';
import { Sheet } from 'shared/uiKit';
import { MediaCarousel } from './MediaCarousel';
import { MessagePage } from './pages/MessagePage';
import { type MediaMessage, selectRoomCarouselData } from './selectors';
import { useCarouselSheet } from './useCarouselSheet';

type PageProps = { item: MediaMessage; index: number; roomId: string; onClose: () => void };

function RoomPage({ item: message, ...props }: PageProps) {
  const dispatch = useDispatch();
  const canDelete = Guard.use('Message.delete', message);
  // Marks the message as the one being answered, then closes the carousel, so that the person is
  // back in the conversation to write.
  const answer = () => {
    dispatch(actions.setReplyingSourceMessage(props.roomId, message.id));
    props.onClose();
  };
  // A message that isn't persisted yet can't be answered, so its page gets no handler at all.
  const onAnswer = MessageHelper.isPersisted(message) ? answer : undefined;
  return <MessagePage {...props} message={message} canDelete={canDelete} onAnswer={onAnswer} />;
}

const RoomCarouselSheet = Sheet({ default: 'overlay' }).create<{ roomId: string }>(() => ({ roomId, onClose }) => {
  const data = useSelector(selectRoomCarouselData(roomId));
  if (!data) return null;
  return (
    <MediaCarousel
      items={data.messages}
      initialIndex={data.initialIndex}
      keyExtractor={utils.getKeyFromMessage}
      renderItem={(page) => <RoomPage {...page} roomId={roomId} onClose={onClose} />}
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
  // Gets the combined value and not the store's flag alone, so the sheet also counts as closed
  // when another screen takes the focus.
  const sheet = useCarouselSheet(isShown);
  // Whoever leaves from here for another screen, such as to send a photo anew, comes back to the conversation itself.
  useEffect(() => {
    // The cleanup runs when `isShown` turns false, be it through the focus or the store, and when
    // the component unmounts. Without it the flag would stay true after leaving, and the carousel
    // would open again on the way back.
    if (isShown) return () => void dispatch(CarouselStateActions.close());
  }, [dispatch, isShown]);
  return isShown ? <RoomCarouselSheet {...sheet} roomId={roomId} /> : null;
}
