/*
 * Keeps the first page of a room list live. Subscribing sets up the page in the store and opens a
 * channel on the Firestore query. Its snapshots are normalised and put as one batch, with the
 * cards, the cursors and the end of loading. After a full page, `fixPotentialOffset` closes the
 * gap that may have opened towards cards loaded earlier. The filter id ties these steps to one
 * list.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import { buffers, eventChannel } from 'redux-saga';
import { delay, put, select, takeLatest } from 'typed-redux-saga';
import type { RawRoomCard } from '../../../backend/raw';
import { BatchActions } from '../../../runtime/batching';
import { takeCountedDeep } from '../../../runtime/sagaHelpers';
import { RoomCardActions, RoomCardStateActions } from '../actions';
import { firestoreSubscribeToRoomCards, MAX_ROOM_CARDS_PER_PAGE } from '../queries';
import { selectCursorForFirstLoadedRoomCard } from '../selectors';
import type { RoomCardCursor, RoomCardQueryContext } from '../types';
import { computeSubscriptionFilterId, createCursorFromFirestoreRoomCard } from '../utils';
import { fixPotentialOffset, setStartOfLoaded, toRoomCards } from './loading';

/**
 * The device's database does one thing after the other, and the list that takes the place of a closed one goes first.
 * Whoever comes back this soon finds it still open.
 */
const CLOSING_PAUSE_MS = 2000;

/** What the end of the live page says of the cards after it. */
function toCursorActions(
  filterId: string,
  isFull: boolean,
  end: RoomCardCursor | undefined,
  firstLoaded: RoomCardCursor | undefined,
): UnknownAction[] {
  // The whole list fits in the live page.
  if (!isFull) {
    return [
      RoomCardStateActions.setLoadedIds({ filterId, roomCards: {} }),
      RoomCardStateActions.setHasMore({ filterId, hasMore: false }),
      RoomCardStateActions.setAlreadyMoreLoaded({ filterId, alreadyMoreLoaded: false }),
      RoomCardStateActions.setCursorForFirstLoadedDoc({ filterId }),
    ];
  }
  // `lastAtAll` and `hasMore` are left alone here: they belong to the end of the loaded cards,
  // which a new live page doesn't move.
  if (firstLoaded) return [setStartOfLoaded(filterId, firstLoaded, end)];
  // Nothing is loaded yet, so the next load starts right after the live page.
  return [
    RoomCardStateActions.setCursorForLastAtAll({ filterId, cursor: end }),
    RoomCardStateActions.setHasMore({ filterId, hasMore: true }),
  ];
}

function* receiveRoomCardsSaga(filterId: string, poolId: string, documents: readonly RawRoomCard[]) {
  const loaded = RoomCardStateActions.setIsLoading({ filterId, isLoading: false });
  // With no documents there is nothing to normalise, so an empty list needn't wait for the room
  // schema.
  if (documents.length === 0) {
    const nothing = RoomCardStateActions.setFromSubscription({ filterId, roomCards: {} });
    yield* put(BatchActions({ actions: [nothing, loaded] }));
    return;
  }
  const roomCards = yield* toRoomCards(poolId, documents);
  const end = createCursorFromFirestoreRoomCard(documents.at(-1));
  const isFull = documents.length >= MAX_ROOM_CARDS_PER_PAGE;
  // Read only now, as cards may have been loaded or reset while `toRoomCards` waited for the
  // schema.
  const firstLoaded = yield* select(selectCursorForFirstLoadedRoomCard(filterId));
  yield* put(
    BatchActions({
      actions: [
        ...toCursorActions(filterId, isFull, end, firstLoaded),
        RoomCardStateActions.setCursorForLastFromSubscription({ filterId, cursor: end }),
        RoomCardStateActions.setFromSubscription({ filterId, roomCards }),
        loaded,
      ],
    }),
  );
  // Still part of handling this snapshot, so the next one cancels it and starts again from its own
  // end.
  if (isFull && end) yield* fixPotentialOffset(filterId, end);
}

export function* subscribeToRoomCardsSaga() {
  yield* takeCountedDeep(
    RoomCardActions.subscribe,
    RoomCardActions.unsubscribe,
    function* (register: (close: () => void) => void, { payload }: { type: string; payload: RoomCardQueryContext }) {
      const { poolId, userId, filters } = payload;
      const filterId = computeSubscriptionFilterId(payload);
      // Has to come before the first snapshot, as the reducers drop ids and cursors for a page
      // that isn't there.
      yield* put(RoomCardStateActions.setPageInitialState({ filterId, queryContext: payload }));
      const channel = eventChannel<readonly RawRoomCard[]>(
        (deliver) => firestoreSubscribeToRoomCards(poolId, userId, filters, MAX_ROOM_CARDS_PER_PAGE, deliver),
        buffers.sliding(1),
      );
      // Closing the channel also ends the Firestore query, as it calls the unsubscribe function
      // that the query has returned.
      register(channel.close);
      // Each snapshot has the whole page. One that still waits for something has nothing to add to the next.
      yield* takeLatest(channel, (documents) => receiveRoomCardsSaga(filterId, poolId, documents));
    },
    function* (close) {
      yield* delay(CLOSING_PAUSE_MS);
      close?.();
    },
    ({ payload }) => computeSubscriptionFilterId(payload),
  );
}
