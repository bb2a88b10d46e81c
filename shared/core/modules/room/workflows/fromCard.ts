import type { UnknownAction } from '@reduxjs/toolkit';
import type { Room } from '../../../domain/room';
import { RoomCardStateActions } from '../../roomCard/actions';
import type { MemberRoomCard, RoomCard } from '../../roomCard/types';
import { isMemberCard } from '../../roomCard/utils';
import { setRoom } from '../actions';

const { setFromSubscription, setPinnedRoomCards, addToLoaded, setRoomCard } = RoomCardStateActions;

function findReceivedCard(action: UnknownAction, roomId: string) {
  if (setRoomCard.match(action)) return action.payload.roomId === roomId ? action.payload.roomCard : undefined;
  const isList = setFromSubscription.match(action) || setPinnedRoomCards.match(action) || addToLoaded.match(action);
  return isList ? action.payload.roomCards[roomId] : undefined;
}

/** Reads what the back end says of a room, whenever it has just sent the user's own card of it. */
export const fromCard =
  <Value>(roomId: string, read: (roomCard: MemberRoomCard) => Value) =>
  (action: UnknownAction) => {
    const roomCard = findReceivedCard(action, roomId);
    return isMemberCard(roomCard) ? { value: read(roomCard) } : undefined;
  };

type Described = Pick<Room, 'emoji' | 'visibility'> & Pick<MemberRoomCard, 'properties'>;

/** The same for what the room says itself, too, while it's open. */
export const fromRoomOrCard = <Value>(roomId: string, read: (described: Described) => Value) => {
  const readCard = fromCard(roomId, read);
  return (action: UnknownAction) => {
    if (!setRoom.match(action) || action.payload.room.id !== roomId) return readCard(action);
    const { room } = action.payload;
    return { value: read({ ...room, properties: room.record.properties }) };
  };
};

/**
 * The same for what a new message changes by itself: it makes the room unread, and brings it back from the archive. From
 * then on the card is right, whatever the user had chosen before.
 */
export const fromCardUntilMessage = <Value>(
  known: RoomCard | undefined,
  roomId: string,
  read: (roomCard: MemberRoomCard) => Value,
) => {
  const readCard = fromCard(roomId, (roomCard) => roomCard);
  return (action: UnknownAction) => {
    const roomCard = readCard(action)?.value;
    const isSame = roomCard && roomCard.lastMessageInfo?.id === known?.lastMessageInfo?.id;
    return isSame ? { value: read(roomCard) } : undefined;
  };
};
