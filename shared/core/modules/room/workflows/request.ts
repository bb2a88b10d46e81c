import type { UnknownAction } from '@reduxjs/toolkit';
import type { Action } from 'redux-saga';
import { call, put, race, take } from 'typed-redux-saga';
import { BatchActions } from '../../../runtime/batching';
import { RoomCardStateActions } from '../../roomCard/actions';
import type { MemberRoomCard } from '../../roomCard/types';
import { isMemberCard } from '../../roomCard/utils';

type Change = {
  /** What of the room changes. */
  part: string;
  request: () => Promise<unknown>;
  /** Whether the user's own card of the room has the change. */
  isShown: (roomCard: MemberRoomCard) => boolean;
  /** Takes the change back in the store, and tells the user. */
  takeBack: (error: unknown) => readonly UnknownAction[];
};

/** The home list, as the back end has just sent it. */
const isSnapshotWith = (roomId: string, isShown: Change['isShown']) => (action: Action) => {
  const { setFromSubscription, setPinnedRoomCards } = RoomCardStateActions;
  if (!setFromSubscription.match(action) && !setPinnedRoomCards.match(action)) return false;
  const roomCard = action.payload.roomCards[roomId];
  return isMemberCard(roomCard) && isShown(roomCard);
};

type Attempt = { readonly takeBack: Change['takeBack']; readonly before?: Attempt; isRefused: boolean };

/** The last one that is still under way, by room and part. */
const attempts = new Map<string, Attempt>();

/** What stood before the change may itself have been one that was refused, and goes too. */
const takeAllBack = ({ takeBack, before }: Attempt, error: unknown): readonly UnknownAction[] => [
  ...takeBack(error),
  ...(before?.isRefused ? takeAllBack(before, error) : []),
];

/**
 * Asks the back end for a change that the store shows already. When it refuses, all goes back in one update of the
 * store. The change itself may come before the answer, which a phone that changes its network may wait for in vain.
 * Answers whether it was done.
 */
export function* requestChange(roomId: string, { part, request, isShown, takeBack }: Change) {
  const key = `${roomId} ${part}`;
  const attempt: Attempt = { takeBack, before: attempts.get(key), isRefused: false };
  attempts.set(key, attempt);
  try {
    yield* race([call(request), take(isSnapshotWith(roomId, isShown))]);
  } catch (error) {
    attempt.isRefused = true;
    yield* put(BatchActions({ actions: takeAllBack(attempt, error) }));
    return false;
  } finally {
    if (attempts.get(key) === attempt) attempts.delete(key);
  }
  return true;
}
