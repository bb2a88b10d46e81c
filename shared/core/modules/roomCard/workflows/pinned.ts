/*
 * Follows the pinned room cards of a user in a pool and stores each list that arrives, together
 * with the end of loading. Rooms that were pinned before and are missing from the new list are
 * then compared with the pages loaded so far, and a filter whose pages should hold such a room is
 * loaded again.
 */
import { put, select } from 'typed-redux-saga';
import type { RawRoomCard } from '../../../backend/raw';
import { BatchActions } from '../../../runtime/batching';
import { takeCountedDeep } from '../../../runtime/sagaHelpers';
import { follow } from '../../user/follow';
import { RoomCardActions, RoomCardStateActions } from '../actions';
import { firestoreSubscribeToPinnedRoomCards } from '../queries';
import { selectPinnedRoomCardIds } from '../selectors';
import type { RoomCardSlice } from '../types';
import { createReloadActions, isAtOrBefore, toRoomCards } from './loading';

/**
 * Pages that were loaded while a room was pinned don't have it. Unpinned on another device, it would be in no list until
 * they are loaded anew.
 */
function* reloadPagesWithout(roomIds: readonly string[], { poolId, userId }: { poolId: string; userId: string }) {
  const { pages, roomCards } = yield* select(({ roomCard }: RoomCardSlice) => roomCard);
  for (const [filterId, { query, cursorContext, idsFromLoaded }] of Object.entries(pages)) {
    const { alreadyMoreLoaded, lastFromSubscription: end } = cursorContext;
    // Nothing can be missing from a filter that has only its subscribed part, or from one of
    // another pool.
    if (query.poolId !== poolId || !alreadyMoreLoaded || !end) continue;
    const isMissing = roomIds.some((roomId) => {
      // A room whose card is no longer stored has no time to compare and doesn't cause a reload.
      const lastEventAt = roomCards[roomId]?.lastEventAt.toISOString();
      if (!lastEventAt || idsFromLoaded.includes(roomId)) return false;
      // The cursor compares document ids as well as times, so the id is built like a document's:
      // room r1 of user ann gives r1@ann. A room within the subscribed part needs no reload.
      return !isAtOrBefore({ id: `${roomId}@${userId}`, lastEventAt }, end);
    });
    if (isMissing) yield* put(BatchActions({ actions: createReloadActions(filterId) }));
  }
}

export function* subscribeToPinnedRoomCardsSaga() {
  yield* takeCountedDeep(
    RoomCardActions.subscribeToPinned,
    RoomCardActions.unsubscribeFromPinned,
    function* (_, { payload: { poolId, userId } }) {
      yield* put(RoomCardStateActions.resetPinnedState({ poolId }));
      yield* follow<readonly RawRoomCard[]>(
        (deliver) => firestoreSubscribeToPinnedRoomCards(poolId, userId, deliver),
        function* (documents) {
          const roomCards = yield* toRoomCards(poolId, documents);
          // Has to be read before the new list is stored, or the difference would be lost: with r1
          // and r2 pinned and only r2 received, r1 is passed to reloadPagesWithout.
          const pinnedIds = yield* select(selectPinnedRoomCardIds(poolId));
          yield* put(
            BatchActions({
              actions: [
                RoomCardStateActions.setPinnedRoomCards({ poolId, roomCards }),
                RoomCardStateActions.setArePinnedRoomCardsLoading({ is: false }),
              ],
            }),
          );
          yield* reloadPagesWithout(
            pinnedIds.filter((roomId) => !(roomId in roomCards)),
            { poolId, userId },
          );
        },
      );
    },
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload: { poolId, userId } }) => `${userId}@${poolId}`,
  );
}
