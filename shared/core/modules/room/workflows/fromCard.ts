import type { UnknownAction } from '@reduxjs/toolkit';
import { RoomCardStateActions } from '../../roomCard/actions';
import type { MemberRoomCard } from '../../roomCard/types';
import { isMemberCard } from '../../roomCard/utils';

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
