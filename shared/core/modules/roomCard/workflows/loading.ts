import type { Action } from 'redux-saga';
import { call, delay, put, race, type SagaGenerator, select, take } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import type { RawRoomCard } from '../../../backend/raw';
import { ZSchemaUtils } from '../../../domain/schema';
import { parseDate } from '../../../runtime/helpers';
import { waitFor } from '../../../runtime/sagaHelpers';
import { selectRoomSchema } from '../../schema/selectors';
import { RoomCardStateActions } from '../actions';
import { normalizeRoomCards } from '../normalisers';
import { firestoreLoadRoomCards, MAX_ROOM_CARDS_PER_PAGE } from '../queries';
import {
  selectCursorForFirstLoadedRoomCard,
  selectRoomCardCursorContext,
  selectRoomCardQueryContext,
} from '../selectors';
import type { RoomCardCursor, RoomCardQueryContext } from '../types';
import { createCursorFromFirestoreRoomCard } from '../utils';

/** Before a load that has failed is tried again. */
export const RETRY_PAUSE_MS = 3000;

/** How the cards of a pool are read depends on its room schema. They wait for it. */
export function* toRoomCards(poolId: string, documents: readonly RawRoomCard[]) {
  const { rootSection } = yield* waitFor(selectRoomSchema(poolId));
  return normalizeRoomCards(documents, ZSchemaUtils.flattenColumnsDict(rootSection));
}

const toCallCursor = (cursor?: RoomCardCursor) =>
  cursor && { id: cursor.id, lastEventAt: parseDate(cursor.lastEventAt) };

/** One page between the cursors. The database can't look into titles, so a search goes to the back end. */
async function loadRoomCards(
  { poolId, userId, filters }: RoomCardQueryContext,
  startAfter: RoomCardCursor,
  endBefore?: RoomCardCursor,
): Promise<readonly RawRoomCard[]> {
  const limit = MAX_ROOM_CARDS_PER_PAGE;
  if (!filters.searchText) return firestoreLoadRoomCards(poolId, userId, filters, startAfter, endBefore, limit);
  const { data } = await Api.getRoomCards({
    poolId,
    filters,
    startAfter: toCallCursor(startAfter),
    endBefore: toCallCursor(endBefore),
    limit,
  });
  // Documents but for their times, which whoever reads them takes as texts as well.
  return data as unknown as readonly RawRoomCard[];
}

/** Where it begins and ends. After a full one there may be more. */
type LoadedPage = { first?: RoomCardCursor; last?: RoomCardCursor; isFull: boolean };

/** Adds one page to the loaded cards. */
export function* loadPage(
  filterId: string,
  startAfter: RoomCardCursor,
  endBefore?: RoomCardCursor,
): SagaGenerator<LoadedPage> {
  const query = yield* select(selectRoomCardQueryContext(filterId));
  if (!query) return { isFull: false };
  const documents = yield* call(loadRoomCards, query, startAfter, endBefore);
  const { poolId, userId } = query;
  // The card for everybody may follow the member's own, with which the list has ended.
  const others = documents.filter(({ roomId }) => startAfter.id !== `${roomId}@${userId}`);
  const roomCards = yield* toRoomCards(poolId, others);
  yield* put(RoomCardStateActions.addToLoaded({ poolId, filterId, roomCards }));
  return {
    first: createCursorFromFirestoreRoomCard(documents[0]),
    last: createCursorFromFirestoreRoomCard(documents.at(-1)),
    isFull: documents.length >= MAX_ROOM_CARDS_PER_PAGE,
  };
}

/** Latest first, as the documents come. */
export function isAtOrBefore(one: RoomCardCursor, other: RoomCardCursor): boolean {
  const lead = parseDate(one.lastEventAt).getTime() - parseDate(other.lastEventAt).getTime();
  return lead > 0 || (lead === 0 && one.id >= other.id);
}

/** Among documents of the same time the order goes by their ids: no other one comes between. */
const toPlaceAfter = ({ id, lastEventAt }: RoomCardCursor): RoomCardCursor => ({ id: id.slice(0, -1), lastEventAt });

/**
 * Loaded cards climb into the live page when others leave it, and are loaded no more. Pushed off its end again, they
 * have to be loaded anew.
 */
export const setStartOfLoaded = (filterId: string, first: RoomCardCursor, endOfLivePage?: RoomCardCursor) =>
  RoomCardStateActions.setCursorForFirstLoadedDoc({
    filterId,
    cursor: endOfLivePage && isAtOrBefore(first, endOfLivePage) ? toPlaceAfter(endOfLivePage) : first,
  });

/** The list ends with its live page again. */
export const createReloadActions = (filterId: string) => [
  RoomCardStateActions.resetLoaded({ filterId }),
  // The loads before end with this.
  RoomCardStateActions.setIsLoadingMore({ filterId, isLoadingMore: false }),
];

/** What a load brings after one of these belongs to another list. */
export const isEndOfLoad = (filterId: string) => (action: Action) =>
  RoomCardStateActions.resetState.match(action) ||
  ((RoomCardStateActions.resetLoaded.match(action) || RoomCardStateActions.setPageInitialState.match(action)) &&
    action.payload.filterId === filterId);

function* loadOffset(filterId: string, endOfLivePage: RoomCardCursor) {
  const endBefore = yield* select(selectCursorForFirstLoadedRoomCard(filterId));
  if (!endBefore) return;
  let start: RoomCardCursor | undefined;
  let startAfter: RoomCardCursor | undefined = endOfLivePage;
  while (startAfter) {
    const page: LoadedPage = yield* loadPage(filterId, startAfter, endBefore);
    start ??= page.first;
    startAfter = page.isFull ? page.last : undefined;
  }
  const context = yield* select(selectRoomCardCursorContext(filterId));
  if (start) yield* put(setStartOfLoaded(filterId, start, context?.lastFromSubscription));
}

function* loadOffsetInTheEnd(filterId: string, endOfLivePage: RoomCardCursor) {
  for (;;) {
    try {
      yield* loadOffset(filterId, endOfLivePage);
      return;
    } catch (error) {
      console.error('Cannot load the room cards after the live page', error);
    }
    yield* delay(RETRY_PAUSE_MS);
  }
}

/**
 * Cards that enter the live page push others off its end. This loads what has come to lie between that end and the
 * loaded cards. Without network it goes on trying: nothing else would bring these rooms back to the list.
 */
export function* fixPotentialOffset(filterId: string, endOfLivePage: RoomCardCursor) {
  yield* race([call(loadOffsetInTheEnd, filterId, endOfLivePage), take(isEndOfLoad(filterId))]);
}
